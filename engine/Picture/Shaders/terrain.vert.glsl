// A flat grid with texture coordinates from 0 to 1, lifted by a height map: red and green are millimetres in base 255. Litter is stones and clods
// that lie on such a ground: the texture coordinates say where each has its place.
layout(location = 4) in vec4 aRowX;
layout(location = 5) in vec4 aRowY;
layout(location = 6) in vec4 aRowZ;
layout(location = 8) in vec4 aMore;
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec3 aNormal;
layout(location = 9) in vec2 aUv;
uniform mat4 uView;
uniform sampler2D _HeightMap;
uniform sampler2D heightsWest, heightsEast, heightsSouth, heightsNorth;
uniform vec4 joined;                  // 1 where the cell in the west, east, south or north is there
uniform sampler2DArray uPaint;
uniform sampler2D materialMap;        // gravel, sand, asphalt
#ifdef FILL
uniform sampler2D _MainTex;           // the same for all of it
#endif
uniform sampler2D TERRAIN_SPLATMAP;   // one for a square of 150 m: touched, compacted, excavated
uniform vec4 globalLightMapFloat;     // where that square begins
uniform vec4 texelSize;               // metres between two vertices of the grid, and the number of the first vertex in the world
uniform float heightOffset;
out vec3 vAway, vNormal, vLocal, vLocalNormal, vColour;
out vec4 vKind, vMore;

ivec2 last;

// The same for both cells that share an edge.
float chance(ivec2 t) {
  uvec2 u = uvec2(t + 2 * ivec2(texelSize.zw) + 65536);
  uint h = u.x * 0x8DA6B343u ^ u.y * 0xD8163841u;
  h = (h ^ (h >> 13)) * 0x5BD1E995u;
  return float((h ^ (h >> 15)) & 1023u) / 1023.0;
}

// The outermost texels of two cells lie on the same line.
vec4 texelAt(ivec2 t) {
#if DETAIL > 0
  ivec2 c = clamp(t, ivec2(0), last);
  if (t.x < 0 && joined.x > 0.0) return texelFetch(heightsWest, ivec2(last.x + t.x, c.y), 0);
  if (t.x > last.x && joined.y > 0.0) return texelFetch(heightsEast, ivec2(t.x - last.x, c.y), 0);
  if (t.y < 0 && joined.z > 0.0) return texelFetch(heightsSouth, ivec2(c.x, last.y + t.y), 0);
  if (t.y > last.y && joined.w > 0.0) return texelFetch(heightsNorth, ivec2(c.x, t.y - last.y), 0);
#endif
  return texelFetch(_HeightMap, clamp(t, ivec2(0), last), 0);
}

float heightAt(ivec2 t) {
  vec2 digits = texelAt(t).rg * 255.0;
  return (digits.r * 255.0 + digits.g) / 1000.0;
}

#if DETAIL > 0
// A soft surface that follows the texels without their corners. Gives height and slopes.
vec3 surfaceAt(vec2 at) {
  ivec2 t = ivec2(floor(at));
  vec2 f = at - vec2(t), g = 1.0 - f;
  vec2 w[4] = vec2[](g * g * g / 6.0, f * f * (0.5 * f - 1.0) + 2.0 / 3.0, g * g * (0.5 * g - 1.0) + 2.0 / 3.0, f * f * f / 6.0);
  vec2 d[4] = vec2[](-0.5 * g * g, f * (1.5 * f - 2.0), g * (2.0 - 1.5 * g), 0.5 * f * f);
  vec3 sum = vec3(0);
  for (int j = 0; j < 4; j++) {
    if (w[j].y <= 0.0) continue;
    for (int i = 0; i < 4; i++) {
      if (w[i].x > 0.0) sum += heightAt(t + ivec2(i - 1, j - 1)) * vec3(w[i].x * w[j].y, d[i].x * w[j].y, w[i].x * d[j].y);
    }
  }
  return sum / vec3(1.0, texelSize.xy);
}

// Lumps between the vertices of the finest grid.
vec3 lumpsAt(vec2 at) {
  ivec2 t = ivec2(floor(at * 2.0 + 0.5));
  float here = chance(t), west = chance(t - ivec2(1, 0)), east = chance(t + ivec2(1, 0)), south = chance(t - ivec2(0, 1)), north = chance(t + ivec2(0, 1));
  return vec3(here - 0.5, (east - west) / texelSize.x, (north - south) / texelSize.y);
}

// No field is quite level: some centimetres of waves. Wheels press them flat.
vec3 wavesAt(vec2 place, float pressed) {
  const float E = 0.2;
  float high = 0.09 * (1.0 - pressed);
  vec3 w;
  for (int i = 0; i < 3; i++) {
    vec2 p = (place + vec2(i == 1 ? E : 0.0, i == 2 ? E : 0.0)) / 13.0;
    w[i] = textureLod(uPaint, vec3(p, 8), 3.0).b;
  }
  return high * vec3(w.x - 0.35, (w.yz - w.x) / E);
}
#else
vec3 wavesAt(vec2 place, float pressed) { return vec3(0); }

