// Paints the upper sky into a panorama, clouds included: a strip in each frame, never the whole at once.
in vec2 vScreen;
out vec4 oColour;
uniform vec3 uSun;          // towards the sun
uniform vec3 uSunAbove;     // sunlight that reaches the clouds
uniform vec3 uDome;         // light that reaches them from the rest of the sky
uniform vec3 uTop, uHorizon, uFront, uBehind;   // tints of the sky and of the clouds' two sides
uniform vec3 uNight;        // light of a moonlit night
uniform sampler3D uNoise;
uniform float uCover;
uniform vec2 uDrift;
uniform int uSteps;
const vec3 TOWN = vec3(1.0, 0.62, 0.36);   // colour of the lamps below
const float PI = 3.14159265, EARTH = 6360e3, AIR = 6460e3;
const vec3 BLUE = vec3(5.802, 13.558, 33.1) * 1e-6, OZONE = vec3(0.650, 1.881, 0.085) * 1e-6;

vec2 hit(vec3 p, vec3 d, float r) {
  float b = dot(p, d), c = dot(p, p) - r * r, h = b * b - c;
  if (h < 0.0) return vec2(-1);
  h = sqrt(h);
  return vec2(-b - h, -b + h);
}

vec3 thickness(float h) { return vec3(exp(-h / 8000.0), exp(-h / 1200.0), max(0.0, 1.0 - abs(h - 25000.0) / 15000.0)); }

vec3 through(vec3 o) { return exp(-(BLUE * o.x + vec3(6.0e-6) * o.y + OZONE * o.z)); }

vec3 toSun(vec3 p) {   // sunlight that is left at p
  if (hit(p, uSun, EARTH - 9000.0).x > 0.0) return vec3(0);
  float l = hit(p, uSun, AIR).y / 8.0;
  vec3 o = vec3(0);
  for (int i = 0; i < 8; i++) o += thickness(length(p + uSun * l * (float(i) + 0.5)) - EARTH) * l;
  return through(o);
}

vec3 air(vec3 d) {
  vec3 p = vec3(0, EARTH + 200.0, 0), o = vec3(0), sum = vec3(0);
  float l = hit(p, d, AIR).y, m = dot(d, uSun), g = 0.76, last = 0.0;
  float ray = 3.0 / (16.0 * PI) * (1.0 + m * m);
  float haze = 3.0 / (8.0 * PI) * (1.0 - g * g) * (1.0 + m * m) / ((2.0 + g * g) * pow(1.0 + g * g - 2.0 * g * m, 1.5));
  for (int i = 1; i <= AIR_STEPS; i++) {
    float t = l * pow(float(i) / float(AIR_STEPS), 2.0), step = t - last;
    vec3 q = p + d * (t - step * 0.5);
    last = t;
    vec3 k = thickness(length(q) - EARTH);
    o += k * step;
    vec3 sun = toSun(q);
    // the last term: light that bounced more than once
    sum += through(o) * step * (sun * (BLUE * k.x * ray + 4.0e-6 * k.y * haze) + (sun * 0.6 + 0.07 * smoothstep(-0.2, 0.1, uSun.y))
        * (BLUE * k.x + 4.0e-6 * k.y) * 0.055);
  }
  // haze lit from all sides whitens the horizon
  vec3 day = mix(toSun(vec3(0, EARTH + 4000.0, 0)), toSun(vec3(0, EARTH + 22000.0, 0)), 0.06 + 0.8 * smoothstep(0.0, 0.45, d.y))
      * vec3(0.80, 0.92, 1.08);
  return sum * 20.0 + (1.0 - through(o)) * day * 2.0 + uNight * (1.6 - d.y);
}

float crisp;   // billows finer than the steps of the way through a cloud would show as stripes

