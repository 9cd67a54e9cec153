in vec3 vAway;
in vec4 vColour;
in vec2 vAt;
uniform sampler2D _MainTex;
uniform vec4 _Color; //= 1 1 1 1
uniform float _cutoffDistance;   // metres from the eye within which sprites have faded away
out vec4 oColour;

void main() {
  vec4 c = texture(_MainTex, vAt * 0.5 + 0.5) * vColour * _Color;
  float r = length(vAt), far = distance(vWorld, uEye.xyz);
#ifdef GLARE
  float glow = exp(-r * r * 60.0) + 0.25 * exp(-r * 6.0);
  glow *= mix(0.25, 1.0, max(smoothstep(0.3, 0.7, uFog.w), 0.5 * uDay.z));   // by day it is lost in the light around it
  oColour = vec4(c.rgb * c.a * glow * (1.0 - smoothstep(0.6, 1.0, r)), 0.0);
#elif defined(SPARK)
  vec3 hot = pow(c.rgb, vec3(2.2)) * exp(-r * r * 7.0) + exp(-r * r * 90.0);   // a white core in a coloured light
  oColour = vec4(hot * c.a * (1.0 - smoothstep(0.6, 1.0, r)), 0.0);
#else
#ifdef RAIN
  float a = c.a * (1.0 - abs(vAt.x)) * (1.0 - vAt.y * vAt.y) * smoothstep(_cutoffDistance, _cutoffDistance + 2.0, far);
#if DETAIL > 1
  vec3 q = (uShadowView[ABOVE] * vec4(vWorld, 1.0)).xyz;   // none falls below a roof
  if (max(abs(q.x), abs(q.y)) < 0.95) a *= tap(ABOVE, q * 0.5 + 0.5);
#endif
#else
  float lumps = texture(uPaint, vec3(vAt * 0.21 + vColour.a * 3.0 + 0.5, GRIME)).r;
  float a = c.a * (1.0 - smoothstep(0.15, 1.0, r + (lumps - 0.5) * 0.7)) * smoothstep(0.3 + _cutoffDistance, 1.5 + _cutoffDistance * 1.5, far);
#endif
  if (a < 0.004) discard;
#ifdef RAIN
  vec3 light = skyLight(normalize(vec3(vAway.x, far * 0.35, vAway.z)), 4.0) * 1.1;   // each drop shows the sky behind it
#else
  vec3 light = pow(c.rgb, vec3(2.2)) / 3.14159 * (ambient(vec3(0.0, 1.0, 0.0)) + uSunLight.rgb * 0.45);
#endif
  for (int i = 0; i < int(uCount.x); i++) {
    vec3 to = uLampAt[i].xyz - vWorld;
    float d = length(to), cone = smoothstep(uLampDir[i].w, mix(uLampDir[i].w, 1.0, 0.45), dot(-to / d, uLampDir[i].xyz));
    light += pow(c.rgb, vec3(2.2)) / 6.0 * uLampLight[i].rgb * cone * max(0.0, 1.0 - d / uLampAt[i].w) / (d * d + 1.0);
  }
  oColour = vec4(finished(light, vWorld).rgb * a, a);
#endif
}
