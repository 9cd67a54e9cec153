// Softens the picture from straight above, once across and once along, so that skyOpen needs a single look at it: how low things are round each
// spot, over a hand's breadth and over half a metre, and how much of the same places is free.
in vec2 vScreen;
out vec4 oLow;
const vec2 FALL = vec2(0.16, 0.025);
const int REACH = 10;
#ifdef ACROSS
uniform sampler2DArray uDepths;

// What is much higher than machines lets light below it: eaves, crowns, a raised boom.
vec4 look(ivec2 at) {
  float depth = texelFetch(uDepths, ivec3(at, ABOVE), 0).r * 2.0 - 1.0, height = uEye.y - depth * MAP_DEPTH;
  float machine = uPusher[0].w > 0.0 ? uPusher[0].y : uEye.y - 1.5, free = depth == 1.0 ? 1.0 : smoothstep(0.7, 2.0, height - machine);
  return vec4(vec2(lowness(depth)) * (1.0 - free), vec2(free));
}
#else
uniform sampler2D uPicture;
#endif

void main() {
  ivec2 at = ivec2(gl_FragCoord.xy);
  vec4 sum = vec4(0.0);
  vec2 whole = vec2(0.0);
#ifdef ACROSS
  int wide = textureSize(uDepths, 0).x, fine = wide / SIDE;
#endif
  for (int i = -REACH; i <= REACH; i++) {
    vec2 weight = exp(-FALL * float(i * i));
#ifdef ACROSS   // two looks at each step, or the patch below a machine would follow it in jerks
    ivec2 from = ivec2(clamp((at.x + i) * fine, 0, wide - fine), at.y * fine);
    sum += weight.xyxy * 0.5 * (look(from + fine / 4) + look(from + fine * 3 / 4));
#else
    sum += weight.xyxy * texelFetch(uPicture, ivec2(at.x, clamp(at.y + i, 0, SIDE - 1)), 0);
#endif
    whole += weight;
  }
  oLow = sum / whole.xyxy;
}
