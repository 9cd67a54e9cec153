// Ground. Land that stays as it is: the vertex colour holds the weights of grass, soil, gravel and asphalt; its surface wetness, ripe corn
// and rock. Ground that machines work: the colour holds gravel, sand and asphalt, the surface touched, compacted, excavated and how far the
// vertex stands out of those around it. Streets and yards of asphalt tell where on them a spot lies, see street()
// and yard().
#ifdef TERRAIN   // its many small triangles would show their edges
in vec3 vAway, vNormal, vLocal, vLocalNormal, vColour;
in vec4 vKind, vMore;
#else
centroid in vec3 vAway, vNormal, vLocal, vLocalNormal, vColour;
centroid in vec4 vKind, vMore;
flat in int vMaterial;
const int MADE = 22;   // a street or a yard, not land
const float GRIT = 0.51;   // the most that lies about on a street; more tells that its edge is near and lies in gravel
#endif
uniform vec4 cropColour; //= 0.46 0.325 0.115 1
#ifndef TERRAIN
uniform mat4 dugSites;   // oblongs where earth is worked: west, south, east and north of each
#else
uniform float slide;
uniform sampler2D TERRAIN_SPLATMAP;
uniform vec4 globalLightMapFloat;
#endif
out vec4 oColour;
vec4 paint;
vec2 bump;
float total;

void lay(int layer, float weight, vec2 at, vec2 dx, vec2 dy, float pick) {
  if (weight < 0.01) return;
  // never the same tile twice
  vec2 shift = sin(vec2(3.0, 7.0) * floor(pick));
  vec4 c = textureGrad(uPaint, vec3(at + shift, layer), dx, dy);
  vec2 b = textureGrad(uBumps, vec3(at + shift, layer), dx, dy).rg;
#if DETAIL > 1
  vec2 next = sin(vec2(3.0, 7.0) * (floor(pick) + 1.0));
  float f = smoothstep(0.25, 0.75, fract(pick));
  if (f > 0.01) {
    c = mix(c, textureGrad(uPaint, vec3(at + next, layer), dx, dy), f);
    b = mix(b, textureGrad(uBumps, vec3(at + next, layer), dx, dy).rg, f);
  }
#endif
  float w = weight * weight * (0.15 + c.a) + max(0.0, weight - 0.6);
  w *= w;   // stones stand out of the soil that covers them
  paint += c * w;
  bump += (b * 2.0 - 1.0) * w;
  total += w;
}

struct Ground {
  vec4 weights;             // grass, soil, gravel, asphalt
  float wet, corn, rock;
  float rough, open;        // how far its bumps stand out, how much sky it sees
  vec3 tint;
  float relief;             // metres by which it stands out of its triangles
};

#ifdef TERRAIN
// What wheels have pressed: how deep, and metres along their way, which repeat after 4.
vec2 trackAt(vec2 place) {
#if DETAIL > 0
  vec2 p = (place - globalLightMapFloat.xy) / 150.0 * 512.0 - 0.5, f = fract(p);
  vec2 pixels[4];
  float most = 0.0, nearest = 0.0, way = 0.0, sum = 0.0, same = 0.0;
  for (int i = 0; i < 4; i++) {
    ivec2 o = ivec2(i & 1, i >> 1);
    vec4 pixel = texelFetch(TERRAIN_SPLATMAP, clamp(ivec2(floor(p)) + o, ivec2(0), ivec2(511)), 0);
    vec2 near = mix(1.0 - f, f, vec2(o));
    float w = pixel.g > 0.9 ? 0.0 : near.x * near.y * pixel.g;
    pixels[i] = vec2(w, pixel.a);
    sum += w;
    if (w > most) { most = w; nearest = pixel.a; }
  }
  for (int i = 0; i < 4; i++) {
    float apart = pixels[i].y - nearest;
    apart -= round(apart);
    if (abs(apart) > 0.13) continue;   // another wheel has been there
    way += pixels[i].x * apart;
    same += pixels[i].x;
  }
  return vec2(sum, same > 0.0 ? (nearest + way / same) * 4.0 : 0.0);
#else
  return vec2(0);
#endif
}

