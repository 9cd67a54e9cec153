// Squares that face the eye: puffs of smoke and dust, sparks, glares.
layout(location = 0) in vec3 aPosition;
layout(location = 4) in vec4 aRowX;
layout(location = 5) in vec4 aRowY;
layout(location = 6) in vec4 aRowZ;
layout(location = 7) in vec4 aTint;
layout(location = 8) in vec4 aMore;   // x: turn in the picture
uniform mat4 uView;
uniform vec4 slant;                  // of rain: the way it falls
out vec3 vAway;
out vec4 vColour;
out vec2 vAt;

void main() {
  vec3 middle = vec3(aRowX.w, aRowY.w, aRowZ.w), to = normalize(uEye.xyz - middle);
  vec3 right = normalize(cross(vec3(0.0, 1.0, 0.0), to) + vec3(1e-5, 0.0, 0.0)), up = cross(to, right);
  float s = sin(aMore.x), c = cos(aMore.x), size = aRowX.x;
  vAt = aPosition.xy * 2.0;
  vec2 at = vec2(aPosition.x * c - aPosition.y * s, aPosition.x * s + aPosition.y * c) * size;
#ifdef RAIN
  vec3 world = middle + right * aPosition.x * size * 0.02 - slant.xyz * aPosition.y * size;
#else
  vec3 world = middle + right * at.x + up * at.y;
#endif
  vColour = aTint;
  vAway = world - uEye.xyz;
  gl_Position = uView * vec4(vAway, 1.0);
#if !defined(RAIN) && !defined(GLARE) && !defined(SPARK)
  // Dust is compared with the ground as if it were nearer by its own size: else that would cut it off in a hard line.
  float far = length(vAway);
  vec4 nearer = uView * vec4(vAway * (1.0 - min(size / far, 0.4)), 1.0);
  gl_Position.z = nearer.z / nearer.w * gl_Position.w;
#endif
}
