// The icons of clothes and jewellery. KIND 1 cuirass, 2 mage's robe, 3 taoist's robe, 4 helmet, 5 necklace, 6 bracer, 7
// ring, 8 belt, 9 boots, 10 bamboo hat. A higher GRADE, from 1 to 5, adds ornaments. Each fits into a ball with the
// radius .5 around the middle.

#include ware

const float FINE = float(GRADE);

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 m = vec3(abs(p.x), p.yz); float l = length(p.xz);
#if KIND == 1
  float d = join(egg(p - vec3(0., .10, 0.), vec3(.27, .30, .17)), egg(p - vec3(0., -.18, 0.), vec3(.20, .20, .14)), .10);
  d = join(d, egg(m - vec3(.105, .13, .105), vec3(.125, .125, .075)), .03); put(r, carve(d, egg(p - vec3(0., .42, .03), vec3(.13, .15, .20)), .02), BODY);
  put(r, ring((p - vec3(0., .315, .02)) * vec3(1., 1., 1.), .135, .022), TRIM);
  for (int i = 0; i < min(GRADE + 1, 4); i++) { float k = float(i); vec3 q = m - vec3(.27 + .035 * k, .25 - .085 * k, 0.); q.xy = turn(-.45) * q.xy; float cap = egg(q, vec3(.145 - .012 * k, .085, .15)); put(r, max(cap, -q.y - .035), k < .5 ? TRIM : BODY + .01 * k); }
  put(r, ring((p - vec3(0., -.235, 0.)) * vec3(1., 1., 1.35), .205, .032), DARK); put(r, box(p - vec3(0., -.235, .17), vec3(.058, .050, .025), .012), TRIM); put(r, length(p - vec3(0., -.235, .195)) - .026, LIGHT);
  for (float i = -1.; i < 2.; i++) { vec3 q = p - vec3(i * .145, -.365 + .02 * i * i, .115 - .05 * i * i); q.xz = turn(i * .5) * q.xz; put(r, box(q, vec3(.068, .10, .018), .02), abs(i) < .5 ? BODY + .03 : DARK + .01); put(r, box(q - vec3(0., -.095, .006), vec3(.070, .016, .020), .01), TRIM); }
#if GRADE > 1
  put(r, stone(p - vec3(0., .10, .190), vec3(.050, .075, .035)), LIGHT); put(r, ring((p - vec3(0., .10, .172)).xzy * vec3(1., 1., .72), .060, .014), TRIM);
#endif
#if GRADE > 2
  put(r, tail(m, vec3(.33, .31, 0.), vec3(.44, .34, 0.), vec3(.45, .48, .0), .040, .004), GRADE > 3 ? LIGHT : TRIM);
#endif
#if GRADE > 3
  put(r, tail(m, vec3(.06, .16, .185), vec3(.17, .17, .19), vec3(.20, .30, .13), .022, .008), TRIM); put(r, tail(m, vec3(.05, .06, .185), vec3(.14, .02, .20), vec3(.20, .10, .15), .020, .006), TRIM);
#endif
#if GRADE > 4
  put(r, tail(m, vec3(.38, .20, 0.), vec3(.50, .20, 0.), vec3(.50, .32, .0), .036, .004), LIGHT); put(r, tail(m, vec3(.10, .33, -.10), vec3(.22, .42, -.1), vec3(.20, .52, -.1), .050, .006), TRIM);
