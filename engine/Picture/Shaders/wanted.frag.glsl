// Shows on the ground what a job asks of it: orange is to be dug and blue to be filled, the stronger the more of it, and green is done. Lines run
// at equal depth below or height above the goal, like those of a map.
in vec3 vAway, vLocal;
uniform sampler2D _HeightMap;
uniform sampler2D _HeightMapCondition;   // red and green: the goal as in a height map, or red: the state is there; blue: 0 outside the job
uniform vec4 texelSize;
uniform float maxDelta;
uniform vec4 counts;                     // x: ground above the goal counts, y: ground below it
uniform vec4 ConditionColor;
uniform float onlyRest;                  // 1: what is done looks as ever, and the rest stands out quietly
uniform float enough;                    // metres above the goal up to which the ground may stay in the end
out vec4 oColour;

const vec3 done = vec3(0.25, 0.85, 0.35), lightDig = vec3(1.0, 0.80, 0.25), deepDig = vec3(0.95, 0.22, 0.05),
    lightFill = vec3(0.45, 0.85, 1.0), deepFill = vec3(0.05, 0.30, 0.95);
// Metres that nobody sees, and the share of the work's largest that counts as much: what is left of low humps is lower still.
const float even = 0.04, crumb = 0.15;

float metres(vec4 texel) { return (texel.r * 255.0 + texel.g) / 1000.0; }

// Level ground has none, even if it lies at the height of one.
float lineAt(float height, float apart) {
  float off = abs(fract(height / apart + 0.5) - 0.5) * apart, wide = max(length(fwidth(vLocal.xz)), 1e-5), rise = fwidth(height);
  return (1.0 - smoothstep(0.6, 1.6, off / max(rise, 1e-4))) * smoothstep(0.03, 0.08, rise / wide);
}

void main() {
  ivec2 last = textureSize(_HeightMapCondition, 0) - 1;
  vec2 at = vLocal.xz / texelSize.xy + vec2(last) * 0.5;
  ivec2 t = ivec2(floor(at));
  vec2 f = at - vec2(t);
  float inside = 0.0, goal = 0.0, height = 0.0;
  for (int i = 0; i < 4; i++) {
    ivec2 o = ivec2(i & 1, i >> 1), from = clamp(t + o, ivec2(0), last);
    vec4 texel = texelFetch(_HeightMapCondition, from, 0) * 255.0;
    vec2 near = mix(1.0 - f, f, vec2(o));
    float weight = near.x * near.y * step(0.5, texel.b);
    inside += weight;
#ifdef STATE
    goal += weight * texel.r / 255.0;
#else
    goal += weight * metres(texel);
    height += weight * metres(texelFetch(_HeightMap, from, 0) * 255.0);
#endif
  }
  float part = max(inside, 1e-3), edge = 1.0 - smoothstep(0.5, 0.9, inside);
  goal /= part;
#ifdef STATE
  vec3 c = mix(ConditionColor.rgb, done, smoothstep(0.3, 0.7, goal));
  float stripe = abs(fract((vLocal.x + vLocal.z) / 1.2) - 0.5);
  float open = 1.0 - smoothstep(0.3, 0.7, goal);
  float a = mix(0.5, 0.45 + 0.25 * smoothstep(0.20, 0.24, stripe), open);
#else
  float left = height / part - goal, deep = clamp(abs(left) / max(maxDelta, 0.25), 0.0, 1.0);
  bool isOpen = left > 0.0 ? counts.x > 0.0 : counts.y > 0.0;
  float least = min(even, crumb * maxDelta), open = isOpen ? smoothstep(least, 2.0 * least, abs(left)) : 0.0;
  vec3 c = mix(done, left > 0.0 ? mix(lightDig, deepDig, deep) : mix(lightFill, deepFill, deep), open);
  float apart = maxDelta > 1.5 ? 0.5 : 0.25, lines = lineAt(left, apart) * step(apart * 0.5, abs(left)) * open;
  c = mix(c, vec3(0.08, 0.05, 0.04), 0.75 * lines);
  float a = mix(0.55, 0.9, lines);
#endif
  if (inside < 0.5) discard;
#ifndef STATE
  if (onlyRest > 0.0 && enough > 0.0) open *= smoothstep(0.8 * enough, enough, left);
  if (onlyRest > 0.0) a *= mix(0.45, 1.0, smoothstep(0.1, 0.5, deep)); // where most is left, the next bite should begin
#endif
  if (onlyRest > 0.0) a *= 0.85 * open;
  else {
    c = mix(c, vec3(1.0), 0.8 * edge);
    a = mix(a, 0.95, edge);
  }
  oColour = vec4(c * a, a);
}
