// Treasures that float next to their owner. KIND 1 bell, 2 lotus lamp, 3 gourd, 4 mirror, 5 pearl, 6 seal of yin and
// yang, 7 pagoda, 8 cauldron, 9 golden toad, 10 sword case. Each fits into a ball with the radius .45 around the
// middle.

uniform vec3 uBody, uTrim, uLight, uDark; uniform float uWave;

const float BODY = 100., TRIM = 101., LIGHT = 102., DARK = 103., FACE = 104., FLAME = 105., PEARL = 106.;

/** Repeats a part n times around the middle: returns p in the coordinates of the nearest one, which points to +z. */
vec3 around(vec3 p, float n) { float a = atan(p.x, p.z), s = 2. * PI / n; a = mod(a + s * .5, s) - s * .5; float l = length(p.xz); return vec3(sin(a) * l, p.y, cos(a) * l); }
/** Turns the treasure by one of its n equal parts while uWave goes from 0 to 1, so that the move repeats without a jump. */
vec3 spun(vec3 p, float n) { p.xz = turn(uWave * 2. * PI / n) * p.xz; return p; }
float tongue(vec3 p, float h, float r) { float w = uWave * 2. * PI; p.x += .25 * r * sin(w + p.y * 14.) * smoothstep(0., h, p.y); return egg(p - vec3(0., h * .42, 0.), vec3(r, h * .58, r) * (1. + .05 * sin(w * 2.))) * .7 + .35 * max(0., p.y - h * .35) * r; }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); float w = uWave * 2. * PI; p.y -= .018 * sin(w);
#if KIND == 1
  vec3 q = spun(p, 8.), s = around(q, 8.); float l = length(p.xz), y = p.y, wide = .215 + .085 * smoothstep(-.05, -.33, y) - .030 * smoothstep(.0, .22, y);
  float shell = max(carve(l - wide, .20 - y, .10), -.33 - y - .020 * cos(atan(q.x, q.z) * 8.)); put(r, max(shell, -(max(l - wide + .035, y - .14))) * .75, BODY);
  put(r, ring(p - vec3(0., .115, 0.), .212, .014), TRIM); put(r, ring(p - vec3(0., -.125, 0.), .240, .014), TRIM); put(r, length(vec2(l - .303, y + .325 + .020 * cos(atan(q.x, q.z) * 8.))) - .020, TRIM);
  put(r, length(s - vec3(0., .055, .222)) - .026, TRIM); put(r, length(s - vec3(0., -.045, .226)) - .026, TRIM);
  put(r, ring((p - vec3(0., .265, 0.)).xzy, .060, .022), TRIM); put(r, length(p - vec3(0., .335, 0.)) - .034, LIGHT); put(r, length(p - vec3(.03 * sin(w), -.34, 0.)) - .075, LIGHT);
#elif KIND == 2
  for (float k = 0.; k < 3.; k++) { vec3 s = p; s.xz = turn(k * .3927) * s.xz; s = around(s, 8.); s -= vec3(0., -.16, .05); s.yz = turn(-mix(.30, 1.22, k / 2.) - .04 * sin(w)) * s.yz; float L = mix(.38, .27, k / 2.); put(r, egg(s - vec3(0., 0., L * .5), vec3(.085, .022, L * .54)) * .62, k == 1. ? BODY + .01 : BODY); }
  put(r, disc(p - vec3(0., -.20, 0.), .10, .03) - .012, TRIM); put(r, ring(p - vec3(0., -.255, 0.), .13, .018), TRIM); put(r, limb(p, vec3(0., -.2, 0.), vec3(0., -.27, 0.), .05, .09), TRIM);
  put(r, disc(p - vec3(0., .0, 0.), .060, .03) - .015, TRIM); put(r, tongue(p - vec3(0., .05, 0.), .34, .085), FLAME);
#elif KIND == 3
  p.xy = turn(.16 + .05 * sin(w)) * p.xy; float d = join(length(p - vec3(0., -.165, 0.)) - .215, length(p - vec3(0., .125, 0.)) - .140, .09); d = join(d, limb(p, vec3(0., .2, 0.), vec3(.02, .315, 0.), .060, .034), .06); put(r, d, BODY);
  put(r, ring(p - vec3(0., .015, 0.), .118, .030), DARK); put(r, limb(p, vec3(.02, .315, 0.), vec3(.03, .37, 0.), .040, .046), DARK); put(r, length(p - vec3(.032, .415, 0.)) - .030, LIGHT);
  put(r, min(tail(p, vec3(.08, .0, .10), vec3(.22, -.02, .16), vec3(.25, -.20, .15), .024, .014), tail(p, vec3(.06, .0, .11), vec3(.14, -.10, .24), vec3(.12, -.25, .24), .024, .014)), DARK);
  vec3 s = around(spun(p - vec3(0., -.165, 0.), 8.), 8.); put(r, length(s - vec3(0., .0, .212)) - .036, LIGHT); put(r, length(vec2(length(s.xy) - .050, s.z - .205)) - .013, TRIM);
