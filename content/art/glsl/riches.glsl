// Money, its containers and gifts. KIND 1 ingots, 2 coins on a cord, 3 one large coin, 4 strongbox, 5 open chest, 6
// pouch, 7 red envelope, 8 gift, 9 casket, 10 knapsack, 11 key, 12 token, 13 medal, 14 crown, 15 lantern, 16
// firecrackers, 17 lucky ticket, 18 stocking, 19 laurel. A higher GRADE adds ornaments.

#include ware

float ingot(vec3 p) { vec3 q = p; q.y -= 1.5 * q.x * q.x; return join(max(egg(q, vec3(.275, .105, .150)), q.y - .035), egg(p - vec3(0., .040, 0.), vec3(.125, .115, .105)), .025) * .8; }
/** A coin that faces the viewer, with its square hole. */
float coin(vec3 p, float r) {
  float l = length(p.xy), s = max(abs(p.x), abs(p.y)), flat_ = max(l - r, abs(p.z) - r * .07);
  return min(max(flat_, r * .24 - s), min(length(vec2(l - r * .93, abs(p.z) - r * .07)) - r * .075, length(vec2(s - r * .29, abs(p.z) - r * .07)) - r * .05));
}
float bow(vec3 p) { vec3 m = vec3(abs(p.x), p.yz); return min(length(p) - .055, min(length(vec2(length((m.xy - vec2(.12, .055)) * vec2(.8, 1.25)) - .075, m.z)) - .030, limb(m, vec3(.03, -.02, 0.), vec3(.15, -.12, .03), .030, .040))); }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 m = vec3(abs(p.x), p.yz); float l = length(p.xz);
#if KIND == 1
  vec3 a = p - vec3(-.20, -.17, .02), b = p - vec3(.20, -.19, -.03), c = p - vec3(.02, .06, .05); a.xz = turn(.35) * a.xz; b.xz = turn(-.45) * b.xz; c.xz = turn(.1) * c.xz;
  put(r, ingot(a), GOLD); put(r, ingot(b), GOLD + .7); if (GRADE > 1) put(r, ingot(c), GOLD + 1.4);
#elif KIND == 2
  vec3 a = p - vec3(-.17, .08, -.06), b = p - vec3(.16, .12, .0), c = p - vec3(.0, -.16, .08); a.xz = turn(.4) * a.xz; b.xz = turn(-.3) * b.xz;
  put(r, coin(a, .25), BODY); put(r, coin(b, .25), BODY + .7); put(r, coin(c, .27), BODY + 1.4);
  put(r, tail(p, vec3(-.17, .08, .0), vec3(.0, .24, .1), vec3(.16, .12, .06), .022, .022), LIGHT + .01); put(r, tail(p, vec3(.16, .12, .06), vec3(.2, -.1, .2), vec3(.0, -.16, .12), .022, .022), LIGHT + .01); put(r, tail(p, vec3(.0, -.16, .12), vec3(.1, -.36, .2), vec3(.27, -.40, .14), .022, .045), LIGHT + .01);
#elif KIND == 3
  put(r, coin(p, .42), BODY); vec3 q = p.x * p.x > p.y * p.y ? p.yxz : p; q = vec3(abs(q.x), abs(q.y), q.z); put(r, min(box(q - vec3(0., .215, .03), vec3(.058, .013, .020), .006), min(box(q - vec3(0., .285, .03), vec3(.070, .013, .020), .006), box(q - vec3(0., .25, .03), vec3(.013, .055, .020), .006))), TRIM);
  if (GRADE > 1) put(r, length(vec2(length(p.xy) - .475, p.z)) - .020, LIGHT);
