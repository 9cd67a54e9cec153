// Ambient occlusion, found from the depth of the picture: how much of the space round a spot is taken.
in vec2 vScreen;
out vec4 oColour;
uniform sampler2D uDepth;
uniform vec4 uLens;    // half the width and height of the view at one metre, near and far plane
uniform vec2 uTexel;
const float REACH = 1.4;

vec3 place(vec2 uv) {
  uv = (floor(uv / uTexel) + 0.5) * uTexel;   // between two texels either might answer
  float d = textureLod(uDepth, uv, 0.0).r * 2.0 - 1.0, z = 2.0 * uLens.z * uLens.w / (uLens.w + uLens.z - d * (uLens.w - uLens.z));
  return vec3((uv * 2.0 - 1.0) * uLens.xy * z, z);
}

vec3 shorter(vec3 a, vec3 b) { return abs(a.z) < abs(b.z) ? a : b; }

void main() {
  vec2 uv = (floor(gl_FragCoord.xy) * 2.0 + 0.5) * uTexel;
  vec3 p = place(uv);
  oColour = vec4(1.0);
  if (p.z > 140.0) return;
  vec2 x = vec2(uTexel.x, 0.0), y = vec2(0.0, uTexel.y);
  vec3 n = normalize(cross(shorter(place(uv + y) - p, p - place(uv - y)), shorter(place(uv + x) - p, p - place(uv - x))));
  // Each pixel of a square of 16 looks along other ways and at other distances; soften.frag takes them together.
  ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
  int both = cell.x ^ cell.y, order = (both & 1) << 3 | (cell.y & 1) << 2 | (both & 2) | cell.y >> 1;
  float spin = float(order) / 16.0 * 6.2831853, first = fract(float(order) * 0.618034 + 0.03), sum = 0.0;
  vec2 wide = min(REACH / (p.z * uLens.xy), vec2(0.35)) * 0.5;
  for (int i = 0; i < TAPS; i++) {
    float r = (float(i) + first) / float(TAPS), a = float(i) * 2.39996 + spin;
    vec3 to = place(uv + vec2(cos(a), sin(a)) * r * wide) - p;
    float far = dot(to, to), left = max(0.0, 1.0 - far / (REACH * REACH));
    sum += left * left * max(0.0, dot(to, n) - 0.012 - 0.0025 * p.z) / (far + 0.004) * sqrt(far + 0.01);
  }
  float open = 1.0 / (1.0 + sum * 6.0 / float(TAPS));   // a little darkness already tells that a thing stands on the ground
  oColour = vec4(mix(open, 1.0, smoothstep(70.0, 140.0, p.z)));
}