float cloud(vec3 p, bool fine) {
  float h = (p.y - 1300.0) / 1300.0;
  if (h < 0.0 || h > 1.0) return 0.0;
  p.xz += uDrift;
  float where = texture(uNoise, vec3(p.xz / 17000.0, 0.3)).r;
  float body = texture(uNoise, p / 5200.0).r * 0.65 + texture(uNoise, p / 2100.0).r * 0.35;
  float cover = uCover + (where - 0.5) * 0.7, d = body - (1.0 - cover) - 0.42 * h * h - 0.25 * (1.0 - smoothstep(0.0, 0.08, h));
#if AIR_STEPS > 12
  if (fine && d > -0.1) d -= (1.0 - texture(uNoise, p / 620.0).r) * 0.16 + mix(0.035, (1.0 - texture(uNoise, p / 210.0).r) * 0.07, crisp);
  return clamp(d * 4.4, 0.0, 1.0);
#else   // a small panorama would turn the finest billows into blocks
  if (fine && d > -0.1) d -= (1.0 - texture(uNoise, p / 900.0).r) * 0.20;
  return smoothstep(0.0, 0.34, d);
#endif
}

void main() {
  vec2 uv = vScreen * 0.5 + 0.5;
  float turn = (uv.x - 0.5) * 2.0 * PI, rise = uv.y * uv.y * PI / 2.0;
  vec3 d = vec3(cos(turn) * cos(rise), sin(rise), sin(turn) * cos(rise)), sky = air(d) * mix(uHorizon, uTop, smoothstep(0.0, 0.5, d.y));
  sky = mix(sky, vec3(dot(sky, vec3(0.2, 0.35, 0.15))), smoothstep(0.72, 1.08, uCover));   // below a closed cover the air is grey
  // when the sun is gone, ozone leaves the blue
  sky *= mix(vec3(1), vec3(0.62, 0.76, 1.32), (1.0 - smoothstep(-0.085, -0.025, uSun.y)) * smoothstep(-0.22, -0.11, uSun.y) * mix(0.5, 1.0, smoothstep(0.0, 0.4, d.y)));
  vec3 sun = uSunAbove * 20.0;
  // evening clouds are peach, not red
  float grey = dot(sun, vec3(0.3, 0.5, 0.2)), low = 1.0 - smoothstep(-0.02, 0.15, uSun.y);
  sun = mix(sun, grey * vec3(1.35, 0.95, 0.72), low * 0.7) * (1.0 - 0.45 * low) * uFront;
  float near = hit(vec3(0, EARTH, 0), d, EARTH + 1300.0).y, far = hit(vec3(0, EARTH, 0), d, EARTH + 2600.0).y, left = 1.0;
  vec3 sum = vec3(0);
  if (near < 60000.0) {
    far = min(far, near + 9000.0);
    float step = (far - near) / float(uSteps), m = dot(d, uSun);
    crisp = 1.0 - smoothstep(60.0, 170.0, step);
    float t = near + step * (0.15 + 0.7 * fract(sin(dot(vScreen, vec2(12.9898, 78.233))) * 43758.5453));
    float phase = mix(0.09, 0.5 * pow(max(m, 0.0), 8.0) + 0.08, 0.6);
    for (int i = 0; i < uSteps && left > 0.02; i++, t += step) {
      vec3 p = d * t;
      p.y = length(p + vec3(0, EARTH, 0)) - EARTH;
      float c = cloud(p, true);
      if (c <= 0.0) continue;
      float shade = 0.0;
      for (int s = 1; s <= 5; s++) shade += cloud(p + uSun * float(s * s) * 28.0, s < 3) * float(2 * s - 1) * 28.0;
      float k = exp(-c * step * 0.011), high = (p.y - 1300.0) / 1300.0;
      vec3 light = sun * phase * (exp(-shade * 0.010) + 0.28 * exp(-shade * 0.002)) * 2.2
          + uDome * uBehind * mix(0.12, 0.26, high) + (uNight * 1.7 + uNight.b * TOWN * 0.5 * (1.0 - high) * (1.0 - d.y)) * uBehind;
      sum += left * (1.0 - k) * light;
      left *= k;
    }
    float haze = 1.0 - exp(-near / 26000.0);
    sum = mix(sum, sky * (1.0 - left), haze);
  }
  oColour = vec4(sky * left + sum, 1.0);
}
