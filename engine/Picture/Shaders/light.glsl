// Light, shadow, fog and the film curve of everything that is drawn.
const int GRASS = 0, SOIL = 1, GRAVEL = 2, ASPHALT = 3, ROCK = 4, GRIME = 8, LEAVES = 9;
const vec3 CAB_LIGHT = vec3(0.5, 0.42, 0.3);   // seen at night only

// Places come as seen from the eye: the large numbers of the world would be off at the edges of triangles.
#define vWorld (vAway + uEye.xyz)

uniform sampler2D uSky;            // the painted sky, rows from horizon to zenith
uniform sampler2DArray uPaint;     // ground and surfaces, alpha is height
uniform sampler2DArray uBumps;     // their slopes
uniform sampler2DArrayShadow uShadows;
uniform sampler2D uCover;          // what stands or hangs over the ground near the eye: see contact.frag
uniform samplerCube uAround;       // things round the player, without the sky
uniform sampler2DArray uLightMaps, uWorldLight;   // red: sunlight lost, green: light of lamps, blue: sky lost

// How much of the light maps a spot gets: they were painted for the ground, and only that lies in their shadows.
#if defined GROUND || defined TERRAIN || defined FLOOR
#define LIES
float low = 1.0;
#else
float low = 0.0;
#endif

float unshaded = 0.0;   // metres towards the sun within which nothing throws a shadow on this spot

vec3 painted(vec3 p) {
  if (uLightMapAt[0][3] < 0.5 || low <= 0.0) return vec3(0.0);
  vec2 tile = p.xz / 150.0, cell = floor(tile) - vec2(uLightMapAt[2][3], uLightMapAt[3][3]) + 1.0;
  vec3 wide = textureLod(uWorldLight, vec3(tile / 32.0 + 0.5, 0.0), 0.0).rgb;
  if (min(cell.x, cell.y) < 0.0 || max(cell.x, cell.y) > 2.0) return wide;
  float layer = uLightMapAt[int(cell.y)][int(cell.x)];
  if (layer < 0.0) return wide;
  return mix(textureLod(uLightMaps, vec3(fract(tile), layer), 0.0).rgb, wide, smoothstep(130.0, 190.0, distance(p.xz, uEye.xz)));
}

vec2 skyAt(vec3 d) { return vec2(atan(d.z, d.x) / 6.2831853 + 0.5, sqrt(asin(clamp(d.y, 0.0, 1.0)) / 1.5707963)); }

vec3 skyLight(vec3 d, float blur) { return textureLod(uSky, skyAt(d), blur).rgb; }

// A pattern of dots from 0 to 1: what is as thin as mist is drawn in some of them.
float dots() { return fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))); }

const float THIN = 0.2;   // share that stays of a machine that has faded: without the rest, wheels and lamps would be scraps in the air
float solid = 1.0;   // share of its pixel that a spot covers, where the GPU takes several samples of each

// An even grid of four levels: finer than the pattern of dots, which looks like a cloud where a machine is thinned.
float grid() {
  ivec2 at = ivec2(gl_FragCoord.xy) & 1;
  return (float((at.x ^ at.y) * 2 + at.y) + 0.5) / 4.0;
}

// Thins a machine out, or what lies in it: `shown` is below 1 while it fades. With a single
// sample it is an even grid, and true between its points.
bool isThinned(float shown) {
  if (shown > 0.99) return false;
  float left = max(shown, THIN), samples = uAmbient[0].w;
  bool isSoft = samples > 0.0;
  if (isSoft) solid = max(left, 1.0 / samples);   // of less than one sample, some GPUs would leave nothing
  return !isSoft && left < grid();
}

// Whether a spot stands before the player's machine: the eye of a driver in his seat has nothing before that.
bool isBeforeMachine(vec3 away) {
  vec3 nearest = nearestOn(uPusher[2].xyz - uEye.xyz, uPusher[1].xyz - uPusher[2].xyz, away);
  return uPusher[0].w > 0.0 && dot(nearest - away, normalize(away)) > uPusher[3].y;
}