#elif KIND == 4
  p.yz = turn(-.42) * p.yz; p.xz = turn(.22 * sin(w)) * p.xz; vec3 q = p - vec3(0., .04, 0.); put(r, disc(q.xzy, .245, .018) - .008, FACE); put(r, ring(q.xzy, .268, .034), TRIM);
  vec3 c = q; { float a = atan(q.x, q.y), s = PI / 4.; a = mod(a + s * .5, s) - s * .5; float l = length(q.xy); c = vec3(l * sin(a), l * cos(a), q.z); } put(r, length(vec2(length(c.xy - vec2(0., .325)) - .034, c.z)) - .018, BODY); put(r, length(c - vec3(0., .325, 0.)) - .017, LIGHT);
  put(r, limb(p, vec3(0., -.26, 0.), vec3(0., -.385, 0.), .026, .034), DARK); put(r, tail(p, vec3(0., -.40, 0.), vec3(.04 * sin(w), -.45, .0), vec3(.05 * sin(w + 1.), -.50, 0.), .024, .012), LIGHT);
#elif KIND == 5
  put(r, length(p - vec3(0., .05, 0.)) - .225, PEARL);
  vec3 s = around(spun(p, 5.), 5.); put(r, tail(s, vec3(0., -.30, .02), vec3(.02, -.27, .34), vec3(.05, -.03, .265), .050, .016), BODY); put(r, length(s - vec3(.055, .015, .245)) - .026, TRIM);
  put(r, egg(p - vec3(0., -.30, 0.), vec3(.13, .055, .13)), BODY); put(r, ring(p - vec3(0., -.33, 0.), .135, .020), TRIM);
  vec3 o = p - vec3(0., .05, 0.); o.xy = turn(.42) * o.xy; put(r, ring(o, .345, .010), LIGHT); put(r, length(o - vec3(cos(w), 0., sin(w)) * .345) - .034, LIGHT);
#elif KIND == 6
  p.yz = turn(-.46) * p.yz; vec3 q = p; q.xz = turn(.16 * sin(w)) * q.xz; float oct = max(max(abs(q.x), abs(q.y)), (abs(q.x) + abs(q.y)) * .7071); put(r, max(oct - .335, abs(q.z) - .050) - .012, BODY);
  put(r, disc((q - vec3(0., 0., .060)).xzy, .190, .016), FACE); put(r, ring((q - vec3(0., 0., .062)).xzy, .205, .018), TRIM); put(r, length(vec2(oct - .338, abs(q.z) - .050)) - .018, TRIM);
  { float a = atan(q.x, q.y), s = PI / 4.; a = mod(a + s * .5, s) - s * .5; float l = length(q.xy); vec3 c = vec3(l * sin(a), l * cos(a), q.z); for (float i = 0.; i < 3.; i++) put(r, box(c - vec3(0., .240 + .030 * i, .064), vec3(.048 + .008 * i, .009, .008), .004), LIGHT); }
  vec3 o = p; o.yz = turn(1.15) * o.yz; o.xy = turn(w) * o.xy; put(r, length(vec3(abs(o.x) - .425, o.yz)) - .030, LIGHT);
#elif KIND == 7
  vec3 s = around(spun(p, 6.), 6.); float hex = s.z;
  for (float i = 0.; i < 4.; i++) { float y = -.27 + .155 * i, R = .200 - .034 * i; vec3 t = s - vec3(0., y, 0.); put(r, (max(hex - R * .80, abs(t.y) - .062)) * .9, FACE);
    float eave = t.y - .062; put(r, max(hex + eave * 1.45 - R * 1.42 + .9 * eave * eave - .35 * abs(s.x) * abs(s.x), max(-eave, eave - .075)) * .60, i == 1. || i == 3. ? BODY + .01 : BODY); put(r, length(vec2(hex - R * 1.40 - .35 * s.x * s.x, eave - .006)) - .013, TRIM); }
  put(r, max(hex - .262, abs(s.y + .365) - .030), DARK); put(r, max(hex - .285, abs(s.y + .400) - .014), TRIM);
  put(r, limb(p, vec3(0., .26, 0.), vec3(0., .43, 0.), .022, .010), TRIM); put(r, length(p - vec3(0., .345, 0.)) - .036, TRIM); put(r, length(p - vec3(0., .435, 0.)) - .036, LIGHT);
