// A flat grid with texture corners from 0 to 1, lifted by a height map: red and green are millimetres in base 255. Litter is stones and clods
// that lie on such a ground: the texture corner says where each has its place.
layout(location = 4) in vec4 aRowX;
layout(location = 5) in vec4 aRowY;
layout(location = 6) in vec4 aRowZ;
layout(location = 8) in vec4 aMore;
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec3 aNormal;
layout(location = 9) in vec2 aUv;
uniform mat4 uView;
uniform sampler2D _HeightMap;
uniform sampler2D materialMap;        // gravel, sand, asphalt
#ifdef FILL
uniform sampler2D _MainTex;           // the same for all of it
#endif
uniform sampler2D TERRAIN_SPLATMAP;   // one for a square of 150 m: touched, compacted, excavated
uniform vec4 globalLightMapFloat;     // where that square begins
uniform vec4 texelSize;               // metres between two corners of the grid, and the number of the first corner in the world
uniform float heightOffset, isLoad;
out vec3 vAway, vNormal, vLocal, vLocalNormal, vColour;
out vec4 vKind, vMore;

ivec2 last;
float lumps;

// The same for both cells that share an edge.
float chance(ivec2 t) {
  uvec2 u = uvec2(t + ivec2(texelSize.zw) + 65536);
  uint h = u.x * 0x8DA6B343u ^ u.y * 0xD8163841u;
  h = (h ^ (h >> 13)) * 0x5BD1E995u;
  return float((h ^ (h >> 15)) & 1023u) / 1023.0;
}

float heightAt(ivec2 t) {
  t = clamp(t, ivec2(0), last);
  vec2 digits = texelFetch(_HeightMap, t, 0).rg * 255.0;
  return (digits.r * 255.0 + digits.g) / 1000.0 + (chance(t) - 0.5) * lumps;
}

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

void main() {
  last = textureSize(_HeightMap, 0) - 1;
  ivec2 t = ivec2(aUv * vec2(last) + 0.5);
  vKind = vec4(1.0, 0.0, 0.0, 0.0);
  if (isLoad < 0.5) {
    vec2 place = vec2(dot(aRowX, vec4(aPosition, 1.0)), dot(aRowZ, vec4(aPosition, 1.0)));
    vKind.xyz = textureLod(TERRAIN_SPLATMAP, (place - globalLightMapFloat.xy) / 150.0, 0.0).rgb;
  }
  lumps = (0.015 + 0.05 * max(vKind.x, vKind.z)) * (1.0 - vKind.y);
#ifdef FILL
  vColour = texelFetch(_MainTex, ivec2(0), 0).rgb;
#else
  vColour = texelFetch(materialMap, t, 0).rgb;
#endif
  float height = heightAt(t), west = heightAt(t - ivec2(1, 0)), east = heightAt(t + ivec2(1, 0)), south = heightAt(t - ivec2(0, 1)),
      north = heightAt(t + ivec2(0, 1));
  vec2 apart = vec2(min(t + 1, last) - max(t - 1, ivec2(0))) * texelSize.xy;
  vLocalNormal = normalize(vec3((west - east) / apart.x, 1.0, (south - north) / apart.y));
  vec4 p = vec4(aPosition, 1.0);
#ifdef LITTER
  vec2 at = aUv * vec2(last), within = fract(at), middle = (aUv - 0.5) * vec2(last) * texelSize.xy;
  t = ivec2(at);
  height = mix(mix(heightAt(t), heightAt(t + ivec2(1, 0)), within.x), mix(heightAt(t + ivec2(0, 1)), heightAt(t + 1), within.x), within.y);
  float size = (0.8 + 0.5 * vKind.x) * (1.0 - vKind.y) * smoothstep(0.55, 0.8, vLocalNormal.y) * (1.0 - vColour.b);
  p.xyz = vec3(middle.x, 0.0, middle.y) + (p.xyz - vec3(middle.x, 0.0, middle.y)) * size;
  vLocalNormal = aNormal;
#endif
  p.y += height + heightOffset;
  vec3 world = vec3(dot(aRowX, p), dot(aRowY, p), dot(aRowZ, p));
  gl_Position = uView * vec4(world, 1.0);
  vAway = world - uEye.xyz;
  vLocal = p.xyz;
  vNormal = vec3(dot(aRowX.xyz, vLocalNormal), dot(aRowY.xyz, vLocalNormal), dot(aRowZ.xyz, vLocalNormal));
  vKind.w = height - (west + east + south + north) / 4.0;
#ifdef LITTER
  vKind.w = chance(t) - 0.5;
  vMore = vec4(1.0, aMore.w, 1.0, 1.0);
#else
  vMore = vec4(openSky(t, height), aMore.w, 1.0, 1.0);
#endif
}
