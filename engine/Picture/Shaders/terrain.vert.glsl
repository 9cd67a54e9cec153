// A flat grid with texture corners from 0 to 1, lifted by a height map: red and green are millimetres in base 255.
layout(location = 4) in vec4 aRowX;
layout(location = 5) in vec4 aRowY;
layout(location = 6) in vec4 aRowZ;
layout(location = 8) in vec4 aMore;
layout(location = 0) in vec3 aPosition;
layout(location = 9) in vec2 aUv;
uniform mat4 uView;
uniform sampler2D _HeightMap;
uniform sampler2D materialMap;        // gravel, sand, asphalt
uniform sampler2D TERRAIN_SPLATMAP;   // one for a square of 150 m: touched, compacted, excavated
uniform vec4 globalLightMapFloat;     // where that square begins
uniform vec4 texelSize;               // metres between two corners of the grid
uniform float heightOffset, isLoad;
out vec3 vWorld, vNormal, vLocal, vLocalNormal, vColour;
out vec4 vKind, vMore;

float heightAt(ivec2 t) {
  vec2 digits = texelFetch(_HeightMap, clamp(t, ivec2(0), textureSize(_HeightMap, 0) - 1), 0).rg * 255.0;
  return (digits.r * 255.0 + digits.g) / 1000.0;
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
  ivec2 last = textureSize(_HeightMap, 0) - 1, t = ivec2(aUv * vec2(last) + 0.5);
  float height = heightAt(t);
  vec4 p = vec4(aPosition.x, aPosition.y + height + heightOffset, aPosition.z, 1.0);
  vWorld = vec3(dot(aRowX, p), dot(aRowY, p), dot(aRowZ, p));
  gl_Position = uView * vec4(vWorld, 1.0);
  vLocal = p.xyz;

  float west = heightAt(t - ivec2(1, 0)), east = heightAt(t + ivec2(1, 0)), south = heightAt(t - ivec2(0, 1)), north = heightAt(t + ivec2(0, 1));
  vec2 apart = vec2(min(t + 1, last) - max(t - 1, ivec2(0))) * texelSize.xy;
  vLocalNormal = normalize(vec3((west - east) / apart.x, 1.0, (south - north) / apart.y));
  vNormal = vec3(dot(aRowX.xyz, vLocalNormal), dot(aRowY.xyz, vLocalNormal), dot(aRowZ.xyz, vLocalNormal));
  vColour = texelFetch(materialMap, t, 0).rgb;
  vKind = vec4(1.0, 0.0, 0.0, height - (west + east + south + north) / 4.0);
  if (isLoad < 0.5) vKind.xyz = textureLod(TERRAIN_SPLATMAP, (vWorld.xz - globalLightMapFloat.xy) / 150.0, 0.0).rgb;
  vMore = vec4(openSky(t, height), aMore.w, 1.0, 1.0);
}