// Below a hand's breadth or two of dark topsoil lies lighter earth with stones in it; a heap is a mixture of both.
Ground describe(vec3 n, vec2 face, float wide, float mid) {
  float loose = vKind.x, rolled = vKind.y, cut = vKind.z, edge = (mid - 0.5) * 0.6;
  cut = smoothstep(0.3, 0.7, cut + edge * 0.5);
  loose = smoothstep(0.25, 0.75, loose + edge * 0.5) * (1.0 - cut);
  float steep = 1.0 - smoothstep(0.6, 0.85, n.y);
  float depth = -vLocal.y + (mid - 0.5) * 0.25 + (wide - 0.5) * 0.2;
  float below = smoothstep(0.22, 0.36, depth), seam = 0.9 + 0.2 * texture(uPaint, vec3(depth * 0.31, mid * 0.13, GRIME)).g;
  vec3 topsoil = vec3(0.66, 0.60, 0.55), subsoil = vec3(1.02, 0.92, 0.79) * seam;
  float sand = vColour.g, soil = max(0.0, 1.0 - vColour.r - sand - vColour.b);
  Ground g;
#ifdef LITTER
  vec3 stone = vec3(0.62, 0.56, 0.49), clod = mix(vec3(0.82, 0.74, 0.66), vec3(1.05, 0.95, 0.82), below);
  float isStone = max(step(0.3, vKind.w), step(0.3, vColour.r));
  return Ground(vec4(0.0, 1.0 - isStone * 0.8, isStone, 0.0), 0.0, 0.0, 0.0, 0.35, 1.0, mix(clod, stone, isStone) * (0.9 + 0.5 * abs(vKind.w)), 0.0);
#endif
  float gravel = smoothstep(0.0, 1.0, vColour.r + 2.0 * edge * vColour.r * (1.0 - vColour.r));
  soil *= 1.0 - gravel;
  g.weights = vec4(0.0, soil + sand, gravel + soil * (0.12 + cut * below * (0.22 + 0.4 * smoothstep(0.45, 0.7, mid))), vColour.b);
  g.tint = mix(vec3(0.90, 0.87, 0.84), mix(topsoil, subsoil, below), cut);
  g.tint = mix(g.tint, vec3(0.68, 0.60, 0.53), loose);   // earth that has just been moved is still damp
  g.tint = mix(g.tint, vec3(1.85, 1.72, 1.42), sand);
  g.tint *= 1.0 + clamp(vKind.w * 1.2, -0.3, 0.2) * (1.0 - rolled);   // crumbs dry on edges, hollows stay dark
  g.tint *= 1.0 - 0.25 * rolled * (1.0 - 0.5 * vColour.r);   // pressed earth is dark and even
  g.rough = mix(1.1 + 0.4 * loose + 0.3 * cut, 0.3, rolled);
  g.rough *= 1.0 - 0.5 * sand;
  g.wet = 0.12 * loose + 0.25 * below * cut * smoothstep(0.8, 0.98, n.y);
  g.corn = 0.0;
  g.rock = 0.0;
  g.open = vMore.x;
  g.relief = 0.0;
#if DETAIL > 0
  // the teeth of a bucket leave grooves in a wall
  g.relief = steep * cut * 0.06 * texture(uPaint, vec3(face.x / 2.3, face.y / 17.0, GRIME)).g;
#ifndef LOAD
  vec2 track = trackAt(vWorld.xz);
  float bar = 0.5 + 0.5 * sin(track.y * 31.41593 + 4.0 * mid), deep = smoothstep(0.05, 0.4, track.x + 0.2 * edge) * (1.0 - steep) * (0.45 + 0.55 * smoothstep(0.3, 0.6, mid));
  bar = smoothstep(0.1, 0.9, bar);
  g.relief += deep * (0.022 * bar - 0.015);
  g.tint *= 1.0 - deep * (0.10 + 0.12 * (1.0 - bar));
  g.rough *= 1.0 - 0.5 * deep;
  g.wet += uDay.w * deep * 0.7 * (1.0 - bar);
#endif
#endif
  return g;
}
#else
Ground describe(vec3 n, vec2 face, float wide, float mid) {
  if (vMaterial == MADE) return Ground(vec4(0.0, 0.0, vColour.b, vMore.x), vKind.y, vKind.z, 0.0, 1.0 - 0.4 * vMore.x, 1.0, vec3(1.0), 0.0);
  // Where rock begins is told by few vertices: its edge is broken here, or one would see their triangles.
  float stone = vKind.w * smoothstep(0.25, 0.6, vKind.w + 0.7 * (mid - 0.5)), bare = smoothstep(0.5, 0.8, stone);
  vec4 weights = vec4(vColour * vec3(1.0 - bare, 1.0 - 0.8 * bare, 1.0), vMore.x);
  return Ground(weights, vKind.y, vKind.z, stone, 1.0 + 1.4 * bare, 1.0, mix(vec3(1.0), vec3(0.90, 0.87, 0.84), vColour.g), 0.0);
}
#endif

#ifndef TERRAIN
const float MOST_SPILLED = 4.5;   // metres

