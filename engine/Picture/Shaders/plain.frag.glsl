// Colour and texture: as they are, in the light of the world, as a window, or pointed out.
centroid in vec3 vAway, vNormal;
centroid in vec4 vColour;
centroid in vec2 vUv;
in float vShadowed;
uniform sampler2D _MainTex;
uniform vec4 _Color; //= 1 1 1 1
uniform float cutoff; //= 0.004
out vec4 oColour;

// A finished colour behind the haze that lies between it and the eye.
vec3 hazed(vec3 c) {
  vec3 seen = film(fogged(vec3(0.0), vWorld));
  float far = distance(vWorld, uEye.xyz);
  return mix(c, seen, 1.0 - exp(-uFog.x * far));
}

#ifdef WINDOW
uniform samplerCube _CubeMap;
uniform float hasCubeMap;
#endif
#ifdef SHADE
uniform float isSlender;   // 1 for what is too thin to darken the ground by itself in fine pictures
#endif
#ifdef HIGHLIGHT
uniform float DISABLE_PINGPONG_EFFECT;
#endif
#ifdef UNFINISHED
uniform vec4 DoneColor;

// Stripes where the mesh hasn't the colour yet that it is to get.
vec4 unfinished(vec3 mesh, vec3 at) {
  float stripe = smoothstep(0.20, 0.24, abs(fract((at.x + at.z) / 1.2) - 0.5));
  return vec4(1.0, 0.72, 0.1, smoothstep(0.35, 0.65, distance(mesh, DoneColor.rgb)) * (0.22 + 0.2 * stripe));
}
#endif
#ifdef CONVEYOR
uniform float VertexDeformationAmount, Start, End;

float grain(vec2 p) {
  vec3 q = fract(floor(p).xyx * vec3(0.1031, 0.1030, 0.0973));
  q += dot(q, q.yzx + 33.33);
  return fract((q.x + q.y) * q.z);
}
#endif

void main() {
#if defined(SHADE) && DETAIL > 1
  if (isSlender < 0.5) discard;
#endif
#ifdef HIGHLIGHT
  vec4 c = _Color; // whatever the thing itself looks like
#elif defined(UNFINISHED)
  vec4 c = unfinished(vColour.rgb, vWorld);
#elif defined(PAINT)
  vec4 c = vec4(_Color.rgb, _Color.a * vColour.a); // the mesh only tells where there is paint left
#else
  vec4 c = texture(_MainTex, vUv) * vColour * _Color;
#endif
#ifdef CONVEYOR
  if (vUv.y < Start || vUv.y > End) discard;
  vec2 stone = vec2(vUv.x * 14.0, (vUv.y - VertexDeformationAmount * 0.1) * 90.0);
  c.rgb *= 0.65 + 0.5 * grain(stone) + 0.2 * grain(stone * 2.3);
#endif
  if (c.a < cutoff) discard;
  vec3 n = normalize(vNormal), look = normalize(uEye.xyz - vWorld);
  if (dot(n, look) < 0.0) n = -n;
#if defined(LIT)
  vec3 light = lit(Surface(pow(c.rgb, vec3(2.2)), 0.85, 0.02, 1.0, 1.0, 0.0, vShadowed), vWorld, n);
  oColour = vec4(finished(light, vWorld).rgb * c.a, c.a);
#elif defined(WINDOW)
  vec3 r = reflect(-look, n);
  float f = 0.04 + 0.96 * pow(1.0 - max(dot(n, look), 0.0), 5.0);
  vec3 seen = hasCubeMap > 0.0 ? pow(texture(_CubeMap, r).rgb, vec3(2.2)) * (0.04 + 0.96 * uDay.x) / uFog.w : mirrored(vWorld, r, 0.2);
  float veil = clamp(0.06 * c.a + f, 0.0, 1.0);
  oColour = vec4(film(seen * f / veil) * veil, veil);
#elif defined(HIGHLIGHT)
  float beat = DISABLE_PINGPONG_EFFECT > 0.0 ? 1.0 : 0.72 + 0.28 * sin(uEye.w * 4.0), rim = pow(1.0 - max(dot(n, look), 0.0), 1.5);
  float a = c.a * beat * (0.55 + 0.45 * rim);
  oColour = vec4(mix(c.rgb, vec3(1.0), 0.25 * rim) * a, a);
#else
  oColour = vec4(faded(hazed(c.rgb), vWorld) * c.a, c.a);
#endif
}