#elif KIND == 4 || KIND == 5
  float w = .37; vec3 q = p - vec3(0., -.16, 0.); float hollow = box(q - vec3(0., .08, 0.), vec3(w - .04, .17, .19), .02);
  put(r, max(box(q, vec3(w, .165, .235), .03), KIND == 5 ? -hollow : -9.), BODY); put(r, box(q - vec3(0., -.165, 0.), vec3(w + .02, .026, .255), .015), TRIM); put(r, max(box(q - vec3(0., .155, 0.), vec3(w + .016, .026, .250), .015), KIND == 5 ? -hollow : -9.), TRIM);
  put(r, box(vec3(abs(q.x) - .215, q.yz), vec3(.036, .165, .250), .012), TRIM); put(r, box(vec3(abs(q.x) - w, q.y, abs(q.z) - .235), vec3(.036, .165, .036), .02), TRIM);
  vec3 t = p - vec3(0., .02, -.235);
#if KIND == 5
  t.yz = turn(-1.2) * t.yz;
  vec3 h = p - vec3(0., -.03, 0.); float heap = egg(h, vec3(.31, .14 + .03 * noise(p.xz * 22.), .18)) * .8; put(r, heap, GOLD); put(r, coin(h - vec3(-.19, .10, .12), .085), GOLD + .7); vec3 o = h - vec3(.10, .14, .10); o.xz = turn(.6) * o.xz; put(r, coin(o, .095), GOLD + 1.4);
  put(r, stone(h - vec3(-.04, .145, .10), vec3(.070, .075, .06)), LIGHT); put(r, stone(h - vec3(.22, .08, .13), vec3(.055, .060, .05)), LIGHT); put(r, length(h - vec3(-.13, .13, .02)) - .050, LIGHT);
#endif
  vec3 c = t - vec3(0., .0, .235); float lid = max(max(length(c.yz * vec2(1.15, 1.)) - .235, abs(c.x) - w), -c.y); if (KIND == 5) lid = max(lid, -max(length(c.yz * vec2(1.15, 1.)) - .195, abs(c.x) - w + .04)); put(r, lid * .9, BODY + .7);
  float rib = max(max(length(c.yz * vec2(1.15, 1.)) - .256, -c.y - .01), min(abs(abs(c.x) - .215) - .036, abs(abs(c.x) - w + .01) - .030)); if (KIND == 5) rib = max(rib, -max(length(c.yz * vec2(1.15, 1.)) - .19, abs(c.x) - w - .1)); put(r, rib * .8, TRIM);
#if KIND == 4
  put(r, box(p - vec3(0., -.01, .25), vec3(.075, .085, .025), .02), TRIM); put(r, GRADE < 3 ? length(p - vec3(0., -.01, .275)) - .026 : stone(p - vec3(0., .0, .28), vec3(.050, .060, .03)), GRADE < 3 ? DARK : LIGHT);
#endif
#if KIND == 4 && GRADE > 2
  put(r, stone(p - vec3(0., .29, .06), vec3(.07, .07, .06)), LIGHT);
#endif
#if GRADE > 3
  put(r, tail(m, vec3(.36, .02, .23), vec3(.47, .04, .25), vec3(.46, .20, .23), .042, .005), TRIM); put(r, tail(m, vec3(.36, -.33, .23), vec3(.45, -.36, .26), vec3(.47, -.26, .26), .046, .012), TRIM);
#endif
#elif KIND == 6
  float fold = .012 * sin(atan(p.x, p.z) * 9.); float d = egg(p - vec3(0., -.13, 0.), vec3(.31, .26, .25) + fold); d = join(d, limb(p, vec3(0., .05, 0.), vec3(0., .14, 0.), .13, .085), .10); d = join(d, max(egg(p - vec3(0., .27, 0.), vec3(.19, .12, .15) + fold * 2.), p.y - .31), .05); put(r, d * .85, BODY);
  put(r, ring(p - vec3(0., .155, 0.), .100, .032), TRIM); put(r, limb(p, vec3(.05, .15, .10), vec3(.14, -.05, .25), .020, .030), TRIM); put(r, limb(p, vec3(.03, .15, .10), vec3(.03, -.03, .26), .020, .030), TRIM); vec3 c = p - vec3(-.06, -.16, .24); c.yz = turn(-.15) * c.yz; put(r, coin(c, .12), GOLD);
 
