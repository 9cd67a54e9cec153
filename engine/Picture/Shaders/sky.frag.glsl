// The sky behind everything: the painted panorama, the sun's disc, at night moon and stars.
in vec2 vScreen;
out vec4 oColour;
uniform sampler2D uOldSky;
uniform float uFade;   // what is left of it
uniform mat4 uStars;   // how the stars have turned

float star(vec3 d) {
  vec3 cell = floor(d * 140.0), in_ = fract(d * 140.0) - 0.5;
  float pick = fract(sin(dot(cell, vec3(12.9898, 78.233, 37.719))) * 43758.5453);
  return step(0.9965, pick) * (1.0 - smoothstep(0.05, 0.32, length(in_))) * (0.3 + 0.7 * fract(pick * 7919.0));
}

void main() {
  vec4 far = uBack * vec4(vScreen, 1.0, 1.0);
  vec3 d = normalize(far.xyz / far.w - uEye.xyz);
  vec3 level = normalize(vec3(d.x, max(d.y, 0.002), d.z)), c = skyLight(level, 0.0);
  if (uFade > 0.0) c = mix(c, textureLod(uOldSky, skyAt(level), 0.0).rgb, uFade);
  float s = dot(d, uDisc.xyz), m = dot(d, uMoon.xyz), up = step(0.0, d.y);
  c += uDisc.w * uSunLight.rgb * (smoothstep(0.99996, 0.99998, s) * 30.0 + 0.25 * pow(max(s, 0.0), 900.0)) * up;
  if (uMoon.w > 0.0) {
    float clear = smoothstep(0.0, 0.12, d.y) * uMoon.w;
    float moon = smoothstep(0.99992, 0.99996, m) * 1.2 + 0.03 * pow(max(m, 0.0), 300.0);
    c += vec3(0.9, 0.95, 1.0) * (star(mat3(uStars) * d) * 0.35 + moon) * clear;
  }
  if (uFog.x > 0.001) c = mix(c, airLight(d), 1.0 - exp(-thickness(uFog.x - 0.001, uFog.y, uFog.z, max(d.y, 0.0) * 20000.0, 20000.0)));
  if (uGroundLight.w > 0.0) c += lampHaze(uEye.xyz + d * 300.0);
  oColour = vec4(faded(film(c), uEye.xyz + d * 2000.0), 1.0);
}