#elif KIND == 8
  float l = length(p.xz); float bowl = egg(p - vec3(0., -.04, 0.), vec3(.290, .225, .290)); bowl = max(bowl, p.y - .085); put(r, max(bowl, -egg(p - vec3(0., .03, 0.), vec3(.235, .19, .235))) * .85, BODY);
  put(r, ring(p - vec3(0., .090, 0.), .268, .028), TRIM); put(r, ring(p - vec3(0., -.045, 0.), .292, .014), TRIM);
  vec3 s = around(p, 3.); put(r, tail(s, vec3(0., -.16, .17), vec3(0., -.28, .31), vec3(0., -.40, .235), .052, .034), BODY); put(r, length(s - vec3(0., -.41, .235)) - .044, TRIM);
  vec3 e = vec3(abs(p.x), p.yz) - vec3(.275, .185, 0.); put(r, length(vec2(length(max(abs(e.yz) - vec2(.045, .038), 0.)) - .026, e.x)) - .017, TRIM);
  put(r, egg(p - vec3(0., .06, 0.), vec3(.21, .05, .21)), FLAME); put(r, tongue(p - vec3(0., .07, 0.), .35, .105), FLAME); put(r, tongue((p - vec3(-.11, .06, .02)).zyx, .21, .070), FLAME); put(r, tongue((p - vec3(.11, .06, .02)).zyx, .22, .070), FLAME);
  vec3 o = around(spun(p, 8.), 8.); put(r, box(o - vec3(0., -.045 + .02 * sin(w), .405), vec3(.026, .034, .006), .004), LIGHT);
#elif KIND == 9
  p.xz = turn(.35) * p.xz; vec3 m = vec3(abs(p.x), p.yz); float puff = .012 * sin(w);
  float d = join(egg(p - vec3(0., -.10, -.05), vec3(.245 + puff, .190, .250)), egg(p - vec3(0., .045, .125), vec3(.205, .125, .165)), .12); put(r, d, BODY);
  put(r, length(m - vec3(.115, .150, .135)) - .062, BODY); put(r, length(m - vec3(.128, .168, .172)) - .044, LIGHT);
  put(r, tail(m, vec3(.17, -.14, .13), vec3(.27, -.15, .24), vec3(.20, -.275, .245), .062, .036), BODY); put(r, egg(m - vec3(.215, -.285, .275), vec3(.065, .026, .062)), BODY); put(r, join(egg(m - vec3(.215, -.17, -.10), vec3(.085, .115, .145)), egg(m - vec3(.24, -.28, .0), vec3(.070, .028, .10)), .04), BODY);
  vec3 c = p - vec3(0., -.045, .290); c.yz = turn(-.2) * c.yz; put(r, max(disc(c.xzy, .058, .012), -box(c, vec3(.018, .018, .1), 0.)) - .006, TRIM); // the coin in its mouth
  for (float i = 0.; i < 5.; i++) put(r, length(m - vec3(.045 + .042 * mod(i * 1.7, 3.), .085 - .028 * i, -.09 - .042 * i)) - .034, TRIM + .01);
  for (float i = 0.; i < 9.; i++) { float a = i * .698; vec3 k = p - vec3(cos(a) * .24, -.335 + .014 * mod(i, 2.), sin(a) * .24); k.xy = turn(.25 * cos(i * 3.)) * k.xy; put(r, disc(k, .088, .012) - .007, mod(i, 2.) < .5 ? TRIM : TRIM + .02); } put(r, disc(p - vec3(0., -.36, 0.), .24, .02), TRIM);
