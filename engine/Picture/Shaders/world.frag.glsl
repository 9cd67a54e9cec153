centroid in vec3 vAway, vNormal, vLocal, vLocalNormal, vColour;
centroid in vec4 vKind;
centroid in vec4 vMore;
flat in int vMaterial;
flat in mat3 vTurn;
layout(std140) uniform Surfaces {
  vec4 uSurface[18];   // rough, shine, holds dirt, shows wear
  vec4 uDetail[18];    // texture, size, depth, bump
  vec4 uMean[10];      // average colour of each painted texture
};
uniform vec4 _Color; //= 1 1 1 1
uniform vec4 dirtColour; //= 0.23 0.165 0.11 1
out vec4 oColour;
const int CHROME = 4, LAMP = 7;

// Side on which a flat texture is laid.
void sides(out vec3 u, out vec3 v) {
  vec3 side = abs(vLocalNormal);
  u = vec3(1, 0, 0);
  v = vec3(0, 1, 0);
  if (side.y > max(side.x, side.z)) v = vec3(0, 0, 1); else if (side.x > side.z) u = vec3(0, 0, 1);
}

void leaf(vec3 n, vec3 albedo) {
  bool isCard = vKind.y + vKind.z > 0.001;   // blades of grass are solid
  float covered = 1.0;
  if (isCard) {
    vec4 leaf = texture(uPaint, vec3(vKind.yz, LEAVES));
    covered = clamp((leaf.a - 0.4) / max(fwidth(leaf.a), 0.02) + 0.5, 0.0, 1.0);
    if (covered < (uAmbient[0].w > 0.0 ? 0.05 : 0.5)) discard;
    albedo *= leaf.rgb * 2.0;
    if (!gl_FrontFacing) n = normalize(n + normalize(uEye.xyz - vWorld) * 0.2);
  }
  oColour = finished(lit(Surface(albedo, 0.75, 0.025, vMore.x, 1.0, 0.55, vMore.y), vWorld, n), vWorld);
  if (uAmbient[0].w > 0.0) oColour.a = covered;   // the card turns it into covered samples
}

// Mirrors the sky and darkens what is behind.
void glass(vec3 n, vec3 albedo, float mud) {
  vec3 look = normalize(uEye.xyz - vWorld);
  if (dot(n, look) < 0.0) n = -n;
  vec3 r = reflect(-look, n), h = normalize(uSunDir.xyz + look);
  float f = 0.05 + 0.95 * pow(1.0 - max(dot(n, look), 0.0), 5.0);
  vec3 seen = mix(uGroundLight.rgb * 0.7, skyLight(vec3(r.x, max(r.y, 0.02), r.z), 1.5), smoothstep(-0.1, 0.1, r.y)) * f;
  seen += uSunLight.rgb * pow(max(dot(n, h), 0.0), 1500.0) * 4.0;
  float veil = clamp(0.30 + f + mud * 0.5, 0.0, 1.0);
  vec3 c = seen + albedo * ambient(n) * (0.12 + mud * 0.3);
  oColour = finished(c / veil, vWorld) * veil;
}

void main() {
  vec3 n = normalize(vNormal), albedo = vColour * pow(_Color.rgb, vec3(2.2));
#ifdef LEAF
  leaf(n, albedo);
#else
  vec4 s = uSurface[vMaterial], t = uDetail[vMaterial];
  float rough = s.x, shine = s.y;
#if DETAIL > 0
  vec3 u, v;
  sides(u, v);
  vec2 at = vec2(dot(vLocal, u), dot(vLocal, v));
  int layer = int(t.x);
  vec4 grime = texture(uPaint, vec3(at / 1.9 + 0.37, GRIME)), detail = layer == GRIME ? grime.rrrr : texture(uPaint, vec3(at / t.y, layer));
  albedo *= mix(vec3(1.0), detail.rgb / uMean[layer].rgb, t.z);
  if (t.w > 0.0) {
    vec2 b = texture(uBumps, vec3(at / t.y, layer)).rg * 2.0 - 1.0;
    n = normalize(n - vTurn * (u * b.x + v * b.y) * t.w);
  }
#else
  vec4 grime = vec4(0.5), detail = vec4(0.5);
#endif
  float chipped = clamp(s.w * smoothstep(0.66, 0.74, vKind.y * (0.12 + 0.5 * grime.a + 0.46 * grime.r)), 0.0, 1.0);   // bare metal on knocked edges
  albedo = mix(albedo, mix(vec3(0.16, 0.145, 0.13), albedo, 0.25), chipped * 0.85);
  rough = mix(rough, 0.5, chipped);

  float dirt = vKind.z * s.z * vKind.x, mud = smoothstep(0.45, 1.0, dirt * 1.05 + (grime.b - 0.5) * 0.55 + (grime.a - 0.5) * 0.30);
  float dust = clamp(dirt * 0.55 + 0.10 * s.z * vKind.x * grime.r, 0.0, 0.6);
  albedo = mix(albedo, dirtColour.rgb * (0.75 + 0.5 * grime.g), max(mud * 0.9, dust * 0.8));
  rough = mix(rough, 0.95, max(mud, dust));
  shine = mix(shine, 0.02, max(mud, dust * 0.9));
#ifdef PANE
  glass(n, albedo, mud);
#else
  float glow = vKind.w;
  vec3 shining = vColour;
  if (vMaterial == CHROME && glow > 0.0) {   // a window: the number of its group divides the city's while there is light behind it
    float part = uAmbient[1].w / max(floor(glow * 255.0 + 0.5), 1.0);
    glow = glow > 0.006 && part > 0.5 && abs(part - floor(part + 0.5)) < 0.001 ? 0.3 : 0.0;
    shining = vec3(1.0, 0.50, 0.18) * (0.6 + 0.4 * detail.r);
  }
  if (vMaterial == LAMP && vKind.y > 0.001) {   // its number divides the product of those that are on
    float part = vMore.w / floor(vKind.y * 255.0 + 0.5);
    if (abs(part - floor(part + 0.5)) < 0.001) glow = 1.0;
  }
  vec3 c = lit(Surface(albedo, rough, shine, vMore.x, 1.0, 0.0, vMore.y), vWorld, n);
  oColour = finished(c + shining * glow * glow * uCount.y, vWorld);
#endif
#endif
}