#endif
#elif KIND == 2 || KIND == 3
  float h = clamp((.34 - p.y) / .80, 0., 1.), a = atan(p.x, p.z), w = mix(.125, KIND == 2 ? .335 : .300, pow(h, .9)) - .05 * smoothstep(.2, 0., abs(h - .40)) + .016 * h * sin(a * 9.);
  put(r, max((length(vec2(p.x, p.z * 1.5)) - w) * .66, abs(p.y + .06) - .42 - .012 * cos(a * 9.)), BODY);
  float arm = egg(m - vec3(.155, .265, 0.), vec3(.12, .09, .11)); vec3 q = m - vec3(.32, .03, .02); q.xy = turn(.42) * q.xy; float sleeve = max(length(vec2(q.x, q.z * 1.3)) - mix(.145, .065, smoothstep(-.22, .24, q.y)), abs(q.y) - .23) * .8; put(r, join(arm, sleeve, .09), BODY + .01);
  put(r, max(length(vec2(q.x, q.z * 1.3)) - .155, abs(q.y + .205) - .034) * .85, TRIM);
  put(r, max(length(vec2(p.x, p.z * 1.5)) - w - .016, abs(p.y - .025) - .044) * .7, DARK); put(r, box(p - vec3(0., .025, .125), vec3(.052, .056, .03), .02), TRIM);
  put(r, stone(p - vec3(0., .025, .165), vec3(.036, .040, .022)), LIGHT);
  float fall = .16 + .02 * FINE; put(r, box(p - vec3(0., -.02 - fall, .175 + .10 * smoothstep(.0, -.4, p.y)), vec3(.050 + .004 * FINE, fall, .012), .01) * .8, KIND == 2 ? DARK + .01 : LIGHT + .01);
#if GRADE > 1
  put(r, egg(m - vec3(.165, .315, .0), vec3(.125, .048, .13)), TRIM);
#endif
#if GRADE > 2
  put(r, stone(m - vec3(.185, .345, .09), vec3(.040, .040, .030)), LIGHT); put(r, tail(m, vec3(.10, .35, -.05), vec3(.19, .40, -.05), vec3(.17, .47, -.05), .052, .010), KIND == 2 ? DARK : TRIM);
#endif
#if GRADE > 3
  put(r, tail(m, vec3(.22, .33, .0), vec3(.36, .34, .0), vec3(.39, .46, .0), .045, .006), TRIM);
#endif
#if GRADE > 4
  put(r, tail(m, vec3(.24, .28, .0), vec3(.42, .25, .0), vec3(.50, .34, .0), .040, .006), LIGHT); put(r, length(vec2(length(p.xy - vec2(0., .36)) - .20, p.z + .13)) - .013, LIGHT);
#endif
#elif KIND == 4
  float d = join(egg(p - vec3(0., .04, 0.), vec3(.275, .29, .285)), egg(p - vec3(0., -.16, .02), vec3(.235, .20, .255)), .08), low = p.y + .27 - .10 * smoothstep(.05, -.2, p.z);
  float face = min(box(p - vec3(0., -.17, .25), vec3(.050, .22, .2), .03), egg(m - vec3(.085, -.055, .27), vec3(.095, .050, .12))); put(r, max(max(d, -low), -face) * .9, BODY); put(r, max(egg(p - vec3(0., -.06, 0.), vec3(.235, .28, .235)), -low), DARK);
  vec3 b = p; b.y += .05 * cos(atan(p.x, p.z) * 2.); put(r, ring(b - vec3(0., .065, 0.), .283, .028), TRIM); put(r, limb(p, vec3(0., .06, .285), vec3(0., -.06, .300), .030, .012), TRIM);
  put(r, tail(m, vec3(.065, -.03, .285), vec3(.10, -.17, .29), vec3(.075, -.34, .26), .020, .030), TRIM);
  float crest = max(abs(p.x) - .020 - .006 * FINE, abs(length(p.yz - vec2(.02, 0.)) - .305) - .030 - .012 * FINE); put(r, max(crest, -p.y + .08 + .02 * FINE) * .8, TRIM);
#if GRADE == 1
  put(r, limb(p, vec3(0., .32, 0.), vec3(0., .42, 0.), .035, .010), LIGHT + .01);
#elif GRADE == 2
  put(r, tail(p, vec3(0., .33, .02), vec3(.02, .56, -.02), vec3(-.22, .44, -.12), .055, .020), LIGHT + .01);
#else
  put(r, tail(m, vec3(.24, .10, 0.), vec3(.42, .08, .02), vec3(.40 + .01 * FINE, .36 + .02 * FINE, .04), .062, .006), GRADE == 3 ? LIGHT + .01 : TRIM);
#endif
#if GRADE > 1
  put(r, stone(p - vec3(0., .10, .295), vec3(.045, .060, .030)), LIGHT);