#elif KIND == 7
  put(r, box(p, vec3(.275, .40, .035), .03), BODY); float flap = max(max(p.y - .40, abs(p.x) * 1.09 - p.y + .10), abs(p.z - .035) - .014); put(r, flap * .8, DARK);
  put(r, max(abs(max(p.y - .40, abs(p.x) * 1.09 - p.y + .10)) - .012, abs(p.z - .045) - .014) * .8 + max(0., abs(p.x) - .27), TRIM); put(r, disc((p - vec3(0., .10, .05)).xzy, .095, .020) - .008, GOLD); put(r, box(p - vec3(0., .10, .08), vec3(.032, .032, .012), .004), BODY);
  put(r, max(abs(box(p, vec3(.245, .37, .2), .02)) - .008, abs(p.z - .036) - .008), TRIM);
  if (GRADE > 1) put(r, coin(p - vec3(.16, -.27, .10), .125), GOLD + .7);
#elif KIND == 8
  put(r, box(p - vec3(0., -.14, 0.), vec3(.30, .215, .30), .025), BODY); put(r, box(p - vec3(0., .095, 0.), vec3(.335, .060, .335), .025), BODY + .7);
  put(r, min(box(p - vec3(0., -.12, 0.), vec3(.055, .245, .312), .01), box(p - vec3(0., -.12, 0.), vec3(.312, .245, .055), .01)), TRIM); put(r, min(box(p - vec3(0., .10, 0.), vec3(.055, .064, .345), .01), box(p - vec3(0., .10, 0.), vec3(.345, .064, .055), .01)), TRIM);
  put(r, bow((p - vec3(0., .235, .03)) * .72) / .72, LIGHT + .01);
#elif KIND == 9
  float a = atan(p.x, p.z), s = 1.0472; a = mod(a + s * .5, s) - s * .5; float hex = l * cos(a); put(r, max(hex - .30, abs(p.y + .15) - .15) * .9, BODY); put(r, max(hex - .325, abs(p.y + .31) - .028), TRIM); put(r, max(hex - .325, abs(p.y - .01) - .028), TRIM);
  put(r, max(hex - mix(.30, .06, smoothstep(.02, .27, p.y)), abs(p.y - .14) - .13) * .75, BODY + .7); put(r, stone(p - vec3(0., .34, 0.), vec3(.085, .10, .085)), LIGHT); put(r, ring(p - vec3(0., .265, 0.), .070, .024), TRIM);
  put(r, max(abs(length(vec2(l * sin(a), p.y + .15)) - .085) - .013, abs(hex - .305) - .014), TRIM); put(r, max(length(vec2(l * sin(a), p.y + .15)) - .050, abs(hex - .305) - .018), LIGHT);
#elif KIND == 10
  float d = egg(p - vec3(0., -.09, 0.), vec3(.36, .25, .27)); put(r, d, BODY); put(r, tail(m, vec3(.26, .02, .05), vec3(.12, .23, .08), vec3(.0, .16, .10), .075, .045), BODY + .7); put(r, length(p - vec3(0., .165, .10)) - .066, DARK);
  put(r, tail(m, vec3(.02, .18, .10), vec3(.12, .35, .08), vec3(.22, .30, .10), .035, .070), BODY + 1.4); put(r, limb(m, vec3(.08, -.10, .25), vec3(.23, -.16, .20), .030, .020), TRIM); put(r, coin(p - vec3(0., -.12, .27), .080), GOLD);
#elif KIND == 11
  put(r, limb(p, vec3(0., -.42, 0.), vec3(0., .12, 0.), .040, .044), BODY); put(r, length(vec2(length(p.xy - vec2(0., .28)) - .135, p.z)) - .040, BODY); put(r, stone(p - vec3(0., .28, 0.), vec3(.085, .085, .05)), LIGHT); put(r, length(vec2(length((vec3(abs(p.x), p.yz) - vec3(.175, .24, 0.)).xy) - .060, p.z)) - .024, TRIM);
  put(r, box(p - vec3(.10, -.36, 0.), vec3(.085, .034, .030), .01), BODY); put(r, box(p - vec3(.085, -.25, 0.), vec3(.070, .030, .030), .01), BODY); put(r, egg(p - vec3(0., .11, 0.), vec3(.075, .036, .060)), TRIM);
