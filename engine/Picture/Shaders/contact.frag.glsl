// Softens the map of what stands or hangs over the ground, once across and once along, so that skyOpen needs a single look at it: how much is
// covered round each spot, over a hand's breadth and over a big step, and how high above the map's middle that ends below, times the share.
in vec2 vScreen;
out vec4 oCover;
const vec2 FALL = vec2(0.16, 0.008);
const int STEPS = 11, FINE = 4;   // those beyond the fine ones are two texels wide
#ifdef ACROSS
uniform sampler2DArray uDepths;

vec4 look(ivec2 at) {
  float depth = texelFetch(uDepths, ivec3(at, 0), 0).r, high = (1.0 - 2.0 * depth) * MAP_DEPTH;
  return depth == 0.0 ? vec4(0.0) : vec4(1.0, 1.0, high, high);
}
#else
uniform sampler2D uPicture;
#endif

void main() {
  vec4 sum = vec4(0.0);
  vec2 whole = vec2(0.0);
#ifdef ACROSS
  float fine = float(textureSize(uDepths, 0).x) / float(SIDE);
#endif
  for (int i = -STEPS; i <= STEPS; i++) {
    float beyond = max(float(abs(i) - FINE), 0.0), width = beyond > 0.0 ? 2.0 : 1.0;
    float off = float(i) + sign(float(i)) * (beyond - 0.5 * (width - 1.0));
    vec2 weight = width * exp(-FALL * off * off);
#ifdef ACROSS   // two looks at each step, or the patch below a machine would follow it in jerks
    vec2 from = (gl_FragCoord.xy + vec2(off, 0.0)) * fine;
    float apart = 0.25 * width * fine;
    sum += weight.xyxy * 0.5 * (look(ivec2(from.x - apart, from.y)) + look(ivec2(from.x + apart, from.y)));
#else
    sum += weight.xyxy * textureLod(uPicture, (gl_FragCoord.xy + vec2(0.0, off)) / float(SIDE), 0.0);
#endif
    whole += weight;
  }
  oCover = sum / whole.xyxy;
}