// Earth that machines have carried over the border of a site: a ragged edge, that runs out at the foot of a rock face.
float spilled(vec2 at, vec2 dx, vec2 dy, float level, float mid) {
  float away = MOST_SPILLED;
  for (int i = 0; i < 4; i++) {
    vec4 site = dugSites[i];
    if (all(greaterThan(site.zw, site.xy))) away = min(away, length(max(max(site.xy - at, at - site.zw), 0.0)));
  }
  if (away >= MOST_SPILLED) return 0.0;
  float coarse = textureGrad(uPaint, vec3(at / 7.3, GRIME), dx / 7.3, dy / 7.3).r, fine = textureGrad(uPaint, vec3(at.yx / 1.3, GRIME), dx.yx / 1.3, dy.yx / 1.3).g;
  float reach = MOST_SPILLED * clamp(0.42 + 1.1 * (coarse - 0.5) + 0.9 * (mid - 0.5), 0.1, 0.85);
  reach *= smoothstep(0.35, 0.9, level);
  return 1.0 - smoothstep(-0.25, 0.25, away - reach - 1.2 * (fine - 0.5));
}
#endif

#if DETAIL > 0
vec2 chances(vec2 cell) { return fract(sin(vec2(dot(cell, vec2(127.1, 311.7)), dot(cell, vec2(269.5, 183.3)))) * 43758.5453); }

const float WHEEL = 0.95;   // metres from the middle of a lorry

// Metres from the nearest wheel of lorries that went along y, each a little to the side of the last; and how often one came.
vec2 wheels(vec2 at, float seed) {
  const float APART = 6.5;
  float across = (at.x + 5.0 * sin(at.y / 31.0 + seed) + 1.4 * sin(at.y / 9.0 + 2.0 * seed)) / APART, chance = fract(sin(floor(across) * 12.9898 + seed) * 43758.5453);
  float middle = abs((fract(across) - 0.5) * APART + (chance - 0.5) * 2.4);
  float often = smoothstep(0.25, 0.8, fract(chance * 7.0) * 0.6 + 0.5 + 0.5 * sin(at.y / (17.0 + 9.0 * chance) + 40.0 * chance));
  return vec2(abs(middle - WHEEL), often);
}

// On loose ground: dark where a wheel has pressed, pale where it threw up stones. `near` is 1 where the bars of its tread are seen.
float ruts(vec2 at, float seed, float near) {
  vec2 w = wheels(at, seed);
  float bars = smoothstep(-0.5, 0.5, sin(at.y * 36.0 + w.x * 22.0)), tyre = 1.0 - smoothstep(0.12, 0.20, w.x);
  return (tyre * mix(0.8, 0.35 + 0.9 * bars, near) - 0.35 * smoothstep(0.18, 0.26, w.x) * (1.0 - smoothstep(0.26, 0.5, w.x))) * w.y;
}

// On asphalt: what tyres leave, be it dust that they bring in from the street, or rubber.
float traces(vec2 at, float seed) {
  vec2 w = wheels(at, seed);
  return (1.0 - smoothstep(0.05, 0.19, w.x)) * w.y;
}

#ifndef TERRAIN
// The ground as one sees it from the east or the west, from the south or the north: the place there, what a pixel covers of it, and how much
// of the paint comes from this side.
struct Side {
  vec2 at, dx, dy;
  float share;
};

Side sideOf(vec3 along, float share, vec3 at, vec3 px, vec3 py) {
  return Side(vec2(dot(at, along), at.y), vec2(dot(px, along), px.y), vec2(dot(py, along), py.y), share);
}

vec4 grimeOn(Side s, vec2 size) {
  return s.share < 0.01 ? vec4(0.0) : s.share * textureGrad(uPaint, vec3(s.at / size, GRIME), s.dx / size, s.dy / size);
}

void layRock(Side s, float weight) {
  lay(ROCK, 0.9 * weight * s.share, s.at / 4.3, s.dx / 4.3, s.dy / 4.3, 0.0);
  lay(ROCK, weight * s.share, s.at / 1.1, s.dx / 1.1, s.dy / 1.1, 0.0);
}

// The colours of a rock face: layers as the sea once left them, joints, and what water has washed down.
vec3 strata(Side a, Side b, float high, float mid) {
  float layers = (grimeOn(a, vec2(47.0, 15.0)) + grimeOn(b, vec2(47.0, 15.0))).r, streaks = (grimeOn(a, vec2(5.0, 44.0)) + grimeOn(b, vec2(5.0, 44.0))).g,
      joints = abs((grimeOn(a, vec2(13.0, 21.0)) + grimeOn(b, vec2(13.0, 21.0))).b - 0.5);
  float bed = abs(fract((high + 1.5 * mid) * 0.4 + 0.5 * layers) - 0.5);
  vec3 face = mix(vec3(0.44, 0.41, 0.37), vec3(0.98, 0.91, 0.80), smoothstep(0.28, 0.72, layers)) * (0.82 + 0.34 * streaks);
  return face * (1.0 - 0.55 * (1.0 - smoothstep(0.02, 0.10, bed)) * smoothstep(0.35, 0.6, mid) - 0.35 * (1.0 - smoothstep(0.004, 0.03, joints)));
}