vec3 surfaceAt(vec2 at) {
  ivec2 t = ivec2(at + 0.5);
  vec2 apart = vec2(min(t + 1, last) - max(t - 1, ivec2(0))) * texelSize.xy;
  return vec3(heightAt(t), (heightAt(t + ivec2(1, 0)) - heightAt(t - ivec2(1, 0))) / apart.x, (heightAt(t + ivec2(0, 1)) - heightAt(t - ivec2(0, 1))) / apart.y);
}

vec3 lumpsAt(vec2 at) { return vec3(0); }
#endif

// How much sky a spot in a pit or beside a heap sees.
float openSky(ivec2 t, float here) {
  float hidden = 0.0;
  for (int i = 0; i < 16; i++) {
    float far = i < 8 ? 4.0 : 11.0, a = float(i) * 0.7853982 + (i < 8 ? 0.0 : 0.3926991);
    ivec2 way = ivec2(round(vec2(cos(a), sin(a)) * far));
    float rise = max(0.0, heightAt(t + way) - here) / (far * texelSize.x);
    hidden += rise / sqrt(1.0 + rise * rise);
  }
  return 1.0 - 0.75 * hidden / 16.0;
}

#ifdef LITTER
// On ground that has been broken up, and beside it, there is more of it, and it is larger.
float litterAt(ivec2 t, vec2 pixel) {
  float pick = chance(t * 3 + 7), crumbly = max(vKind.x, vKind.z);
  for (int i = 0; i < 4 && pick > 0.35 + 0.65 * crumbly; i++) {
    vec2 aside = (i < 2 ? vec2(1, 0) : vec2(0, 1)) * (i % 2 == 0 ? 0.008 : -0.008);
    crumbly = max(crumbly, textureLod(TERRAIN_SPLATMAP, pixel + aside, 0.0).b);
  }
  return pick > 0.35 + 0.65 * crumbly ? 0.0 : 0.8 + 0.6 * crumbly;
}
#endif

void main() {
  last = textureSize(_HeightMap, 0) - 1;
  vec2 at = aUv * vec2(last);
#ifdef LITTER
  vec4 middle = vec4((aUv - 0.5) * vec2(last) * texelSize.xy, 0.0, 1.0).xzyw;   // all vertices of a stone share its fate
#else
  vec4 middle = vec4(aPosition, 1.0);
#endif
  vec2 place = vec2(dot(aRowX, middle), dot(aRowZ, middle));
  ivec2 t = ivec2(at + 0.5);
  vec2 pixel = (place - globalLightMapFloat.xy) / 150.0;
  vKind = vec4(1.0, 0.0, 0.0, 0.0);
#ifndef LOAD
  vKind.xyz = textureLod(TERRAIN_SPLATMAP, pixel, 0.0).rgb;
#endif
#ifdef LITTER
  float size = litterAt(t, pixel) * (1.0 - vKind.y);
  if (size <= 0.0) {
    gl_Position = vec4(2.0, 2.0, 2.0, 1.0);   // out of the picture
    return;
  }
#endif
  vec3 surface = surfaceAt(at), relief = vec3(0);
  float inside = 1.0;
#ifndef LOAD
  relief = wavesAt(place, vKind.y);
  // at the border of the site the land around goes on, and knows nothing of all this
  vec4 border = mix(vec4(at, vec2(last) - at), vec4(99.0), joined.xzyw) / 8.0;
  inside = clamp(min(min(border.x, border.y), min(border.z, border.w)), 0.0, 1.0);
  if (inside == 0.0) surface = vec3(heightAt(t), 0.0, 0.0);
#endif
#ifdef FILL
  vColour = texelFetch(_MainTex, ivec2(0), 0).rgb;
#else
  vColour = textureLod(materialMap, (at + 0.5) / vec2(last + 1), 0.0).rgb;
#endif
  surface += inside * (relief + lumpsAt(at) * (0.012 + 0.04 * max(vKind.x, vKind.z)) * (1.0 - vKind.y));
  vLocalNormal = normalize(vec3(-surface.y, 1.0, -surface.z));
  vec4 p = vec4(aPosition, 1.0);
#ifdef LITTER
  size *= smoothstep(0.55, 0.8, vLocalNormal.y) * (1.0 - vColour.b) * (1.0 - vColour.g);
  p.xyz = middle.xyz + (p.xyz - middle.xyz) * size;
  vLocalNormal = aNormal;
#endif
  p.y += surface.x + heightOffset;
#ifdef WANTED
  p.y += 0.02;   // lies on the ground that it is about
#endif
  vec3 world = vec3(dot(aRowX, p), dot(aRowY, p), dot(aRowZ, p));
  vAway = world - uEye.xyz;
  gl_Position = uView * vec4(vAway, 1.0);
  vLocal = p.xyz;
  vNormal = vec3(dot(aRowX.xyz, vLocalNormal), dot(aRowY.xyz, vLocalNormal), dot(aRowZ.xyz, vLocalNormal));
#ifdef LITTER
  vKind.w = chance(t) - 0.5;
  vMore = vec4(1.0, aMore.w, 1.0, 1.0);
#else
  vKind.w = surface.x - (heightAt(t - ivec2(2, 0)) + heightAt(t + ivec2(2, 0)) + heightAt(t - ivec2(0, 2)) + heightAt(t + ivec2(0, 2))) / 4.0;
  vMore = vec4(openSky(t, surface.x), aMore.w, aMore.y, 1.0);
#endif
}
