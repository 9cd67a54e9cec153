// What lies wet mirrors what the picture shows behind it, as light that is added to it. The picture's alpha says how much: 1 where the ground
// is dry, and at most WATERY on open water, which mirrors the sky here, too.
in vec2 vScreen;
out vec4 oColour;
uniform sampler2D uPicture;
uniform sampler2D uDepth;
uniform mat4 uOut;   // from the picture to round the eye
const float IS_WATER = 0.5, IS_GROUND = 0.75;   // alpha of what water mirrors, and the least of what wet ground does

float depth(vec2 uv) { return textureLod(uDepth, uv, 0.0).r * 2.0 - 1.0; }

vec3 away(vec2 uv) { vec4 p = uOut * vec4(uv * 2.0 - 1.0, depth(uv), 1.0); return p.xyz / p.w; }

vec3 wave(vec3 p) {
  vec2 slope = ripples((p + uEye.xyz).xz, length(p));
  return normalize(vec3(slope.x, 1.0, slope.y));
}
#ifdef LAY
uniform sampler2D uWhole;

// Light of what is mirrored comes to that of the water itself, before the film's curve. Foam mirrors nothing.
vec3 added(vec3 mirrored, vec2 uv) {
  vec4 own = textureLod(uWhole, uv, 0.0);
  vec3 p = away(uv);
  float clear = own.a <= WATERY ? 1.0 - own.a / WATERY : 1.0, aslant = 1.0 - max(-dot(wave(p), normalize(p)), 0.0);
  float share = clear * (0.04 + 0.96 * pow(aslant, 5.0));
  vec2 corner = gl_FragCoord.xy / uScreen.xy - 0.5;
  vec3 light = unfilmed(own.rgb / (1.0 - uScreen.z * dot(corner, corner)));
  return max(film(light + share * unfilmed(mirrored)) - own.rgb, 0.0) / (1.0 - min(own.a, WATERY));
}

// The film of water draws everything out, most of all up and down. Spots that mirror nothing because they are no ground don't count.
void main() {
  const int TAPS = 8;
  const vec2 STEP = vec2(0.5, 3.0);   // texels; each look falls on another step of the rays' noise, which vanishes that way
  vec2 uv = vScreen * 0.5 + 0.5, texel = 1.0 / vec2(textureSize(uPicture, 0));
  vec4 sum = textureLod(uPicture, uv, 0.0);
  if (sum.a < IS_GROUND) {
    for (int i = 0; i < 4; i++) sum += textureLod(uPicture, uv + texel * vec2((i & 1) * 2 - 1, (i & 2) - 1), 0.0);
    if (sum.a < 0.02) discard;   // dry
    oColour = vec4(added(sum.rgb / sum.a, uv), 1.0);
    return;
  }
  sum = vec4(0.0);
  for (int i = 0; i < TAPS; i++) {
    vec4 seen = textureLod(uPicture, uv + texel * STEP * vec2((i & 1) * 2 - 1, i - TAPS / 2), 0.0);
    sum += seen * step(IS_GROUND, seen.a);
  }
  oColour = vec4(sum.rgb / max(sum.a, 0.1), 1.0);
}
#else
uniform mat4 uView;   // from round the eye into the picture
uniform vec2 uTexel;        // of the whole picture, which has twice as many each way
const int STEPS = 36;
const float FARTHEST = 55.0;    // metres to what is still mirrored
const float STREAK = 0.3;      // a rough street draws lights out by this share of their distance in the picture

vec3 into(vec3 away) { vec4 p = uView * vec4(away, 1.0); return p.xyz / p.w; }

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

// Dull walls are hardly seen in a thin film of water, lamps and lit windows are: they are far brighter than the picture can show.
vec3 shining(vec3 c) {
  const float DULL = 0.2, LAMP = 2.2;
  float bright = max(c.r, max(c.g, c.b));
  return c * mix(DULL, LAMP, smoothstep(0.42, 0.82, bright));
}

