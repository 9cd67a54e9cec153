// Ground: the corner's colour holds the weights of grass, soil, gravel and asphalt; its surface wetness, ripe corn and rock.
centroid in vec3 vWorld, vNormal, vLocal, vLocalNormal, vColour;
centroid in vec4 vKind;
centroid in vec4 vMore;
uniform vec4 cropColour; //= 0.48 0.32 0.085 1
#ifdef TERRAIN
uniform sampler2D TERRAIN_SPLATMAP;   // one for a square of 150 m: touched, compacted, excavated
uniform vec4 groundBase; //= 1 0 0 0
uniform vec4 groundTouched; //= 0.05 0.95 0.1 0
uniform vec4 groundCompacted; //= 0 0.6 0.45 0
uniform vec4 groundExcavated; //= 0 1 0 0
#endif
out vec4 oColour;
vec4 paint;
vec2 bump;
float total;

void lay(int layer, float weight, vec2 at, vec2 dx, vec2 dy, float pick) {
  if (weight < 0.01) return;
  // never the same tile twice
  vec2 shift = sin(vec2(3.0, 7.0) * floor(pick));
  vec4 c = textureGrad(uPaint, vec3(at + shift, layer), dx, dy);
  vec2 b = textureGrad(uBumps, vec3(at + shift, layer), dx, dy).rg;
#if DETAIL > 1
  vec2 next = sin(vec2(3.0, 7.0) * (floor(pick) + 1.0));
  float f = smoothstep(0.25, 0.75, fract(pick));
  if (f > 0.01) {
    c = mix(c, textureGrad(uPaint, vec3(at + next, layer), dx, dy), f);
    b = mix(b, textureGrad(uBumps, vec3(at + next, layer), dx, dy).rg, f);
  }
#endif
  float w = weight * weight * (0.15 + c.a) + max(0.0, weight - 0.6);
  w *= w;   // stones stand out of the soil that covers them
  paint += c * w;
  bump += (b * 2.0 - 1.0) * w;
  total += w;
}

void main() {
  vec3 n = normalize(vNormal);
  vec2 g = vWorld.xz;
  vec4 w = vec4(vColour, vMore.x);
  float wetness = vKind.y, corn = vKind.z, rock = vKind.w;
#ifdef TERRAIN
  vec3 done = texture(TERRAIN_SPLATMAP, g / 150.0).rgb;
  w = mix(groundBase, groundTouched, done.r);
  w = mix(w, groundExcavated, done.b);
  w = mix(w, groundCompacted, done.g);
  wetness = 0.0;
  corn = 0.0;
  rock = 0.0;
#endif
  wetness = max(wetness, uDay.w * (0.55 + 0.4 * w.w) * smoothstep(0.6, 0.95, n.y));
#if DETAIL > 0
  float wide = texture(uPaint, vec3(g / 61.0, GRIME)).r, mid = texture(uPaint, vec3(g / 17.0, GRIME)).g,
      pick = texture(uPaint, vec3(g / 43.0, GRIME)).b * 6.0;
#else
  float wide = 0.5, mid = texture(uPaint, vec3(g / 17.0, GRIME)).g, pick = 0.0;
#endif
  vec2 edge = vec2(mid - 0.5, wide - 0.5) * 0.5;
  w.xy = clamp(w.xy + edge * w.xy * (1.0 - w.xy) * 4.0, 0.0, 1.0);
  paint = vec4(0);
  bump = vec2(0);
  total = 1e-4;
  vec2 dx = dFdx(g), dy = dFdy(g);
  vec3 u = vec3(1, 0, 0), v = vec3(0, 0, 1), px = dFdx(vWorld), py = dFdy(vWorld), side = abs(n);
  if (side.y < 0.72) {   // steep ground is painted from the side
    v = vec3(0, 1, 0);
    if (side.x > side.z) u = vec3(0, 0, 1);
  }
  vec2 f = vec2(dot(vWorld, u), dot(vWorld, v)), fx = vec2(dot(px, u), dot(px, v)), fy = vec2(dot(py, u), dot(py, v));
  lay(GRASS, w.x, g / 2.3, dx / 2.3, dy / 2.3, pick);
  lay(SOIL, w.y, f / 2.7, fx / 2.7, fy / 2.7, pick);
  lay(GRAVEL, w.z, f / 1.9, fx / 1.9, fy / 1.9, pick);
  lay(ASPHALT, w.w, g / 1.7, dx / 1.7, dy / 1.7, pick);
  lay(ROCK, rock, f / 7.0, fx / 7.0, fy / 7.0, 0.0);
#if DETAIL > 0
  lay(ROCK, rock * 0.8, f / 2.2, fx / 2.2, fy / 2.2, 0.0);
#endif
  vec3 albedo = pow(paint.rgb / total, vec3(2.2));
  bump /= total;
  float green = w.x, height = paint.a / total;
  albedo *= mix(vec3(1.0), mix(vec3(0.78, 0.88, 0.72), vec3(1.28, 1.14, 0.92), wide) * (0.8 + 0.4 * mid), green * 0.9);
  albedo *= mix(1.0, 0.75 + 0.5 * wide, 1.0 - green) * (0.9 + 0.2 * mid);
  albedo = mix(albedo, cropColour.rgb * (0.45 + 4.0 * albedo.g), corn);
  // above 0.8 water stands on it
  float wet = min(wetness, 0.7), pool = smoothstep(0.78, 0.86, wetness + (mid - 0.5) * 0.15 - height * 0.12) * smoothstep(0.90, 0.97, n.y);
  albedo *= 1.0 - 0.5 * max(wet, pool);
  float rough = mix(0.95 - 0.4 * wet * wet, 0.04, pool);
  n = normalize(mix(normalize(n - (u * bump.x + v * bump.y) * 0.9), vec3(0, 1, 0), pool));
  Surface s = Surface(albedo, rough, 0.025, 0.8 + 0.2 * height, skyOpen(vWorld, vec3(0, 1, 0)), green * 0.15, vMore.y);
  oColour = finished(lit(s, vWorld, n), vWorld);
}
