// For meshes with texture coordinates and without surfaces.
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec4 aColour;   // alpha is opacity
layout(location = 4) in vec4 aRowX;
layout(location = 5) in vec4 aRowY;
layout(location = 6) in vec4 aRowZ;
layout(location = 7) in vec4 aTint;
layout(location = 8) in vec4 aMore;
layout(location = 9) in vec2 aUv;
uniform mat4 uView;
uniform vec4 _MainTex_At;
centroid out vec3 vAway, vNormal;
centroid out vec4 vColour;
centroid out vec2 vUv;
out float vShadowed;
#ifdef CONVEYOR
uniform float VertexDeformationAmount, Start, End;

// Lumps that travel with the belt, lower towards the edges of the material.
vec3 heaped(vec3 p, vec3 up) {
  float moved = (aUv.y - VertexDeformationAmount * 0.1) * 40.0;
  float lumps = 0.6 + 0.25 * sin(moved * 1.7 + aUv.x * 9.0) + 0.15 * sin(moved * 3.1 - aUv.x * 17.0);
  float covered = smoothstep(Start - 0.01, Start + 0.05, aUv.y) * (1.0 - smoothstep(End - 0.05, End + 0.01, aUv.y));
  return p + up * 0.09 * lumps * covered * sin(3.14159 * clamp(aUv.x, 0.0, 1.0));
}
#endif

void main() {
#ifdef CONVEYOR
  vec4 p = vec4(heaped(aPosition, aNormal), 1.0);
#else
  vec4 p = vec4(aPosition, 1.0);
#endif
  vec3 world = vec3(dot(aRowX, p), dot(aRowY, p), dot(aRowZ, p));
  vNormal = vec3(dot(aRowX.xyz, aNormal), dot(aRowY.xyz, aNormal), dot(aRowZ.xyz, aNormal));
  vColour = aColour * aTint;
  vUv = aUv * _MainTex_At.xy + _MainTex_At.zw;
  vShadowed = aMore.w;
  vAway = world - uEye.xyz;
  gl_Position = uView * vec4(vAway, 1.0);
}