#endif
#if GRADE > 3
  put(r, tail(p, vec3(0., .33, .0), vec3(0., .60, -.02), vec3(-.16, .46, -.22), .060, .024), LIGHT + .01); put(r, tail(m, vec3(.27, -.02, 0.), vec3(.38, -.06, .0), vec3(.46, .06, .0), .040, .005), TRIM);
#endif
#if GRADE > 4
  for (float i = 0.; i < 3.; i++) put(r, limb(m, vec3(.075 * i, .23 - .03 * i, .22), vec3(.10 * i, .41 - .06 * i, .24), .034, .004), LIGHT);
#endif
#elif KIND == 5
  float a = atan(p.x, -p.y + .06), n = 18., s = a * n / 6.28318, k = (floor(s) + .5) * 6.28318 / n; vec2 at = vec2(sin(k), -cos(k)) * vec2(.315, .345) + vec2(0., .08); float big = mod(floor(s) + 18., 3.) < .5 ? .056 : .043;
  put(r, (length(p - vec3(at, 0.)) - big) * .8, mod(floor(s) + 18., 3.) < .5 ? TRIM : BODY);
  float z = .095 + .012 * FINE; vec3 q = p - vec3(0., -.28, .03); put(r, GRADE < 2 ? length(q) - .092 : stone(q, vec3(z, z * 1.35, .065)), LIGHT);
  put(r, length(vec2(length(q.xy * vec2(1., .74)) - z * 1.12, q.z)) - .028, TRIM);
#if GRADE > 2
  vec3 e = m - vec3(.235, -.20, .03); put(r, stone(e, vec3(.055, .078, .045)), LIGHT); put(r, length(vec2(length(e.xy * vec2(1., .75)) - .064, e.z)) - .018, TRIM);
#endif
#if GRADE > 3
  for (float i = 0.; i < 3.; i++) put(r, tail(vec3(abs(q.x), q.yz), vec3(.08, -.02 + .03 * i, -.01), vec3(.18, -.03 + .03 * i, -.01), vec3(.25 - .02 * i, -.13 + .09 * i, -.01), .026, .005), TRIM);
#endif
#if GRADE > 4
  put(r, tail(m, vec3(.05, .36, .0), vec3(.18, .46, .0), vec3(.33, .40, .0), .034, .008), TRIM); put(r, stone(p - vec3(0., .425, .02), vec3(.05, .05, .04)), LIGHT);
#endif
#elif KIND == 6
  float w = mix(.155, .235, smoothstep(-.30, .34, p.y)); float d = max(l - w, abs(p.y) - .33); put(r, max(d, -max(l - w + .035, .0 - 9.)) * .9, BODY); put(r, max(l - w + .030, abs(p.y) - .29), DARK);
  put(r, ring(p - vec3(0., .325, 0.), .232, .030), TRIM); put(r, ring(p - vec3(0., -.325, 0.), .157, .028), TRIM);
  for (float i = 0.; i < 2. + step(2.5, FINE); i++) put(r, ring(p - vec3(0., .14 - .15 * i, 0.), .215 - .024 * i, .014), GRADE > 1 ? TRIM : DARK);
  vec3 q = p - vec3(0., .03, .195); q.yz = turn(-.12) * q.yz; put(r, egg(q, vec3(.095, .20, .045)), TRIM); put(r, stone(q - vec3(0., .02, .04), vec3(.045, .060 + .010 * FINE, .030)), GRADE > 1 ? LIGHT : BODY + .02);
#if GRADE > 2
  for (float i = 0.; i < 3.; i++) put(r, limb(m, vec3(.19 - .022 * i, .20 - .18 * i, .06), vec3(.36 - .03 * i, .32 - .18 * i, .07), .040, .004), GRADE > 3 ? LIGHT : TRIM);
#endif
#if GRADE > 3
  put(r, tail(m, vec3(.10, .34, .17), vec3(.16, .42, .2), vec3(.10, .50, .19), .038, .005), TRIM);
#endif
#if GRADE > 4
  put(r, length(vec2(length(p.xz) - .37, p.y + .02 - .35 * p.x)) - .014, LIGHT);