#else
  p.xy = turn(.34 + .03 * sin(w)) * p.xy; p.xz = turn(.35) * p.xz; put(r, box(p - vec3(0., -.10, 0.), vec3(.150, .285, .068), .018), BODY);
  put(r, min(box(p - vec3(0., .165, 0.), vec3(.162, .026, .080), .01), min(box(p - vec3(0., -.375, 0.), vec3(.162, .030, .080), .01), box(p - vec3(0., -.11, 0.), vec3(.158, .014, .076), .006))), TRIM); put(r, ring((p - vec3(0., -.02, .074)).xzy, .052, .012), TRIM); put(r, length(p - vec3(0., -.02, .070)) - .034, LIGHT);
  for (float i = -1.; i < 2.; i++) { vec3 h = p - vec3(i * .088, .17 + .045 * (1. - abs(i)) + .014 * sin(w + i * 2.), 0.); put(r, limb(h, vec3(0.), vec3(0., .125, 0.), .017, .015), DARK); put(r, box(h - vec3(0., .035, 0.), vec3(.042, .013, .020), .008), TRIM); put(r, length(h - vec3(0., .148, 0.)) - .026, i == 0. ? LIGHT : TRIM); }
  for (float i = 0.; i < 2.; i++) { float a = w + i * PI; vec3 s = p - vec3(cos(a) * .30, -.06, sin(a) * .24); put(r, max(abs(s.x) + abs(s.z) * 1.5 - .036 * clamp((s.y + .30) * 6., 0., 1.), abs(s.y) - .30) * .6, LIGHT); s.y -= .19; put(r, box(s, vec3(.052, .012, .016), .006), TRIM); } // blades that circle it
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  float w = uWave * 2. * PI, shine = .5 + .5 * sin(w - p.y * 9. - p.x * 4.); p.y -= .018 * sin(w);
  if (m > PEARL - .5) { float a = atan(p.x, p.z) + uWave * 2. * PI / 3., t = sin(a * 3. + p.y * 16. + 1.2 * sin(p.y * 9.)); return Paint(mix(mix(uBody, uLight, .45), mix(uLight, vec3(1.), .55), smoothstep(.1, .9, t)), 1., .62, .5); }
  if (m > FLAME - .5) { float h = length(p.xz) * 1.6 + max(0., p.y - .02) * 1.9; return Paint(mix(mix(vec3(1., .99, .84), uLight, smoothstep(.12, .42, h)), uLight * vec3(1., .55, .45), smoothstep(.40, .80, h)), 0., 1., 1.); }
  if (m > FACE - .5) {
#if KIND == 4
    vec2 v = p.xy; float c = clouds(v * 7.), g = smoothstep(.06, .0, abs(v.x + v.y * .5 - .5 + uWave * 1.1)); return Paint(mix(mix(uBody, uLight, smoothstep(.3, .65, c)), vec3(1.), g * .85), 1., .75, 0.);
#elif KIND == 6
    p.yz = turn(-.46) * p.yz; p.xz = turn(.16 * sin(w)) * p.xz; vec2 v = turn(-w) * p.xy / .19; bool dark = v.x > 0.; if (length(v - vec2(0., .5)) < .5) dark = true; if (length(v + vec2(0., .5)) < .5) dark = false; if (length(v - vec2(0., .5)) < .17) dark = false; if (length(v + vec2(0., .5)) < .17) dark = true; return Paint(dark ? vec3(.08, .09, .14) : vec3(1., .99, .95), .6, dark ? .3 : .6, 0.);
#else
    vec3 s = around(spun(p, 6.), 6.); float y = fract((p.y + .27 + .0775) / .155) - .42; return Paint(length(max(abs(vec2(s.x, y * .155)) - vec2(.022, .020), 0.)) < .012 ? uLight : uDark, .2, length(max(abs(vec2(s.x, y * .155)) - vec2(.022, .020), 0.)) < .012 ? 1. : .1, 0.);
#endif
  }
  if (m > DARK - .5) return Paint(uDark, .5, 0., 0.);
#if KIND == 9
  { vec3 q = p; q.xz = turn(.35) * q.xz; vec3 e = vec3(abs(q.x), q.yz) - vec3(.128, .168, .172);                 // pupils and a wide mouth
    if (m > LIGHT - .5) return Paint(length(e.xy - vec2(-.004, .006)) < .022 && e.z > 0. ? vec3(.12, .03, .05) : uLight, 1., .5, 0.);
    if (m < BODY + .5 && q.z > .12 && abs(q.y - .012 - 1.1 * q.x * q.x) < .010) return Paint(uDark, .3, 0., 0.); }
#endif
  if (m > LIGHT - .5) return Paint(mix(uLight, vec3(1.), .25 + .35 * shine), .6, .95, 0.);
  if (m > TRIM - .5) return Paint(mix(uTrim, vec3(1., .97, .80), .38 * smoothstep(.86, 1., shine)), 1., .16, 0.);
  vec3 k = uBody;
#if KIND == 1
  { vec3 q = around(spun(p, 8.), 8.); k = mix(k, uTrim, .75 * line(length(q.xy - vec2(0., -.205)) - .045, .008)); k *= .9 + .2 * noise(p.xy * 24.); }
#elif KIND == 2
  k = mix(uBody, vec3(.95, 1., .95), smoothstep(.10, .36, length(p.xz)) * .75); return Paint(k, .4, .40, .6);
#elif KIND == 7
  k = m > BODY + .005 ? uBody : mix(uBody, uLight, .25); k *= .86 + .22 * step(.25, fract(atan(p.x, p.z) * 11.));
#elif KIND == 8
  { float a = atan(p.x, p.z); vec2 f = vec2(abs(fract(a * 8. / (2. * PI)) - .5), p.y); k = mix(k, uTrim, .6 * line(length(vec2(f.x - .25, (p.y + .115) * 5.)) - .16, .035) * step(p.y, -.055)); }
#elif KIND == 10
  k *= .92 + .16 * noise(vec2(p.x * 30., p.y * 5.));
#endif
  return Paint(k, 1., KIND == 3 || KIND == 9 ? .14 : .06, 0.);
}
