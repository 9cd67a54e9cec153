// Bloom: bright spots are picked out, then spread through smaller and smaller pictures and back.
in vec2 vScreen;
out vec4 oColour;
uniform sampler2D uPicture;
uniform vec2 uTexel;
uniform float uSpread;

vec3 at(vec2 o) {
  vec3 c = textureLod(uPicture, vScreen * 0.5 + 0.5 + o * uTexel, 0.0).rgb;
#ifdef PICK
  float top = max(c.r, max(c.g, c.b));
  c *= smoothstep(0.88, 1.0, top) * top / (1.12 - top) * 0.35;
#endif
  return c;
}

void main() {
#ifdef BACK
  vec3 c = (at(vec2(-1, -1)) + at(vec2(1, -1)) + at(vec2(-1, 1)) + at(vec2(1, 1))) / 8.0 + at(vec2(0)) / 2.0;
  oColour = vec4(c * uSpread, 1.0);
#else
  oColour = vec4((at(vec2(-1, -1)) + at(vec2(1, -1)) + at(vec2(-1, 1)) + at(vec2(1, 1))) / 4.0, 1.0);
#endif
}
