// Open water: mirrors sky and quays in small waves that run with the wind.
centroid in vec3 vAway, vNormal;
centroid in vec4 vColour;
centroid in vec2 vUv;
in float vShadowed;
uniform vec4 _Color; //= 0.16 0.24 0.22 1
uniform vec4 scrollTime; //= 0.25 0.75 0 0
out vec4 oColour;

// Two pictures of the waves take turns: each runs a short way with the wind, and cannot be seen when it leaps back.
vec2 waves(vec2 at, int layer, vec2 run) {
  vec2 part = 1.0 - abs(2.0 * scrollTime.xy - 1.0);
  vec2 a = texture(uBumps, vec3(at + run * scrollTime.x, layer)).rg - 0.5;
  vec2 b = texture(uBumps, vec3(at + run * scrollTime.y + 0.37, layer)).rg - 0.5;
  return (a * part.x + b * part.y) / length(part);
}

void main() {
  vec2 g = vWorld.xz, run = uWind.xy * 0.25, slope = waves(g / 7.0, ROCK, run) + waves(g / 3.1, SOIL, run * -1.7);
  float far = distance(vWorld, uEye.xyz), calm = 1.0 / (1.0 + far / 90.0);
  vec3 n = normalize(vec3(slope.x * 0.20 * calm, 1.0, slope.y * 0.20 * calm)), look = normalize(uEye.xyz - vWorld);
  vec3 r = reflect(-look, n), h = normalize(uSunDir.xyz + look);
  float f = 0.03 + 0.97 * pow(1.0 - max(dot(n, look), 0.0), 5.0);
  vec3 deep = pow(_Color.rgb, vec3(2.2)) * ambient(vec3(0, 1, 0)) / 3.14159;
  vec3 c = mix(deep, mirrored(vWorld, vec3(r.x, max(r.y, 0.02), r.z), 0.14), f);
  c += uSunLight.rgb * pow(max(dot(n, h), 0.0), 700.0) * 2.0 * sunShadow(vWorld, n);
  oColour = finished(c, vWorld);
}