// A field of ripe corn from afar: ears with dark between them, patches that the wind has bent, and the ways in which the tractor went.
float ripe(vec2 at, vec2 dx, vec2 dy, float wide) {
  const float APART = 18.0, WHEEL_TRACK = 0.9, HALF_WIDE = 0.24;   // metres
  const vec2 ROWS = vec2(0.83, 0.56);
  float ears = textureGrad(uPaint, vec3(at / 2.3, GRIME), dx / 2.3, dy / 2.3).g, clumps = textureGrad(uPaint, vec3(at.yx / 7.1, GRIME), dx.yx / 7.1, dy.yx / 7.1).r;
  float bent = textureGrad(uPaint, vec3(at / vec2(83.0, 47.0), GRIME), dx / 60.0, dy / 60.0).g;
  float across = dot(at, ROWS) + 1.5 * sin(dot(at, vec2(-ROWS.y, ROWS.x)) / 70.0), pixel = 0.7 * (abs(dot(dx, ROWS)) + abs(dot(dy, ROWS)));
  float wheel = abs(abs(fract(across / APART) - 0.5) * APART - WHEEL_TRACK), soft = HALF_WIDE + pixel;
  float track = (1.0 - smoothstep(0.5 * HALF_WIDE, soft, wheel)) * HALF_WIDE / soft;
  return (0.50 + 0.62 * ears + 0.34 * clumps) * (0.80 + 0.42 * smoothstep(0.3, 0.7, bent)) * (0.92 + 0.16 * wide) * (1.0 - 0.55 * track);
}

// Rubber that a machine left where it turned on the spot: a piece of a circle in each square, two tyres wide on either side.
float spun(vec2 at, float size, float track) {
  vec2 cell = floor(at / size), dice = chances(cell), from = (fract(at / size) - 0.4 - 0.2 * dice) * size;
  float far = length(from), ring = abs(far - size * (0.20 + 0.12 * dice.y)), way = dot(from / max(far, 0.01), cos(6.3 * dice.x + vec2(0.0, 1.6)));
  return (1.0 - smoothstep(0.06, 0.13, abs(abs(ring - track) - 0.16))) * smoothstep(-0.2, 0.6, way) * step(0.35, fract(dice.x * 13.0));
}

// Here and there a piece was laid anew, and its edge closed with tar.
float mended(vec2 at, vec2 pixel) {
  const vec2 PLOT = vec2(11.0, 15.0);
  vec2 plot = floor(at / PLOT), dice = chances(plot + 7.0), from = abs((fract(at / PLOT) - 0.35 - 0.3 * dice) * PLOT);
  vec2 half_ = vec2(0.6 + 1.6 * fract(dice.x * 7.0), 0.8 + 3.0 * fract(dice.y * 7.0));
  float inside = max(from.x - half_.x, from.y - half_.y), soft = max(pixel.x, pixel.y);
  if (dice.x > 0.6 || inside > 0.1) return 1.0;
  float tar = (1.0 - smoothstep(0.03, 0.05 + soft, abs(inside))) * 0.05 / (0.05 + soft);
  return mix(1.0, dice.y > 0.7 ? 1.22 : mix(0.66, 0.86, dice.y), 1.0 - smoothstep(-soft, soft, inside)) * (1.0 - 0.6 * tar);
}

// Where asphalt lies in gravel, lorries carry stones onto it: they hide its edge, thin out, and leave dust. `near` is 1 at the edge.
void fray(inout vec4 weights, inout vec3 tint, float near, vec2 at, vec2 dx, vec2 dy, float mid) {
  float coarse = textureGrad(uPaint, vec3(at / 5.3, GRIME), dx / 5.3, dy / 5.3).r, fine = textureGrad(uPaint, vec3(at.yx / 1.1, GRIME), dx.yx / 1.1, dy.yx / 1.1).g;
  float ragged = near + 0.5 * (coarse - 0.5) + 0.35 * (mid - 0.5), stones = ragged + 0.9 * (fine - 0.5);
  float covered = max(smoothstep(0.60, 0.72, stones), smoothstep(0.85, 1.0, near));
  float strewn = smoothstep(0.36, 0.50, stones) * (1.0 - covered);
  tint *= mix(vec3(1.0), vec3(1.45, 1.32, 1.14), smoothstep(0.0, 0.6, ragged) * (1.0 - covered));
  tint *= mix(vec3(1.0), vec3(0.955, 0.94, 0.93), covered);
  weights = mix(vec4(0.0, 0.0, max(weights.z, 0.75 * strewn), weights.w * (1.0 - 0.25 * strewn)), vec4(0.0, 0.45, 0.8, 0.0), covered);
}

