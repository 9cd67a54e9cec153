// Evens out the pattern of the shade without carrying it over edges.
in vec2 vScreen;
out vec4 oColour;
uniform sampler2D uPicture, uDepth;
uniform vec2 uTexel;

void main() {
  vec2 uv = vScreen * 0.5 + 0.5;
  float here = 1.0 - textureLod(uDepth, uv, 0.0).r, sum = 0.0, whole = 0.0;
  for (int y = -2; y < 2; y++) for (int x = -2; x < 2; x++) {
    vec2 at = uv + (vec2(x, y) + 0.5) * uTexel;
    float w = max(0.001, 1.0 - abs(1.0 - textureLod(uDepth, at, 0.0).r - here) / here * 25.0);
    sum += textureLod(uPicture, at, 0.0).r * w;
    whole += w;
  }
  oColour = vec4(sum / whole);
}