#elif KIND == 12
  vec3 q = p - vec3(0., .04, 0.); float d = box(q, vec3(.205, .31, .045), .07); d = min(d, box(q - vec3(0., .30, 0.), vec3(.125, .07, .045), .04)); put(r, d, BODY); put(r, max(abs(d + .030) - .018, abs(q.z) - .062), TRIM);
  put(r, GRADE < 2 ? max(abs(length(q.xy) - .085) - .026, abs(q.z) - .070) : stone(q - vec3(0., .02, .055), vec3(.095, .125, .05)), LIGHT); put(r, min(box(q - vec3(0., .19, .05), vec3(.075, .014, .022), .006), box(q - vec3(0., -.17, .05), vec3(.075, .014, .022), .006)), TRIM);
  put(r, length(p - vec3(0., -.31, 0.)) - .042, TRIM); put(r, limb(p, vec3(0., -.33, 0.), vec3(.02, -.50, .02), .026, .056), LIGHT + .01);
  if (GRADE > 2) put(r, tail(m, vec3(.17, .30, 0.), vec3(.32, .32, 0.), vec3(.34, .50, 0.), .046, .005), TRIM); if (GRADE > 2) put(r, tail(m, vec3(.20, .10, 0.), vec3(.33, .08, 0.), vec3(.36, .22, 0.), .040, .005), TRIM);
#elif KIND == 13
  float a = atan(p.x, p.y + .12), s = 6.28318 / (GRADE > 1 ? 8. : 5.), b = mod(a + s * .5, s) - s * .5, e = length(p.xy + vec2(0., .12)); float d = e * cos(b) - .16 - .12 * (1. - smoothstep(0., s * .5, abs(b)));
  put(r, max(d, abs(p.z) - .050 * clamp(1.3 - e * 2.6, .2, 1.)) * .75, BODY); put(r, length(vec2(e - .145, p.z - .035)) - .022, TRIM); put(r, stone(p - vec3(0., -.12, .045), vec3(.105, .105, .055)), LIGHT);
  vec3 q = m; q.x -= (q.y - .12) * .42; put(r, box(q - vec3(.04, .28, -.03), vec3(.070, .18, .014), .01) * .85, LIGHT + .01); put(r, box(p - vec3(0., .445, -.02), vec3(.20, .030, .030), .015), TRIM);
#elif KIND == 14
  float a = atan(p.x, p.z), s = 6.28318 / 7., b = mod(a + s * .5, s) - s * .5, R = .31 + .20 * max(p.y + .1, 0.); float top = .04 + .27 * (1. - smoothstep(.0, s * .5, abs(b))) ; put(r, max(abs(l - R) - .026, max(p.y - top, -.24 - p.y)) * .55, BODY); put(r, ring(p - vec3(0., -.22, 0.), .305, .042), TRIM);
  vec3 c = vec3(sin(b) * l, p.y, cos(b) * l); put(r, length(c - vec3(0., .33, .375)) - .042, LIGHT); put(r, stone(c - vec3(0., -.03, .335), vec3(.052, .068, .035)), LIGHT); put(r, max(l - .29, abs(p.y + .10) - .10), DARK);
#elif KIND == 15
  float a = atan(p.x, p.z); put(r, egg(p - vec3(0., .02, 0.), vec3(.30, .235, .30) + .012 * abs(sin(a * 6.))) * .9, LIGHT + .01); put(r, disc(p - vec3(0., .24, 0.), .135, .035) - .01, TRIM); put(r, disc(p - vec3(0., -.20, 0.), .135, .035) - .01, TRIM); put(r, length(vec2(length(p.xy - vec2(0., .34)) - .055, p.z)) - .018, TRIM);
  for (float i = -1.; i < 2.; i++) put(r, limb(p, vec3(i * .05, -.23, .03), vec3(i * .08, -.46, .03), .020, .028), BODY); put(r, max(abs(length((p - vec3(0., .02, .0)).xy) - .095) - .020, abs(p.z - .30) - .05), TRIM);