// A yard was laid lane by lane. `at` is across its lanes and along them, as is the size of a pixel.
vec3 yard(vec2 at, vec2 pixel, float mid, float worn) {
  const float LANE = 4.5, DAY = 27.0, SEAM = 0.035;   // metres
  float lane = floor(at.x / LANE), begun = at.y + 17.0 * chances(vec2(lane, 5.0)).x, day = floor(begun / DAY);
  vec2 joint = abs(fract(vec2(at.x / LANE, begun / DAY) + 0.5) - 0.5) * vec2(LANE, DAY);
  vec3 tint = vec3(0.80 + 0.38 * chances(vec2(lane, day)).x);
  vec2 seam = (1.0 - smoothstep(vec2(SEAM) - 0.01, SEAM + pixel, joint)) * SEAM / (SEAM + pixel);
  tint *= 1.0 - 0.45 * max(seam.x, seam.y) * (0.4 + mid);

  tint *= mended(at, pixel);
  if (worn <= 0.45) return tint;   // no rubber is left there
  return tint * (1.0 - 0.25 * max(spun(at, 15.0, 0.95), spun(at + 6.0, 11.0, 0.75)) * smoothstep(0.45, 0.6, worn));
}

// What a street shows of its traffic, and what gathers at its kerbs. `pressed` tells where wheels roll.
vec3 street(vec2 at, vec2 pixel, float mid, float years, out float pressed) {
  const float LANE = 3.5, TYRE = 0.8, GUTTER = 0.30;   // metres
  float right = abs(vColour.r - 0.5) * 16.0, kerb = vKind.w * 6.0, lanes = right + kerb > 6.2 ? 2.0 : 1.0;   // cars stand beside a single one
  float isLane = smoothstep(0.12, 0.24, vKind.z) * (1.0 - smoothstep(0.26, 0.35, vKind.z)) * step(right, lanes * LANE);
  float across = abs(fract(right / LANE) - 0.5) * LANE;
  pressed = isLane * (1.0 - smoothstep(0.12, 0.48, abs(across - TYRE))) * (0.7 + 0.3 * mid);
  float dripped = isLane * (1.0 - smoothstep(0.05, 0.50, across)) * (0.4 + 0.6 * years);
  vec3 tint = vec3(1.18 - 0.20 * pressed - 0.12 * dripped);   // tyres leave rubber, engines drops of oil
  if (vKind.z < 0.10) tint *= mix(mended(at, pixel), 1.0, smoothstep(0.02, 0.10, vKind.z));   // lanes have repairs of their own width
  if (vColour.g < 0.5 || kerb > 1.3) return tint;

  float soft = 0.004 + 0.0012 * length(vAway), isGutter = 1.0 - smoothstep(GUTTER - soft, GUTTER + soft, kerb);
  float seam = (1.0 - smoothstep(0.012, 0.012 + 2.0 * soft, abs(kerb - GUTTER))) * 0.02 / (0.02 + soft);
  tint *= mix(vec3(1.0 - 0.22 * (1.0 - smoothstep(0.3, 1.3, kerb)) * (0.5 + years)), vec3(1.42, 1.36, 1.26) * (0.75 + 0.4 * mid), isGutter);
  tint *= 1.0 - 0.5 * seam;
  tint *= 1.0 - 0.45 * (1.0 - smoothstep(0.02, 0.14, kerb));   // wet dirt lies right at the stone
  const float LEAF = 0.17;
  float some = 0.42 * (1.0 - smoothstep(0.05, 0.75, kerb)) * smoothstep(0.35, 0.65, mid) * (1.0 - smoothstep(12.0, 28.0, length(vAway)));
  if (some <= 0.0) return tint;
  vec2 cell = floor(at / LEAF), dice = chances(cell), from = (fract(at / LEAF) - 0.35 - 0.3 * dice) * mat2(0.8, 0.6, -0.6, 0.8);
  float leaf = step(fract(dice.x * 17.0), some) * (1.0 - smoothstep(0.24, 0.34, length(from * vec2(1.0, 1.7))));
  return mix(tint, mix(vec3(2.1, 1.1, 0.4), vec3(1.7, 1.5, 0.5), dice.y) * (0.6 + 0.6 * dice.x), leaf);
}
#endif

// Drops draw rings on standing water: one in each square, again and again.
vec2 rings(vec2 at) {
  vec2 cell = floor(at), chance = chances(cell);
  float age = fract(chance.x + uEye.w * (0.8 + 0.5 * chance.y));
  vec2 from = fract(at) - 0.3 - 0.4 * chance;
  float far = length(from), rim = far - 0.3 * age;
  return from / max(far, 0.01) * sin(rim * 60.0) * (1.0 - smoothstep(0.0, 0.1, abs(rim))) * (1.0 - age);
}
#endif

