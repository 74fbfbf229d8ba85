// Weapons for show. KIND 1 a parasol, 2 a glaive with a dragon, 3 a sword of ice.
// Around the grip: x across the blade, y along it, z out of its flat side.

uniform vec3 uBlade, uEdge, uMetal, uWrap, uGem, uTassel;

const float BLADE = 40., GOLD = 41., WRAP = 42., TASSEL = 43., GEM = 44., PAPER = 45.;

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 q = gripOf(p);
  float far = limb(q, vec3(0., -.45, 0.), vec3(0., 1.05, 0.), KIND == 1 ? .42 : .27, KIND == 1 ? .42 : .27); if (far > .12) return vec2(far, BLADE);
#if KIND == 1
  put(r, limb(q, vec3(0., -.20, 0.), vec3(0., .80, 0.), .015, .015), WRAP); put(r, length(q - vec3(0., -.21, 0.)) - .026, GOLD);
  vec3 c = q - vec3(0., .60, 0.); float l = length(c.xz), a = atan(c.x, c.z), rim = .37 - .020 * abs(sin(a * 6.)), top = .165 - 1.05 * l * l - .018 * abs(sin(a * 6.)) * l / .37;
  put(r, max(abs(c.y - top) * .72 - .010, l - rim), PAPER);
  put(r, limb(c, vec3(0., .15, 0.), vec3(0., .235, 0.), .030, .012), GOLD);
  for (float i = 0.; i < 2.; i++) { vec3 t = c - vec3(0., .02, (i * 2. - 1.) * .345); put(r, limb(t, vec3(0.), vec3(0., -.10, 0.), .008, .018), TASSEL); }
#elif KIND == 2
  put(r, limb(q, vec3(0., -.44, 0.), vec3(0., .56, 0.), .020, .020), WRAP); put(r, limb(q, vec3(0., -.44, 0.), vec3(0., -.53, 0.), .030, .004), GOLD);
  vec3 b = q - vec3(0., .60, 0.); float k = clamp(b.y / .46, 0., 1.), mid = .035 + .10 * sin(k * 2.2) - .16 * k * k, half_ = (.030 + .085 * sin(k * PI * .85)) * sqrt(max(1. - k * k * k, .0)) + .002;
  vec3 s = abs(vec3(b.x - mid, b.y - .22, b.z)) - vec3(half_, .24, .016); put(r, (length(max(s, 0.)) + min(max(s.x, max(s.y, s.z)), 0.)) * .6, BLADE);
  put(r, limb(b, vec3(-.03, .20, 0.), vec3(-.115, .27, 0.), .026, .004), GOLD);
  put(r, join(egg(b - vec3(.01, -.02, 0.), vec3(.062, .070, .050)), limb(b, vec3(.03, .0, 0.), vec3(.09, .05, 0.), .035, .018), .04), GOLD); put(r, length(vec3(b.x - .03, b.y - .005, abs(b.z) - .046)) - .014, GEM);
  vec3 t = uArms[2] + uGrip[1] * .52; put(r, limb(p, t, t + vec3(0., -.13, 0.) + uSway * .8, .034, .020), TASSEL);
#else
  float w = .052 * smoothstep(1.02, .70, q.y) + .004 + .010 * abs(sin(q.y * 15.)); vec3 s = vec3(abs(q.x), q.y - .55, abs(q.z)); put(r, max(max(s.x + s.z * 1.6 - w, abs(s.y) - .47), 0. - 9.) * .5, BLADE);
  for (float i = 0.; i < 3.; i++) { vec3 c = vec3(abs(q.x), q.yz) - vec3(.055 + .045 * i, .10 + .03 * i, 0.); c.xy = turn(.55 + .25 * i) * c.xy; c = abs(c); put(r, (c.x * 1.5 + c.y * .55 + c.z * 1.5 - .046 + .006 * i) * .5, GEM); }
  put(r, limb(q, vec3(0., -.14, 0.), vec3(0., .07, 0.), .020, .020), WRAP); vec3 g = abs(q - vec3(0., -.17, 0.)); put(r, (g.x + g.y + g.z - .045) * .55, GEM);
  for (float i = 0.; i < 4.; i++) { float k = fract(i * .25 + uPhase); vec3 f = abs(q - vec3((mod(i, 2.) * 2. - 1.) * (.10 + .02 * sin(i * 5.)), .30 + .18 * i, .02)); put(r, (f.x + f.y + f.z - .022) * .55, GEM); }
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 q = gripOf(p);
  if (m == PAPER) {
    vec3 c = q - vec3(0., .60, 0.); float l = length(c.xz), a = atan(c.x, c.z); vec3 k = n.y * 0. + (dot(n, uGrip[1]) > 0. ? 1. : 0.) > .5 ? uBlade : uBlade * .62;
    vec2 f = vec2(fract(a * 3. / PI) - .5, l - .235) * vec2(.24, 1.); float bloom = length(f) - .036 - .014 * cos(atan(f.y, f.x) * 5.);      // plum blossoms
    k = mix(k, uEdge, fill(bloom)); k = mix(k, uMetal, fill(length(f) - .013)); if (abs(l - .335) < .010 || abs(l - .07) < .008) k = uMetal;
    k *= mix(.82, 1., smoothstep(.02, .08, abs(fract(a * 6. / PI) - .5)));
    return Paint(k, .15, .12, .2);
  }
  if (m == BLADE) {
#if KIND == 2
    vec3 b = q - vec3(0., .60, 0.); float k = clamp(b.y / .46, 0., 1.), mid = .035 + .10 * sin(k * 2.2) - .16 * k * k; return Paint(mix(uBlade, uEdge, smoothstep(.020, .034, b.x - mid)), .95, .18, 0.);
#else
    return Paint(mix(uBlade, uEdge, smoothstep(.004, .022, abs(q.x)) * .8 + .2 * step(.5, fract(q.y * 7.))), 1., .55, 0.);
#endif
  }
  if (m == GOLD) return Paint(uMetal, 1., 0., 0.);
  if (m == WRAP) return Paint(uWrap * mix(.7, 1.1, step(.5, fract(q.y * 24.))), .2, 0., 0.);
  if (m == TASSEL) return Paint(uTassel, 0., 0., .3);
  return Paint(mix(uGem, vec3(1.), .4 * smoothstep(.1, .9, n.y)), 1., .6, 0.);
}