// Whether a spot is in the gap through which one sees the player's machine. `open` goes from 1 to 2 while that opens.
bool isInGap(vec3 away, float open) {
  const float CLEAR = 1.35, WHOLE = 1.5;   // of that width: from the middle to the edges of the gap
  if (open < 1.01 || !isBeforeMachine(away)) return false;
  vec3 look = normalize(away), rear = uPusher[2].xyz - uEye.xyz, way = uPusher[1].xyz - uPusher[2].xyz;
  return mix(1.0, smoothstep(CLEAR, WHOLE, length(cross(nearestTo(look, rear, way), look)) / uPusher[3].x), open - 1.0) < dots();
}

// A soft shoulder, deep but open shadows.
vec3 film(vec3 c) {
  c *= uFog.w;
  c = mix(vec3(dot(c, vec3(0.2126, 0.7152, 0.0722))), c, 1.06);
  c = max(c, 0.0);
  c = (c * (2.51 * c + 0.09)) / (c * (2.43 * c + 0.59) + 0.14);
#if DETAIL > 0
  c = pow(clamp(c, 0.0, 1.0), vec3(1.0 / 2.2));
#else
  c = sqrt(clamp(c, 0.0, 1.0));
  c = 0.85 * c + 0.15 * sqrt(c);
#endif
  vec2 corner = gl_FragCoord.xy / uScreen.xy - 0.5;
  c *= 1.0 - uScreen.z * dot(corner, corner);
  return c + (dots() - 0.5) / 255.0;
}

// What light a colour of the finished picture came from: the film curve backwards.
vec3 unfilmed(vec3 c) {
  c = pow(min(c, 1.0), vec3(2.2));   // glares add light to what is mirrored, and the curve knows nothing brighter than white
  vec3 a = 2.43 * c - 2.51, b = 0.59 * c - 0.09;
  return (-b - sqrt(b * b - 0.56 * a * c)) / (2.0 * a) / uFog.w;
}

#if DETAIL > 0
// The picture's alpha where water is, at most: the share of foam on it. That of wet ground is more.
const float WATERY = 0.12;

// Slope of the small waves of a pond.
vec2 ripples(vec2 g, float far) {
  vec2 run = vec2(0.11, -0.15) * uEye.w;
  vec2 wide = texture(uBumps, vec3((g + run) / 5.3, ROCK)).rg + texture(uBumps, vec3((g.yx - run * 1.3) / 3.1, ROCK)).rg - 1.0;
  vec2 fine = texture(uBumps, vec3((g - run * 0.7) / 1.3, SOIL)).rg - 0.5;
  return (wide * 0.24 + fine * 0.16) / (1.0 + far / 40.0);
}
#endif

const float WALLS_AWAY = 12.0;   // metres to what is mirrored, about

// What a smooth surface shows of its surroundings: things that were pictured round the player, else sky and ground.
vec3 mirrored(vec3 p, vec3 r, float rough) {
  vec3 far = mix(uGroundLight.rgb * 0.8, skyLight(vec3(r.x, max(r.y, 0.02), r.z), rough * 7.0), smoothstep(-0.12, 0.10, r.y));
  if (uAroundAt.w <= 0.0 || rough > 0.6) return far;
  vec3 from = uAroundAt.w < 1000.0 ? p - uAroundAt.xyz : vec3(0.0);   // those of the vehicle hall are the same everywhere
  vec4 near = textureLod(uAround, from + r * WALLS_AWAY, rough * 6.0);
  float share = near.a * (1.0 - smoothstep(0.6, 1.0, distance(p, uAroundAt.xyz) / uAroundAt.w)) * (1.0 - smoothstep(0.4, 0.6, rough));
  return mix(far, unfilmed(near.rgb / max(near.a, 0.01)), share);
}

// While something is pointed out, the world around it fades to grey behind a running wave.
vec3 faded(vec3 c, vec3 p) {
  if (uMono.x <= 0.0) return c;
  float far = distance(p, uEye.xyz), wave = 1.0 - smoothstep(0.0, 8.0, abs(far - uMono.y));
  float grey = dot(c, vec3(0.30, 0.59, 0.11));
  return mix(c, vec3(grey * 0.85) + 0.25 * wave, uMono.x * (1.0 - smoothstep(uMono.y - 2.0, uMono.y + 2.0, far)));
}