void main() {
  vec3 n = normalize(vNormal), at = vWorld, turned = n;
#ifdef LOAD
  if (isThinned(vMore.z) || isInGap(vAway, vMore.z)) discard;
  at = vLocal + vec3(0.0, 0.0, slide);   // it carries its paint along
  turned = normalize(vLocalNormal);
#endif
  vec2 g = at.xz;
#if DETAIL > 0
  float wide = texture(uPaint, vec3(g / 61.0, GRIME)).r, mid = texture(uPaint, vec3(g / 17.0, GRIME)).g,
      pick = texture(uPaint, vec3(g / 43.0, GRIME)).b * 6.0;
#else
  float wide = 0.5, mid = texture(uPaint, vec3(g / 17.0, GRIME)).g, pick = 0.0;
#endif
  vec3 u = vec3(1, 0, 0), v = vec3(0, 0, 1), px = dFdx(at), py = dFdy(at), side = abs(turned);
#ifndef TERRAIN
  bool isRock = vMaterial != MADE && vKind.w > 0.3;   // its triangles are so large that each would show where it is painted differently
  if (!isRock) side = abs(normalize(cross(px, py)));   // a kerb's vertices look half up
  float steep = isRock ? 0.88 : 0.72;
#else
  const float steep = 0.72;
#endif
  if (side.y < steep) {   // steep ground is painted from the side
    v = vec3(0, 1, 0);
    if (side.x > side.z) u = vec3(0, 0, 1);
  }
  vec2 f = vec2(dot(at, u), dot(at, v));
#if !defined TERRAIN && DETAIL > 0
  float upright = isRock ? 1.0 - smoothstep(0.74, 0.90, n.y) : 0.0;   // how much of it is painted from the sides
  vec3 across = vec3(1, 0, 0);
  Side eastern, southern;
  if (upright > 0.0) {   // what is painted from above would run down a rock face in streaks
    vec2 facing = pow(side.xz, vec2(8.0));
    float share = facing.x / (facing.x + facing.y);
    across = normalize(vec3(n.z, 0.0, -n.x));
    eastern = sideOf(vec3(0.0, 0.0, -sign(n.x)), share, at, px, py);
    southern = sideOf(vec3(sign(n.z), 0.0, 0.0), 1.0 - share, at, px, py);
    vec4 tones = grimeOn(eastern, vec2(17.0)) + grimeOn(southern, vec2(17.0));
    float bare = upright * smoothstep(0.3, 0.5, vKind.w);
    mid = mix(mid, tones.g, bare);
    wide = mix(wide, tones.r, bare);
  }
#endif
  Ground s = describe(n, f, wide, mid);
  vec4 w = s.weights;
  float driven = smoothstep(0.3, 0.6, s.corn) * (1.0 - w.x);   // corn on a yard stands for the tracks of lorries
  bool isAlongX = s.corn > 0.8;   // much of it: they come in along x
  vec2 inwards = isAlongX ? g.yx : g;
#ifndef TERRAIN
  if (vMaterial == MADE) s.corn = 0.0;
#if DETAIL > 0
  if (vMaterial == MADE && vColour.b > GRIT) fray(w, s.tint, (vColour.b - GRIT) / (1.0 - GRIT), g, px.xz, py.xz, mid);
#endif
#endif
  s.corn = min(s.corn, mix(0.1 - 0.1 * driven, 1.0, smoothstep(0.5, 0.9, w.x))) * (1.0 - w.w);
#if DETAIL > 0
  // after dry days the hollows of bare ground are still damp
  float low = texture(uPaint, vec3(g / 13.0, GRIME)).b, damp = w.y * (1.0 - smoothstep(0.25, 0.55, low)) * smoothstep(0.7, 0.9, n.y);
  s.tint *= 1.0 - 0.18 * damp;
  float pressed = 0.0;
  if (driven > 0.01) {
    if (w.w < 0.95) {
      float near = 1.0 - smoothstep(0.03, 0.08, length(px.xz) + length(py.xz));
      pressed = clamp(ruts(g, 1.0, near) + ruts(g.yx, 2.3, near) + 0.7 * ruts(g + 0.35 * g.yx, 4.1, near), -0.6, 1.2);
      pressed *= driven * (0.6 + 0.8 * mid) * (1.0 - w.w);
      s.tint *= 1.0 - 0.08 * driven * (1.0 - w.w) * uDay.x * (1.0 - uDay.w);   // dust would glare in the sun
    }
    s.tint *= 1.0 - 0.34 * pressed;
    if (w.w > 0.05) s.tint *= 1.0 - 0.24 * driven * w.w * (0.5 + mid) * max(traces(inwards, 2.3), 0.8 * traces(inwards + 0.35 * inwards.yx, 4.1));   // rubber
    s.tint *= mix(vec3(1.0), vec3(1.38, 1.28, 1.14), 0.7 * traces(inwards, 1.0) * driven * w.w * smoothstep(0.3, 0.7, mid));
    s.wet += 0.15 * max(pressed, 0.0);
  }
#ifndef TERRAIN
  if (vMaterial == MADE) {
    vec2 pixel = 0.7 * (abs(px.xz) + abs(py.xz));
    if (driven > 0.5) {
      float worn = textureGrad(uPaint, vec3(g.yx / 5.0, GRIME), px.zx / 5.0, py.zx / 5.0).g;
      s.tint *= mix(vec3(1.0), yard(inwards, isAlongX ? pixel.yx : pixel, mid, worn), w.w);
    } else {
      float years = textureGrad(uPaint, vec3(g.yx / 23.0, GRIME), px.zx / 23.0, py.zx / 23.0).r, rolled;
      s.tint *= street(g, pixel, mid, years, rolled);
      pressed += 0.25 * rolled;
    }
  }
#endif
  s.wet = max(s.wet, min(s.wet + 0.25 * damp, 0.7)) + uDay.w * w.y * (0.2 + 0.6 * (1.0 - smoothstep(0.26, 0.38, low + 0.3 * s.relief)));   // rain gathers there
#endif
  float wetness = max(s.wet, uDay.w * (0.55 + 0.22 * w.w) * smoothstep(0.6, 0.95, n.y));
#if DETAIL > 0
  wetness += (0.42 * w.z * (1.0 - smoothstep(0.30, 0.44, low - 0.05 * pressed)) + 0.2 * max(pressed, 0.0)) * uDay.w;   // rain stands in ruts and hollows
  wetness += 0.3 * w.w * uDay.w * (1.0 - smoothstep(0.14, 0.52, low + 0.06 * (mid - 0.5)));   // and stands where wheels have pressed the street
#endif
#ifndef TERRAIN
  float earth = spilled(g, px.xz, py.xz, n.y, mid);
  if (earth > 0.0) {
    w = mix(w, vec4(0.0, 1.0, 0.12, 0.0), earth);
    s.tint = mix(s.tint, vec3(0.90, 0.87, 0.84), earth);
    s.rock *= 1.0 - earth;
    s.corn *= 1.0 - earth;
  }
#endif
  vec2 edge = vec2(mid - 0.5, wide - 0.5) * 0.5;
  w.xy = clamp(w.xy + edge * w.xy * (1.0 - w.xy) * 4.0, 0.0, 1.0);
  paint = vec4(0);
  bump = vec2(0);
  total = 1e-4;
  vec2 dx = px.xz, dy = py.xz;
#if DETAIL == 0   // one texture has to do: that of the strongest
  float most = max(max(w.x, w.y), max(w.z, w.w));
  bool isMixed = w.z > 0.2 && most == max(w.y, w.z);   // gravel in soil's colour, or each would begin at a hard edge
  vec2 layer = most < s.rock ? vec2(ROCK, 4.0) : most == w.x ? vec2(GRASS, 2.3) : most == w.w ? vec2(ASPHALT, 1.7) : isMixed ? vec2(GRAVEL, 1.9) : vec2(SOIL, 2.7);
  if (isMixed) s.tint *= mix(vec3(1.0), vec3(0.89, 0.61, 0.39), pow(w.y, 4.0) / (pow(w.y, 4.0) + pow(w.z, 4.0)));
  paint = texture(uPaint, vec3((side.y < steep ? vec2(dot(at, u), dot(at, v)) : g) / layer.y, layer.x));
  total = 1.0;
#else
  vec2 fx = vec2(dot(px, u), dot(px, v)), fy = vec2(dot(py, u), dot(py, v));
  lay(GRASS, w.x, g / 2.3, dx / 2.3, dy / 2.3, pick);
  lay(SOIL, w.y, f / 2.7, fx / 2.7, fy / 2.7, pick);
  lay(GRAVEL, w.z, f / 1.9, fx / 1.9, fy / 1.9, pick);
  lay(GRAVEL, 1.1 * driven * w.z * smoothstep(0.52, 0.62, wide), f / 1.3, fx / 1.3, fy / 1.3, pick);   // washed stones of a finer grain
  lay(ASPHALT, w.w, f / 1.7, fx / 1.7, fy / 1.7, pick);
#ifndef TERRAIN
  layRock(Side(g, dx, dy, 1.0 - upright), s.rock);
  if (upright > 0.0) {
    layRock(eastern, s.rock * upright);
    layRock(southern, s.rock * upright);
    u = normalize(mix(vec3(1, 0, 0), across, upright));
    v = mix(vec3(0, 0, 1), vec3(0, 1, 0), upright);
  }
#endif
#endif
  vec3 albedo = pow(paint.rgb / total, vec3(2.2)) * s.tint;
  bump /= total;
  float green = w.x, height = paint.a / total;
  albedo *= mix(vec3(1.0), mix(vec3(0.76, 0.89, 0.74), vec3(1.10, 1.08, 0.90), wide) * (0.8 + 0.4 * mid), green * 0.9);
  float patchy = 1.0 - 0.8 * w.w;   // asphalt is laid evenly: large patches on it would look like shadows of nothing
  albedo *= mix(1.0, 0.75 + 0.5 * wide, (1.0 - green) * patchy) * (1.0 + 0.2 * (mid - 0.5) * patchy);
#if DETAIL > 0
  if (w.w > 0.3) {   // years leave oil on asphalt, and cracks that were closed with tar
    vec4 years = textureGrad(uPaint, vec3(g.yx / 9.0 + 0.31, GRIME), dx.yx / 9.0, dy.yx / 9.0);
    float oil = smoothstep(0.70, 0.90, years.b) * smoothstep(0.5, 0.7, years.a), crack = (1.0 - smoothstep(0.003, 0.012, abs(years.r - 0.5))) * smoothstep(0.55, 0.75, wide) * smoothstep(0.45, 0.6, years.g);
    albedo *= 1.0 - w.w * max(0.22 * oil, 0.4 * crack);
  }
#endif
#if !defined TERRAIN && DETAIL > 0
  if (s.rock > 0.4 && upright > 0.0) albedo *= mix(vec3(1.0), strata(eastern, southern, at.y, mid), upright * smoothstep(0.4, 0.8, s.rock));
#endif
#if !defined TERRAIN && DETAIL > 0
  float nearer = clamp(dFdy(s.corn) / max(fwidth(s.corn), 1e-5), 0.0, 1.0);
  if (s.corn > 0.02) {   // at the field's near edge one sees the stalks from the side, in their own shade
    float edge = smoothstep(0.3, 0.6, s.corn) * (1.0 - smoothstep(0.80, 0.98, s.corn));
    albedo = mix(albedo, cropColour.rgb * (0.55 + 2.4 * albedo.g) * ripe(g, dx, dy, wide), s.corn) * (1.0 - 0.5 * edge * nearer);
  }
#else
  albedo = mix(albedo, cropColour.rgb * (0.45 + 4.0 * albedo.g), s.corn);
#endif
  // above 0.8 water stands on it
  float deep = wetness + (mid - 0.5) * 0.15 - height * 0.12, wet = min(wetness, 0.7);
  float pool = smoothstep(0.72, 1.0, deep) * smoothstep(0.90, 0.97, n.y);
  pool *= 1.0 - 0.8 * uDay.w * smoothstep(18.0, 45.0, length(vAway));   // from afar single puddles would be white flakes
  albedo *= 1.0 - (0.5 + 0.1 * w.w) * max(wet, pool * (1.0 - 0.3 * w.w));   // what lies below a puddle in the street is no darker than the street
  albedo *= 1.0 - 0.8 * pool * (1.0 - pool) * uDay.w * (1.0 - w.w);   // its damp rim; a wet street is dark all over
  float rough = mix(0.95 - (0.4 + 0.85 * w.w) * wet * wet, 0.04 + 0.27 * w.w, pool);   // a film of water shines on a hard street
#if defined TERRAIN && DETAIL > 0
  vec3 ax = dFdx(vAway), ay = dFdy(vAway), r1 = cross(ay, n), r2 = cross(n, ax);
  float area = dot(ax, r1);
  vec3 lean = sign(area) * (dFdx(s.relief) * r1 + dFdy(s.relief) * r2) / max(abs(area), 1e-9);
  n = normalize(n - lean * min(1.0, 1.5 / (length(lean) + 1e-4)));
#endif
  n = normalize(mix(normalize(n - (u * bump.x + v * bump.y) * s.rough), vec3(0, 1, 0), pool * (1.0 - 0.6 * w.w)));
#if DETAIL > 0
  if (pool * uDay.w > 0.4 && length(vAway) < 30.0) n = normalize(n + 0.12 * pool * rings(vWorld.xz * 2.6).xxy * vec3(1, 0, 1));
#endif
  float shine = 0.025 + uDay.w * w.w * (0.09 * wet + 0.03 * pool);   // of water over dark ground, houses and sky are seen well
#ifdef LOAD
  const float above = 1.0;
#else
  float above = skyOpen(vWorld);
#endif
  Surface surface = Surface(albedo, rough, shine, s.open * (0.8 + 0.2 * height), above, green * 0.15, vMore.y);
  oColour = finished(lit(surface, vWorld, n), vWorld);
  // Else alpha says how much a machine's load covers, and water would make holes in it.
  if (solid == 1.0) oColour.a -= uMono.z * uDay.w * max(0.7 * pool, 0.85 * w.w * wet) * smoothstep(0.9, 0.97, normalize(vNormal).y);
}
