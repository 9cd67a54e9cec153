// Evens out the pattern of the ambient occlusion without carrying it over edges.
in vec2 vScreen;
out vec4 oColour;
uniform sampler2D uPicture, uDepth;
uniform vec2 uTexel;

float depth(vec2 at) { return textureLod(uDepth, at - 0.25 * uTexel, 0.0).r; }   // in the middle of a texel of the larger picture

float slope(float here, float before, float after) { return abs(after - here) < abs(here - before) ? after - here : here - before; }

void main() {
  vec2 uv = vScreen * 0.5 + 0.5, x = vec2(uTexel.x, 0.0), y = vec2(0.0, uTexel.y);
  float here = depth(uv), sum = 0.0, whole = 0.0;
  // Over a flat face depth changes evenly, however slanted it is.
  vec2 rise = vec2(slope(here, depth(uv - x), depth(uv + x)), slope(here, depth(uv - y), depth(uv + y)));
  for (int j = -2; j < 2; j++) for (int i = -2; i < 2; i++) {
    vec2 off = vec2(i, j) + 0.5;
    float w = max(0.001, 1.0 - abs(depth(uv + off * uTexel) - here - dot(rise, off)) / (1.0 - here) * 25.0);
    sum += textureLod(uPicture, uv + off * uTexel, 0.0).r * w;
    whole += w;
  }
  oColour = vec4(sum / whole);
}