#endif
#elif KIND == 7
  vec3 q = p - vec3(0., -.10, 0.); float a = atan(q.x, q.y), band = .050 + .012 * smoothstep(2.2, 0., abs(a)) * FINE * .6; put(r, length(vec2((length(q.xy) - .265), q.z * .62)) - band, GRADE < 2 ? BODY : TRIM);
  put(r, length(vec2(length(q.xy) - .265 - band, q.z)) - .016, GRADE < 2 ? TRIM : BODY);
  float z = .075 + .014 * FINE; vec3 g = p - vec3(0., .235 + .008 * FINE, 0.); put(r, stone(g, vec3(z * 1.15, z, z * 1.05)), LIGHT); put(r, disc(g - vec3(0., -z * .55, 0.), z * .9, .022) - .012, TRIM);
  for (float i = 0.; i < 4.; i++) { float b = i * 1.5708 + .7854; vec2 c = vec2(cos(b), sin(b)); put(r, limb(g, vec3(c.x * z * .8, -z * .6, c.y * z * .8), vec3(c.x * z * .72, z * .30, c.y * z * .72), .022, .016), TRIM); }
#if GRADE > 2
  put(r, stone(m - vec3(.185, .135, .02), vec3(.055, .055, .055)), LIGHT); put(r, length(m - vec3(.195, .105, .0)) - .058, TRIM);
#endif
#if GRADE > 3
  put(r, tail(m, vec3(.11, .20, -.02), vec3(.26, .22, -.02), vec3(.30, .38, -.02), .042, .005), TRIM); put(r, tail(m, vec3(.16, .15, -.02), vec3(.34, .12, -.02), vec3(.41, .24, -.02), .036, .005), TRIM);
#endif
#if GRADE > 4
  put(r, tail(m, vec3(.25, .0, .0), vec3(.38, -.04, .0), vec3(.44, .07, .0), .032, .005), LIGHT); put(r, limb(p, vec3(0., .34, 0.), vec3(0., .52, 0.), .040, .004), LIGHT);
#endif
#elif KIND == 8
  vec3 q = p; q.z *= 1.25; float c = length(q.xz), high = .080 + .022 * smoothstep(.2, .0, abs(p.x)) ; put(r, max(abs(c - .395) - .026, abs(p.y) - high) * .75, BODY);
  put(r, length(vec2(c - .415, abs(p.y) - high)) * .8 - .016, TRIM);
  float w = .105 + .010 * FINE; vec3 b = p - vec3(0., 0., .345); put(r, box(b, vec3(w, w * .95, .035), .045), TRIM); put(r, box(b - vec3(0., 0., .02), vec3(w * .70, w * .66, .03), .03), DARK); put(r, GRADE < 2 ? box(b - vec3(0., 0., .05), vec3(.025, .08, .02), .01) : stone(b - vec3(0., 0., .055), vec3(w * .52, w * .56, .040)), GRADE < 2 ? TRIM : LIGHT);
  for (float i = 0.; i < 2.; i++) { vec3 s = m - vec3(.215 + .115 * i, 0., .255 - .115 * i); put(r, GRADE < 3 ? length(s) - .034 : box(s, vec3(.042, .062, .042), .02), TRIM); if (GRADE > 2) put(r, length(s - vec3(.010, 0., .042)) - .024, LIGHT); }
#if GRADE > 1
  for (float i = -1.; i < 2.; i += 2.) { vec3 t = p - vec3(i * .07, 0., .35); put(r, limb(t, vec3(0., -.10, 0.), vec3(i * .03, -.30 - .015 * FINE, .02), .022, .038), LIGHT + .01); }
#endif
#if GRADE > 3
  put(r, tail(vec3(abs(b.x), b.yz), vec3(.10, .05, .0), vec3(.24, .09, .03), vec3(.24, .24, .0), .045, .005), TRIM); put(r, limb(b, vec3(0., .10, .0), vec3(0., .26, .0), .045, .005), TRIM);
#endif
#if GRADE > 4
  put(r, tail(vec3(abs(b.x), b.yz), vec3(.10, -.05, .0), vec3(.24, -.06, .03), vec3(.30, .08, .0), .038, .005), LIGHT);
