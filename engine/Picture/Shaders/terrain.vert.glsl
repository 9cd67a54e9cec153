// A flat grid with texture corners from 0 to 1, lifted by a height map: red and green are millimetres in base 255, blue and alpha the slope.
layout(location = 4) in vec4 aRowX;
layout(location = 5) in vec4 aRowY;
layout(location = 6) in vec4 aRowZ;
layout(location = 8) in vec4 aMore;
layout(location = 0) in vec3 aPosition;
layout(location = 9) in vec2 aUv;
uniform mat4 uView;
uniform sampler2D _HeightMap;
uniform float heightOffset;
centroid out vec3 vWorld, vNormal, vLocal, vLocalNormal, vColour;
centroid out vec4 vKind;
centroid out vec4 vMore;

void main() {
  ivec2 size = textureSize(_HeightMap, 0);
  vec4 t = texelFetch(_HeightMap, clamp(ivec2(aUv * vec2(size - 1) + 0.5), ivec2(0), size - 1), 0) * 255.0;
  float height = (t.r * 255.0 + t.g) / 1000.0 + heightOffset;
  vec4 p = vec4(aPosition.x, aPosition.y + height, aPosition.z, 1.0);
  vWorld = vec3(dot(aRowX, p), dot(aRowY, p), dot(aRowZ, p));
  vec2 slope = (127.0 - t.ba) / 255.0 * 3.14159265;
  vLocalNormal = normalize(vec3(-tan(slope.x), 1.0, -tan(slope.y)));
  vNormal = vec3(dot(aRowX.xyz, vLocalNormal), dot(aRowY.xyz, vLocalNormal), dot(aRowZ.xyz, vLocalNormal));
  vLocal = p.xyz;
  vColour = vec3(0.0);
  vKind = vec4(0.0);
  vMore = vec4(0.0, aMore.w, 1.0, 1.0);
  gl_Position = uView * vec4(vWorld, 1.0);
}