// Dusty air glows round lamps: the light scattered along the line of sight has a closed form.
vec3 lampHaze(vec3 p) {
  vec3 way = p - uEye.xyz, sum = vec3(0);
  float far = length(way);
  way /= far;
  for (int i = 0; i < int(uCount.x); i++) {
    vec3 q = uEye.xyz - uLampAt[i].xyz;
    float b = dot(way, q), s = inversesqrt(max(dot(q, q) - b * b, 0.02));
    sum += uLampLight[i].rgb * s * (atan((far + b) * s) - atan(b * s));
  }
  return sum * uGroundLight.w;
}

float thickness(float density, float fall, float base, float rise, float far) {
  float k = fall * rise, here = density * exp(clamp(-fall * (uEye.y - base), -8.0, 4.0));
  return here * far * (abs(k) > 1e-3 ? (1.0 - exp(-k)) / k : 1.0);
}

vec3 ambient(vec3 n) {
  vec3 w = n * n;
  return w.x * (n.x > 0.0 ? uAmbient[0].rgb : uAmbient[1].rgb) + w.y * (n.y > 0.0 ? uAmbient[2].rgb : uAmbient[3].rgb)
      + w.z * (n.z > 0.0 ? uAmbient[4].rgb : uAmbient[5].rgb);
}

// Thin air shows the sky behind it, fog the light of the whole day.
vec3 airLight(vec3 d) {
  vec3 air = skyLight(normalize(vec3(d.x, max(d.y, 0.0) + 0.035, d.z)), 4.0);
  float dense = smoothstep(0.001, 0.009, uFog.x);
  if (dense > 0.0) air = mix(air, vec3(dot(ambient(vec3(0, 1, 0)) + uSunLight.rgb * max(uSunDir.y, 0.0), vec3(0.05, 0.09, 0.04))), dense);
  return air * uFogTint.rgb;
}

// The share of light that comes through the fog to the eye.
float clearness(vec3 way, float far) {
  float thick = thickness(uFog.x, uFog.y, uFog.z, way.y, far);
  if (uCount.z > 0.0) thick += thickness(uCount.z, uFogTint.w, uFog.z, way.y, far);
  return exp(-thick);
}

vec3 fogged(vec3 c, vec3 p) {
  vec3 way = p - uEye.xyz;
  float far = length(way);
  c *= mix(1.0, uFarLand.y, smoothstep(uFarLand.x, 8.0 * uFarLand.x, far));
  c = mix(airLight(way / far), c, clearness(way, far));
  return uGroundLight.w > 0.0 ? c + lampHaze(p) : c;
}

float tap(int layer, vec3 q) { return texture(uShadows, vec4(q.xy, float(layer), q.z)); }

// Share of a shadow map's reach by which a spot is lifted, or a surface would throw shadows on itself. Land and streets throw none, so that
// people stand on theirs.
#if defined GROUND || defined FLOOR
const float LIFT = 0.0004;
#else
const float LIFT = 0.0016;
#endif

// Beyond the shadow maps, or where there are none, a spot gets the given share of the sun.
float sunShadow(vec3 p, vec3 n, float beyond) {
  float far = distance(p, uEye.xyz);
#if DETAIL > 0
  int last = int(uSunLight.w) - 1, i = 0;
  if (last < 0 || far > uReach[last]) return beyond;
  while (i < last && far > uReach[i]) i++;
#else
  const int last = 0, i = 0;   // software rendering is slow where it has to look up which map
  if (uSunLight.w < 1.0 || far > uReach.x) return beyond;
#endif
  vec3 q = (uShadowView[i] * vec4(p + n * uReach[i] * LIFT, 1.0)).xyz * 0.5 + 0.5;
#if DETAIL > 1
  float r = 1.3 * uScreen.w, s = 0.0;
  for (int y = -1; y <= 1; y++) for (int x = -1; x <= 1; x++) s += tap(i, q + vec3(x, y, 0) * r) * float((2 - abs(x)) * (2 - abs(y)));
  s /= 16.0;
#else
  float s = tap(i, q);
#endif
  return mix(mix(1.0, s, uSunDir.w), beyond, smoothstep(uReach[last] * 0.8, uReach[last], far));
}

