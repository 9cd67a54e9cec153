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

void main() {
  vec4 p = vec4(aPosition, 1.0);
  vec3 world = vec3(dot(aRowX, p), dot(aRowY, p), dot(aRowZ, p));
  vNormal = vec3(dot(aRowX.xyz, aNormal), dot(aRowY.xyz, aNormal), dot(aRowZ.xyz, aNormal));
  vColour = aColour * aTint;
  vUv = aUv * _MainTex_At.xy + _MainTex_At.zw;
  vShadowed = aMore.w;
  vAway = world - uEye.xyz;
  gl_Position = uView * vec4(vAway, 1.0);
}