#elif KIND == 16
  for (float i = 0.; i < 4.; i++) { vec3 q = vec3(abs(p.x), p.yz) - vec3(.115, .24 - .165 * i, .02 * mod(i, 2.)); q.xy = turn(.62) * q.xy; put(r, max(length(q.xz) - .062, abs(q.y) - .125), BODY + .35 * mod(i, 2.)); put(r, max(length(q.xz) - .067, abs(abs(q.y) - .105) - .018), TRIM); }
  put(r, limb(p, vec3(0., -.36, .0), vec3(0., .40, 0.), .022, .022), DARK); put(r, tail(p, vec3(0., .38, 0.), vec3(.02, .52, .0), vec3(.13, .50, .0), .016, .012), DARK); put(r, stone(p - vec3(.17, .50, 0.), vec3(.075, .075, .06)), LIGHT);
#elif KIND == 17
  vec3 q = p; q.z -= .05 * sin(q.x * 7.); float d = box(q, vec3(.40, .215, .022), .02); d = max(d, .060 - length(vec2(abs(q.x) - .40, q.y))); put(r, d * .8, BODY); put(r, max(abs(box(q, vec3(.345, .165, .2), .02)) - .012, abs(q.z) - .032) * .8, TRIM); put(r, coin((q - vec3(-.14, 0., .03)), .105) * .8, GOLD); put(r, max(min(abs(q.y - .05), abs(q.y + .05)) - .018, max(abs(q.x - .14) - .12, abs(q.z) - .032)) * .8, DARK);
#elif KIND == 19
  for (float i = 0.; i < 8.; i++) { float a = .35 + i * .345; vec3 c = vec3(sin(a) * .33, -cos(a) * .33 + .02, 0.), q = m - c; q.xy = turn(-a + 1.10) * q.xy; put(r, egg(q - vec3(0., .06, .02), vec3(.050, .135, .030)) * .7, BODY); q = m - c; q.xy = turn(-a + 2.15) * q.xy; put(r, egg(q - vec3(0., .05, -.02), vec3(.042, .115, .030)) * .7, BODY + .7); }
  put(r, length(vec2(length(p.xy - vec2(0., .02)) - .32, p.z)) - .016 + .4 * smoothstep(.30, .36, p.y), TRIM); put(r, bow(p - vec3(0., -.33, .06)), LIGHT + .01); put(r, stone(p - vec3(0., .03, 0.), vec3(.13, .16, .07)), LIGHT);
#else
  float d = limb(p, vec3(-.07, .22, 0.), vec3(-.05, -.12, 0.), .135, .120); d = join(d, limb(p, vec3(-.04, -.17, 0.), vec3(.21, -.25, 0.), .130, .105), .08); put(r, d, BODY); put(r, limb(p, vec3(-.18, .26, 0.), vec3(.04, .28, 0.), .095, .095), TRIM); put(r, length(p - vec3(.25, -.27, .0)) - .110, LIGHT + .01); put(r, egg(p - vec3(-.08, -.20, .0), vec3(.115, .10, .137)), LIGHT + .01);
  put(r, stone(p - vec3(-.05, .02, .13), vec3(.07, .07, .03)), GOLD); put(r, bow((p - vec3(-.10, .42, .02)) * 1.1) / 1.1, DARK);
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
#if KIND == 4 || KIND == 5
  if (m < TRIM - .5) return Paint(uBody * mix(.72, 1.06, smoothstep(.04, .12, fract(p.y * 9. + .2))) * (.92 + .14 * noise(vec2(p.x * 9., p.y * 40.))), GRADE > 2 ? .8 : .25, 0., 0.);
#elif KIND == 6 || KIND == 10 || KIND == 18
  if (m < TRIM - .5) { vec2 c = fract(p.xy * 7. + .5 * floor(p.y * 7.)) - .5; return Paint(mix(uBody, uTrim, .55 * fill(length(c) - .14)), .15, 0., .3); }
#endif
  return ware(m, p, n, .95 + .08 * noise(p.xy * 22.));
}