float sunShadow(vec3 p, vec3 n) { return sunShadow(p, n, 1.0); }

#if defined LIES && DETAIL == 1
// The player's machine and its trailer bring a picture of the darkness below them, and the boxes in which it lies.
uniform sampler2D vehicleShadowTex;
uniform mat4 vehicleShadowMatrixFront, vehicleShadowMatrixBack;
uniform float USE_COMPLEX_SHADERS;

float below(mat4 box, vec3 p) {
  vec3 q = (box * vec4(p, 1.0)).xyz;
  return all(equal(q, clamp(q, 0.0, 1.0))) ? textureLod(vehicleShadowTex, q.xz, 0.0).a : 0.0;
}
#endif

// How much sky a spot on the ground sees past the things close to it: machines darken the ground below and round them.
float skyOpen(vec3 p) {
#if DETAIL > 1
  const vec2 FAINT = vec2(0.7, 1.6);   // metres above the ground at which they hardly do
  vec3 q = (uShadowView[BELOW] * vec4(p, 1.0)).xyz;
  vec2 edge = abs(q.xy);
  float inside = 1.0 - smoothstep(0.8, 0.95, max(edge.x, edge.y));
  if (inside <= 0.0) return 1.0;
  vec4 cover = textureLod(uCover, q.xy * 0.5 + 0.5, 0.0);
  vec2 metres = cover.ba / max(cover.rg, 1e-3) + q.z * MAP_DEPTH, high = max(metres, 0.0) / FAINT;
  vec2 open = 1.0 - cover.rg * exp(-high * high) * smoothstep(-1.0, -0.5, metres);   // nothing below a bridge darkens it
  return mix(1.0, 0.03 + 0.97 * open.r * open.g * open.g, inside);
#elif defined LIES && DETAIL == 1
  return 1.0 - 0.65 * USE_COMPLEX_SHADERS * max(below(vehicleShadowMatrixFront, p), below(vehicleShadowMatrixBack, p));
#else
  return 1.0;
#endif
}

struct Surface {
  vec3 albedo;
  float rough, shine;
  float open;      // baked ambient occlusion
  float above;     // what skyOpen found
  float through;   // light that passes leaves
  float shadowed;  // 0 lies in no shadow
};

// Square metres from a lamp within which nothing gets brighter: a machine's own arm must not glare in its headlights.
#ifdef LIES
const float CLOSE = 0.0;
#elif defined LEAF
const float CLOSE = 250.0;   // nor a tree in which a street lamp hangs
#else
const float CLOSE = 9.0;
#endif
const float SPILL = 0.12;   // share of a lamp's light that falls beside the beam, close to the lamp

