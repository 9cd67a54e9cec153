// Beams of the low sun between things: the bright sky round it, smeared away from it.
in vec2 vScreen;
out vec4 oColour;
uniform sampler2D uPicture, uDepth;
uniform vec2 uSun;      // where the sun stands in the picture
uniform float uWide;    // width over height

float open(vec2 at) { return step(0.99999, textureLod(uDepth, at, 0.0).r) * textureLod(uPicture, at, 0.0).b; }

void main() {
  vec2 uv = vScreen * 0.5 + 0.5, way = (uSun - uv) * 0.9 / float(TAPS);
  float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))), sum = 0.0, weight = 1.0;
  uv += way * noise;
  for (int i = 0; i < TAPS; i++, uv += way, weight *= 1.0 - 1.2 / float(TAPS)) {
    vec2 off = (uv - uSun) * vec2(uWide, 1.0);
    sum += weight * open(uv) * exp(-dot(off, off) * 16.0);
  }
  oColour = vec4(sum / float(TAPS));
}
