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

#if !defined(RAIN) && !defined(GLARE) && !defined(SPARK)
#define CLOUD
// How much is left of dust and smoke between the eye and the player's machine, or the ground on which that works.
float thinned(vec3 away, float size) {
  const float AHEAD = 5.0, LEFT = 0.25, FALLING = 0.6, CLOUDY = 1.2;   // metres, share, metres: what is poured stays
  if (uPusher[0].w <= 0.0) return 1.0;
  vec3 look = normalize(away), rear = uPusher[2].xyz - uEye.xyz, way = uPusher[1].xyz - uPusher[2].xyz;
  vec3 hidden = nearestTo(look, rear, way + normalize(way) * AHEAD);
  float before = smoothstep(-1.0, 1.0, dot(hidden, look) - length(away));
  float beside = smoothstep(1.0, 2.0, (length(cross(hidden, look)) - 0.4 * size) / uPusher[1].w);
  return mix(1.0, LEFT, before * (1.0 - beside) * smoothstep(FALLING, CLOUDY, size));
}
#endif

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
#ifdef CLOUD
  vColour.a *= thinned(middle - uEye.xyz, size);
  // Dust is compared with the ground as if it were nearer by its own size: else that would cut it off in a hard line.
  float far = length(vAway);
  vec4 nearer = uView * vec4(vAway * (1.0 - min(size / far, 0.4)), 1.0);
  gl_Position.z = nearer.z / nearer.w * gl_Position.w;
#endif
}
