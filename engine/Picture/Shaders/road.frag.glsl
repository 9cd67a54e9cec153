// A road under repair. The vertex colour tells what lies there: red the milled bed, green rolled asphalt, blue hot loose asphalt. Without
// any it is the old road.
centroid in vec3 vAway, vNormal, vLocal, vLocalNormal, vColour;
centroid in vec4 vKind, vMore;
out vec4 oColour;

void main() {
  vec3 n = normalize(vNormal);
  vec2 at = vWorld.xz;
  vec4 asphalt = texture(uPaint, vec3(at / 1.7, ASPHALT)), stones = texture(uPaint, vec3(at / 0.8, GRAVEL)), grime = texture(uPaint, vec3(at / 11.0, GRIME));
  vec3 w = smoothstep(0.3, 0.7, vColour + (grime.g - 0.5) * 0.5 * vColour * (1.0 - vColour) * 4.0);
  float old = 1.0 - clamp(w.r + w.g + w.b, 0.0, 1.0), tone = dot(asphalt.rgb, vec3(0.6)) + 0.55, crumb = dot(stones.rgb, vec3(0.6)) + 0.25;

  // The drum leaves fine grooves along its way.
  float groove = sin(vLocal.x * 78.0 + 2.0 * grime.r), seen = 1.0 - smoothstep(0.01, 0.05, fwidth(vLocal.x));
  vec3 bed = vec3(0.215, 0.195, 0.170) * (0.75 + 0.5 * grime.r) * (1.0 + 0.30 * groove * seen) * mix(0.8, 1.2, stones.a);
  vec3 rolled = vec3(0.050, 0.051, 0.054) * tone, hot = vec3(0.0115, 0.0105, 0.0100) * crumb * (0.6 + 0.9 * stones.a);

  // Years of wheels and frost: pale lanes, cracks that were filled with tar, and what is left of the middle line.
  float lane = 1.0 - smoothstep(0.0, 0.55, abs(abs(vLocal.x) - 1.5));
  float vein = abs(texture(uPaint, vec3(at.yx / 6.0, GRIME)).r - 0.5);
  vec3 worn = vec3(0.115, 0.112, 0.106) * tone * (0.85 + 0.3 * grime.b) * (1.0 + 0.15 * lane);
  worn *= 1.0 - 0.75 * (1.0 - smoothstep(0.006, 0.018, vein)) * smoothstep(0.35, 0.6, grime.b);
  float line = step(abs(vLocal.x), 0.06) * step(fract(vLocal.z / 6.0), 0.5) * smoothstep(0.35, 0.6, grime.a + 0.25 * asphalt.a);
  worn = mix(worn, vec3(0.42, 0.41, 0.38), line * 0.7);

  vec3 albedo = worn * old + bed * w.r + rolled * w.g + hot * w.b;
  float rough = 0.92 * old + 0.97 * w.r + 0.62 * w.g + 0.55 * w.b, wet = uDay.w * (1.0 - 0.8 * w.b);
  vec2 b = texture(uBumps, vec3(at / 0.8, GRAVEL)).rg * 2.0 - 1.0, fine = texture(uBumps, vec3(at / 1.7, ASPHALT)).rg * 2.0 - 1.0;
  n = normalize(n - vec3(b.x, 0.0, b.y) * (0.9 * w.b + 0.5 * w.r) - vec3(fine.x, 0.0, fine.y) * (0.35 * old + 0.18 * w.g));
  albedo *= 1.0 - 0.45 * wet;
  rough = mix(rough, 0.25, wet * 0.6);
  Surface s = Surface(albedo, rough, 0.03 + 0.02 * w.b, vMore.x, skyOpen(vWorld), 0.0, vMore.y);
  oColour = finished(lit(s, vWorld, n), vWorld);
}