vec3 lampLight(Surface s, vec3 p, vec3 n, vec3 v, vec3 f0, float power) {
  vec3 sum = vec3(0);
  float open = mix(s.open, 1.0, 0.5) * mix(s.above, 1.0, 0.35);   // little of it gets below a machine
#ifdef LIES
  power = min(power, 70.0);   // no street is so smooth that a lamp shines in it as a spot: it draws a long soft streak
#endif
  for (int i = 0; i < int(uCount.x); i++) {
    vec3 to = uLampAt[i].xyz - p;
    float d = length(to);
    if (d > uLampAt[i].w) continue;
    to /= d;
    float ahead = dot(-to, uLampDir[i].xyz), beam = smoothstep(uLampDir[i].w, mix(uLampDir[i].w, 1.0, 0.7), ahead);
    float cone = beam + SPILL * clamp(ahead * 1.5 + 0.3, 0.0, 1.0) / (1.0 + 0.06 * d * d);
    if (cone <= 0.0) continue;
    float edge = 1.0 - pow(d / uLampAt[i].w, 4.0), fall = edge * edge * cone / (max(d * d, CLOSE) + 5.0);
#if DETAIL > 1
    int layer = int(uLampLight[i].w);
    if (layer > 0) {
      vec4 q = uShadowView[layer] * vec4(p + n * 0.06, 1.0);
      vec3 at = q.xyz / max(q.w, 0.01) * 0.5 + 0.5;
      float t = 1.5 * uScreen.w;
      if (at.xy == clamp(at.xy, 0.0, 1.0))   // nothing is known of what spills past the map
        fall *= 0.25 * (tap(layer, at + vec3(t, t, 0)) + tap(layer, at + vec3(-t, t, 0)) + tap(layer, at + vec3(t, -t, 0))
            + tap(layer, at + vec3(-t, -t, 0)));
    }
#endif
    vec3 h = normalize(to + v);
    float l = max(dot(n, to), 0.0) + s.through * 0.3;
    sum += uLampLight[i].rgb * fall * l * (s.albedo / 3.14159 * open
        + f0 * (power + 8.0) / 25.13 * pow(max(dot(n, h), 0.0), power));
  }
  return sum;
}

vec3 lit(Surface s, vec3 p, vec3 n) {
  vec3 v = normalize(uEye.xyz - p);
  float metal = smoothstep(0.15, 0.5, s.shine), nv = max(dot(n, v), 0.02), a = max(s.rough * s.rough, 0.004);
  vec3 f0 = mix(vec3(s.shine), s.albedo, metal * 0.8);
  s.albedo *= 1.0 - metal * 0.75;
  float power = min(2.0 / (a * a) - 2.0, 3000.0);
  vec3 sum = vec3(0), map = painted(p);
#ifdef LIES
  float beyond = 1.0 - 0.85 * map.r * uDay.y, foot = 1.0 - 0.4 * map.b;
#else
  const float beyond = 1.0, foot = 1.0;
#endif

  float nl = dot(n, uSunDir.xyz), sun = max(nl, 0.0) + s.through * max(-nl * 0.7 + 0.25, 0.0);
  if (sun > 0.0) {
    float shown = s.shadowed > 0.0 ? sunShadow(p + uSunDir.xyz * unshaded, n, beyond) : 1.0;
    vec3 light = uSunLight.rgb * mix(1.0, s.above, 0.35) * shown, h = normalize(uSunDir.xyz + v);
    float edge = pow(1.0 - max(dot(h, v), 0.0), 5.0), spot = min((power + 8.0) / 25.13, 9.0) * 0.6 * pow(max(dot(n, h), 0.0), power);
    sum += light * (s.albedo / 3.14159 * sun + (f0 + (1.0 - f0) * edge) * spot * max(nl, 0.0));
  }
  float sky = s.open * foot * s.above;
  sum += s.albedo / 3.14159 * ambient(n) * sky;

#if DETAIL > 0 && !defined LEAF
  vec3 r = reflect(-v, n);
  vec3 seen = mirrored(p, r, s.rough);
#else
  vec3 seen = uAmbient[2].rgb / 3.14159;
#endif
  float fres = pow(1.0 - nv, 5.0) * (1.0 - s.rough) * (1.0 - s.rough);
  sum += seen * (f0 * (1.0 - 0.6 * s.rough) + (1.0 - f0) * fres) * sky * sky;
#ifdef LEAF
  const float away = 1.0;   // lamps light the street, and only the street lights the crowns above it
#else
  float away = smoothstep(uPaintedLamps.w * 0.8, uPaintedLamps.w, distance(p, uEye.xyz));
#endif
  sum += s.albedo / 3.14159 * uPaintedLamps.rgb * map.g * low * uDay.z * away;
  if (uFarLand.z > 0.0) sum += s.albedo * CAB_LIGHT * uFarLand.z * (1.0 - smoothstep(1.2, 2.2, distance(p, uEye.xyz)));
  return uCount.x > 0.0 ? sum + lampLight(s, p, n, v, f0, power) : sum;
}

vec4 finished(vec3 c, vec3 p) { return vec4(faded(film(fogged(c, p)), p), solid); }
