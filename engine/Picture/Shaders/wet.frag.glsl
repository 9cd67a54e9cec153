// What lies wet mirrors what the picture shows behind it. The picture's alpha says how much: 1 where the ground is dry.
in vec2 vScreen;
out vec4 oColour;
uniform sampler2D uPicture;
#ifdef LAY
void main() { oColour = textureLod(uPicture, vScreen * 0.5 + 0.5, 0.0); }
#else
uniform sampler2D uDepth;
uniform mat4 uView, uOut;   // from round the eye into the picture, and back
uniform vec2 uTexel;        // of the whole picture, which has twice as many each way
const int STEPS = 36;
const float FARTHEST = 55.0;    // metres to what is still mirrored
const float STREAK = 0.3;      // a rough street draws lights out by this share of their distance in the picture

float depth(vec2 uv) { return textureLod(uDepth, uv, 0.0).r * 2.0 - 1.0; }

vec3 into(vec3 away) { vec4 p = uView * vec4(away, 1.0); return p.xyz / p.w; }

vec3 away(vec2 uv) { vec4 p = uOut * vec4(uv * 2.0 - 1.0, depth(uv), 1.0); return p.xyz / p.w; }

float farness(vec3 at) { vec4 p = uOut * vec4(at, 1.0); return length(p.xyz / p.w); }

vec3 shorter(vec3 a, vec3 b) { return dot(a, a) < dot(b, b) ? a : b; }

// Rays that leave the picture or pass behind things meet nothing: the street shows its own mirrored sky there. What is met near the end of
// the way goes over into it, or houses would break off.
float follow(vec3 from, vec3 way, float noise, out vec2 met) {
  float done = 0.0;
  for (int i = 0; i < STEPS; i++) {
    float next = (float(i) + 0.3 + 0.7 * noise) / float(STEPS);
    next *= sqrt(next);   // closer together near the foot of things
    vec3 at = from + way * next;
    float behind = farness(at) - length(away(at.xy * 0.5 + 0.5));
    if (behind > 0.0) {
      float thick = 0.4 + 1.5 * abs(farness(at) - farness(from + way * done));
      if (behind < thick) {
        for (int j = 0; j < 4; j++) {
          float middle = (done + next) * 0.5;
          vec3 there = from + way * middle;
          if (farness(there) > length(away(there.xy * 0.5 + 0.5))) next = middle; else done = middle;
        }
        met = (from + way * next).xy;
        return 1.0 - smoothstep(0.7, 1.0, next);
      }
    }
    done = next;
  }
  return 0.0;
}

void main() {
  vec2 uv = (floor(gl_FragCoord.xy) * 2.0 + 0.5) * uTexel, x = vec2(uTexel.x, 0.0), y = vec2(0.0, uTexel.y);
  float dry = 0.0;   // what stands before the street must not be mirrored in itself
  for (int j = -1; j < 3; j++) for (int i = -1; i < 3; i++) dry = max(dry, textureLod(uPicture, uv + vec2(i, j) * uTexel, 0.0).a);
  oColour = vec4(0.0);
  if (dry > 0.97) return;
  vec3 p = away(uv), look = normalize(p);
  vec3 n = normalize(cross(shorter(away(uv + y) - p, p - away(uv - y)), shorter(away(uv + x) - p, p - away(uv - x))));
  if (abs(n.y) < 0.8) return;
  n *= sign(n.y);
  vec2 ground = (p + uEye.xyz).xz, grain = texture(uBumps, vec3(ground / 1.7, ASPHALT)).rg - 0.5;
  float smoothness = smoothstep(0.45, 0.85, 1.0 - dry), far = length(p);
  n = normalize(n + vec3(grain.x, 0.0, grain.y) * 0.10 * (1.0 - smoothness) / (1.0 + 0.05 * far));
  vec3 r = reflect(look, n);
  if (r.y < 0.01) return;
  // Seen from steeply above, a ray passes over the eye, and what lies behind it is not in the picture.
  float here = (uView * vec4(p, 1.0)).w, there = (uView * vec4(p + r * FARTHEST, 1.0)).w;
  float reach = FARTHEST * min(1.0, 0.9 * here / max(here - there, 0.001));
  vec3 from = into(p + n * 0.02), way = into(p + r * reach) - from;
  vec2 room = (sign(way.xy) - from.xy) / way.xy;   // up to the picture's edge
  way *= min(1.0, min(room.x, room.y));
  float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
  vec2 met;
  float isMet = follow(from, way, noise, met);
  if (isMet == 0.0) return;
  vec2 streak = (met - from.xy) * 0.5 * STREAK * (1.0 - 0.5 * smoothness);
  vec3 sum = vec3(0.0);
  float whole = 0.0;
  for (int i = -3; i <= 3; i++) {
    vec3 c = textureLod(uPicture, met * 0.5 + 0.5 + streak * (float(i) + noise - 0.5) / 3.0, 0.0).rgb;
    float bright = max(c.r, max(c.g, c.b)), weight = 0.2 / (1.15 - bright);   // lamps are far brighter than white walls
    sum += mix(vec3(dot(c, vec3(0.30, 0.59, 0.11))), c, 0.5 + 0.5 * bright) * weight;   // dark water keeps little of weak colours
    whole += weight;
  }
  vec2 edge = 1.0 - smoothstep(0.8, 1.0, abs(met));
  float glancing = pow(1.0 + dot(look, n), 2.0), share = isMet * (1.0 - dry) * mix(0.75, 1.0, glancing) * edge.x * edge.y;
  sum /= whole;
  share *= mix(0.45, 1.0, smoothstep(0.05, 0.40, max(sum.r, max(sum.g, sum.b))));   // dark things leave the sky in the water
  oColour = vec4(sum * share, share);
}
#endif