#endif
#elif KIND == 10
  float a = atan(p.x, p.z), rise = .235 - .62 * l + .10 * l * l; put(r, max((abs(p.y - rise) - .016) * .80, l - .475), BODY); put(r, length(vec2(l - .470, p.y - rise)) - .026, TRIM); put(r, length(p - vec3(0., .255, 0.)) - .055, TRIM); put(r, length(vec2(l - .20, p.y - rise - .012)) - .018, LIGHT + .01); put(r, stone(p - vec3(0., .13, .19), vec3(.06, .075, .045)), LIGHT);
  put(r, tail(m, vec3(.30, -.02, .10), vec3(.26, -.25, .16), vec3(.05, -.36, .16), .014, .014), DARK);
#else
  for (float i = 0.; i < 2.; i++) {
    vec3 q = p - vec3(i < .5 ? -.145 : .125, i < .5 ? .06 : -.03, i < .5 ? -.14 : .10); q.xz = turn(-.25) * q.xz; float k = .01 * i;
    float leg = max(length(q.xz * vec2(1., .95) - vec2(0., -.02)) - mix(.095, .130, smoothstep(-.15, .33, q.y)), abs(q.y - .08) - .245), foot = egg(q - vec3(0., -.245, .085), vec3(.102, .095, .215)); foot = join(foot, limb(q, vec3(0., -.235, .24), vec3(0., -.155 + .01 * FINE, .31), .050, .020), .05);
    put(r, join(leg, max(foot, -q.y - .31), .07), BODY + k); put(r, max(egg(q - vec3(0., -.285, .085), vec3(.118, .060, .235)), -q.y - .335), DARK + k);
    put(r, ring(q - vec3(0., .325, -.02), .122, .030), TRIM + k); put(r, length(vec2(length(q.xz - vec2(0., -.01)) - .112, q.y + .08)) - .020, GRADE > 1 ? TRIM + k : DARK + k);
#if GRADE > 1
    put(r, egg(q - vec3(0., .16, .095), vec3(.060, .135, .040)), TRIM + k);
#endif
#if GRADE > 2
    put(r, stone(q - vec3(0., .20, .135), vec3(.036, .050, .025)), LIGHT); put(r, egg(q - vec3(0., -.235, .24), vec3(.085, .075, .085)), TRIM + k);
#endif
#if GRADE > 3
    vec3 s = vec3(abs(q.x), q.yz); put(r, tail(s, vec3(.10, .02, -.04), vec3(.19, .03, -.10), vec3(.20, .20, -.14), .040, .005), LIGHT);
#endif
#if GRADE > 4
    put(r, tail(s, vec3(.10, -.06, -.04), vec3(.22, -.08, -.10), vec3(.27, .07, -.14), .038, .005), LIGHT); put(r, limb(q, vec3(0., .30, .10), vec3(0., .47, .13), .045, .005), TRIM + k);
#endif
  }
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  float grain = .94 + .10 * noise(p.xy * 26.);
#if KIND == 2 || KIND == 3
  if (m < TRIM - .5) {
    vec3 k = uBody * grain; float v = abs(p.x) - (.34 - p.y) * .36; // lapels
    if (m < BODY + .005 && p.z > 0. && p.y > .05) k = v < -.035 ? uDark * 1.1 + .1 : v < .010 ? uTrim : k;
    float hem = p.y + .06 + .42; if (m < BODY + .005 && hem < .075) k = hem < .055 && hem > .018 ? uTrim : uDark;
    return Paint(k, .12, GRADE > 3 ? .06 : 0., .35);
  }
#endif
#if KIND == 10
  if (m < TRIM - .5) { float a = atan(p.x, p.z), l = length(p.xz); return Paint(uBody * mix(.74, 1.06, step(.25, fract(a * 12.) * .5 + fract(l * 16.) * .5)), .15, 0., 0.); }
#endif
#if KIND == 1 || KIND == 9 || KIND == 6
  if (m < TRIM - .5) return Paint(uBody * grain * (GRADE > 1 ? 1. : mix(.80, 1., step(.12, fract(p.y * 9.)))), GRADE > 1 ? .85 : .3, 0., 0.);
#endif
  return ware(m, p, n, grain);
}