// A clean mirror with small waves.
vec3 pond(vec3 p, vec3 look) {
  vec3 r = reflect(look, wave(p));
  r = normalize(vec3(r.x, max(r.y, 0.03), r.z));
  vec3 sky = film(fogged(skyLight(r, 0.5), p));
  float here = (uView * vec4(p, 1.0)).w, there = (uView * vec4(p + r * FARTHEST, 1.0)).w;
  float reach = FARTHEST * min(1.0, 0.9 * here / max(here - there, 0.001));
  vec3 from = into(p + vec3(0.0, 0.02, 0.0)), way = into(p + r * reach) - from;
  vec2 room = (sign(way.xy) - from.xy) / way.xy, met = vec2(0.0);
  way *= min(1.0, min(room.x, room.y));
  float isMet = follow(from, way, fract(dot(floor(gl_FragCoord.xy), vec2(0.5, 0.375))), met);
  if (isMet == 0.0) return sky;
  vec2 edge = 1.0 - smoothstep(0.85, 1.0, abs(met));
  return mix(sky, textureLod(uPicture, met * 0.5 + 0.5, 0.0).rgb, isMet * edge.x * edge.y);
}

// What shares its pixel with water looks as if it were wet, but isn't.
bool isShore(vec2 uv) {
  vec4 beside = vec4(textureLod(uPicture, uv + vec2(uTexel.x, 0.0), 0.0).a, textureLod(uPicture, uv - vec2(uTexel.x, 0.0), 0.0).a,
      textureLod(uPicture, uv + vec2(0.0, uTexel.y), 0.0).a, textureLod(uPicture, uv - vec2(0.0, uTexel.y), 0.0).a);
  return any(lessThanEqual(beside, vec4(WATERY)));
}

void main() {
  vec2 uv = (floor(gl_FragCoord.xy) * 2.0 + 0.5) * uTexel, x = vec2(uTexel.x, 0.0), y = vec2(0.0, uTexel.y);
  float dry = textureLod(uPicture, uv, 0.0).a;
  oColour = vec4(0.0);
  if (dry > 0.97 || dry > WATERY && (uMono.w == 0.0 || isShore(uv))) return;
  vec3 p = away(uv), look = normalize(p);
  if (dry <= WATERY) {
    oColour = vec4(pond(p, look), 1.0) * IS_WATER;
    return;
  }
  vec3 n = normalize(cross(shorter(away(uv + y) - p, p - away(uv - y)), shorter(away(uv + x) - p, p - away(uv - x))));
  if (abs(n.y) < 0.8) return;
  n *= sign(n.y);
  oColour.a = 1.0;
  vec3 r = reflect(look, n);
  if (r.y < 0.01) return;
  // Seen from steeply above, a ray passes over the eye, and what lies behind it is not in the picture.
  float here = (uView * vec4(p, 1.0)).w, there = (uView * vec4(p + r * FARTHEST, 1.0)).w;
  float reach = FARTHEST * min(1.0, 0.9 * here / max(here - there, 0.001));
  vec3 from = into(p + n * 0.02), way = into(p + r * reach) - from;
  vec2 room = (sign(way.xy) - from.xy) / way.xy;   // up to the picture's edge
  way *= min(1.0, min(room.x, room.y));
  float noise = fract(dot(floor(gl_FragCoord.xy), vec2(0.5, 0.375)));   // repeats after eight rows, over which LAY takes the mean
  vec2 met;
  float isMet = follow(from, way, noise, met);
  if (isMet == 0.0) return;
  vec2 streak = (met - from.xy) * 0.5 * STREAK;
  vec3 sum = vec3(0.0);
  for (int i = -3; i <= 3; i++) sum += shining(textureLod(uPicture, met * 0.5 + 0.5 + streak * (float(i) + noise - 0.5) / 3.0, 0.0).rgb);
  vec2 edge = 1.0 - smoothstep(0.8, 1.0, abs(met));
  float far = length(p) / FARTHEST, glancing = pow(1.0 + dot(look, n), 2.0);
  float clear = pow(clearness(p, length(p)), 2.0) / (1.0 + far * far);   // from afar the street already shines with the whole sky
  oColour.rgb = sum / 7.0 * isMet * mix(0.6, 1.0, glancing) * clear * edge.x * edge.y;
}
#endif
