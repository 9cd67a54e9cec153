// Puts the finished picture together: smoother edges, ambient occlusion, bloom.
in vec2 vScreen;
out vec4 oColour;
uniform sampler2D uPicture, uOcclusion, uGlow, uShafts;
uniform vec2 uTexel;
uniform sampler3D uGrading;
uniform vec4 uAmount;     // occlusion, glow, beams, grading
uniform vec3 uSunColour;

vec3 at(vec2 uv) { return textureLod(uPicture, uv, 0.0).rgb; }

float grey(vec3 c) { return dot(c, vec3(0.299, 0.587, 0.114)); }

#ifdef EDGES
// Of the eight pixels round one. What is darker than all of them is lifted to it: blades of grass and gaps between leaves that are smaller
// than a pixel would be dark specks, and flicker as the eye moves. Thin lines stay, and so do stars, lamps and flowers.
vec3 darkestAround(vec2 uv) {
  vec3 least = vec3(1.0);
  for (int y = -1; y <= 1; y++) for (int x = -1; x <= 1; x++) if (x != 0 || y != 0) least = min(least, at(uv + vec2(x, y) * uTexel));
  return least;
}

// Blends along an edge, as far as it can be followed from here.
vec3 smoothed(vec2 uv) {
  vec3 middle = at(uv);
  float m = grey(middle), a = grey(at(uv + vec2(-0.5, -0.5) * uTexel)), b = grey(at(uv + vec2(0.5, -0.5) * uTexel)),
      c = grey(at(uv + vec2(-0.5, 0.5) * uTexel)), d = grey(at(uv + vec2(0.5, 0.5) * uTexel));
  float low = min(m, min(min(a, b), min(c, d))), high = max(m, max(max(a, b), max(c, d)));
  if (high - low < max(0.035, high * 0.09)) return middle;
  vec2 way = vec2(a + b - c - d, b + d - a - c);   // across the steepest rise
  float least = min(abs(way.x), abs(way.y)) + max((a + b + c + d) * 0.03, 0.008);
  way = clamp(way / least, -8.0, 8.0) * uTexel;
  vec3 near = 0.5 * (at(uv - way / 6.0) + at(uv + way / 6.0)), wide = near * 0.5 + 0.25 * (at(uv - way * 0.5) + at(uv + way * 0.5));
  float g = grey(wide);
  vec3 blended = g < low || g > high ? near : wide;
  return m == low ? max(blended, darkestAround(uv)) : blended;   // a speck has no edge to follow
}
#endif

void main() {
  vec2 uv = vScreen * 0.5 + 0.5;
#ifdef EDGES
  vec3 c = smoothed(uv);
#else
  vec3 c = at(uv);
#endif
  if (uAmount.x > 0.0) {
    float open = textureLod(uOcclusion, uv, 0.0).r;
    c *= mix(vec3(1.0), vec3(open * 0.92, open * 0.95, open) + vec3(0.08, 0.05, 0.0), uAmount.x * (1.0 - 0.45 * grey(c)));
  }
  if (uAmount.z > 0.0) c = 1.0 - (1.0 - c) * (1.0 - clamp(uSunColour * textureLod(uShafts, uv, 0.0).r * uAmount.z, 0.0, 1.0));
  if (uAmount.y > 0.0) c = 1.0 - (1.0 - c) * (1.0 - clamp(textureLod(uGlow, uv, 0.0).rgb * uAmount.y, 0.0, 1.0));
  if (uAmount.w > 0.0) c = textureLod(uGrading, clamp(c, 0.0, 1.0) * (31.0 / 32.0) + 0.5 / 32.0, 0.0).rgb;
  oColour = vec4(c, 1.0);
}
