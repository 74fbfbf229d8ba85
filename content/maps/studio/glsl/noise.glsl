// Random patterns and the colours of meadows, for several shaders.
float hash(vec2 p) {
  p = fract(p * vec2(.1031, .1030));
  p += dot(p, p.yx + 33.33);
  return fract((p.x + p.y) * p.x * 7.13 + p.y);
}
vec2 hash2(vec2 p) { return vec2(hash(p), hash(p + 71.7)); }
float noise(vec2 p) {
  vec2 i = floor(p), f = fract(p);
  f = f * f * (3. - 2. * f);
  return mix(mix(hash(i), hash(i + vec2(1, 0)), f.x), mix(hash(i + vec2(0, 1)), hash(i + 1.), f.x), f.y);
}
float fbm(vec2 p) {
  float a = .5, s = 0.;
  for (int i = 0; i < 4; i++) { s += a * noise(p); p = p * 2.03 + 17.; a *= .5; }
  return s / .9375;
}
float fbm2(vec2 p) { return (noise(p) * 2. + noise(p * 2.1 + 5.)) / 3.; }
float segment(vec2 p, vec2 a, vec2 b) {
  vec2 q = p - a, r = b - a;
  return length(q - r * clamp(dot(q, r) / dot(r, r), 0., 1.));
}
// The distance to the border of the nearest one of many irregular cells, and a random number for that cell.
vec2 cobble(vec2 p) {
  vec2 g = floor(p), f = fract(p), best = vec2(9.), id = vec2(0.);
  for (int y = -1; y < 2; y++) for (int x = -1; x < 2; x++) {
    vec2 o = vec2(x, y), r = o + .2 + .6 * hash2(g + o) - f;
    float d = dot(r, r);
    if (d < best.x) { best = vec2(d, best.x); id = g + o; } else best.y = min(best.y, d);
  }
  return vec2(sqrt(best.y) - sqrt(best.x), hash(id + 3.));
}
// The normal of a surface that rises and falls by `h`.
vec3 bump(vec3 p, vec3 n, float h) {
  vec3 dx = dFdx(p), dy = dFdy(p), r1 = cross(dy, n), r2 = cross(n, dx);
  float det = dot(dx, r1);
  return normalize(abs(det) * n - sign(det) * (dFdx(h) * r1 + dFdy(h) * r2));
}
uniform sampler2D uNatural; // distances in pixels to the path, the water, the sand and the autumn meadows; negative inside
uniform vec4 uGround;
vec4 naturalAt(vec2 p) { return texture(uNatural, (p - uGround.xy) / uGround.zw); }
vec3 meadowTone(vec2 p) {
  float n = fbm(p / 330.), m = fbm2(p / 90. + 9.);
  float t = smoothstep(.22, .78, n * .7 + m * .3);
  vec3 k = mix(MEADOW_LOW, MEADOW_HIGH, t);
  k = mix(k, MEADOW_DRY, smoothstep(.62, .85, fbm2(p / 210. + 40.)) * .45);
  float gold = smoothstep(160., -190., naturalAt(p).w + (n - .5) * 420.);
  return mix(k, mix(vec3(.53, .47, .17), vec3(.73, .60, .25), t), gold * .8);
}
