// Further gear of upright monsters and townspeople. WEAR 1 a masked robber's wraps, 2 the turban and scarf of the
// desert, 3 an official's hat and a paper charm, 4 a soldier's helmet, 5 a closed helmet with horns, 6 combed clay with
// its knot and beard, 7 the fins of a sea demon, 8 a prisoner's wild hair, board and chains, 9 a ghost flame where the
// head was, which is in the left hand, 10 the tail of a merman, 11 two more arms with blades. Townspeople: 12 a fur
// collar and a quiver, 13 a monk's beard, beads and robe over one shoulder, 14 headscarf and veil, 15 a cape of straw,
// 16 an eye patch and a gourd of wine, 17 a child's two buns.

uniform vec3 uFelt, uTrimming, uGlint, uSteel;

const float FELT = 80., TRIMMING = 81., GLINT = 82., CHARM = 83., STEEL = 84.;

/** Cloth that hides nose and chin. */
float muffler(vec3 c) { return max(join(egg(c - vec3(0., -.01, .0), vec3(.280, .255, .272)), egg(c - vec3(0., -.145, .092), vec3(.134, .128, .154)), .13), c.y + .088 + .12 * max(-c.z, 0.)); }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 c = headOf(p), m = vec3(abs(c.x), c.yz), q = chestOf(p), w = uSway * uHead;
#if WEAR < 8
  float far = length(c - vec3(0., .04, -.04)) - .66; if (far > .15) return vec2(far, FELT);
#endif
#if WEAR == 1
  put(r, muffler(c), FELT);
  put(r, max(egg(c - vec3(0., .035, -.025), vec3(.305, .290, .298)), .052 - c.y - .75 * max(-c.z + .10, 0.)), FELT + .01);
  vec3 b = c - vec3(0., .075, -.025); put(r, (length(vec2(length(b.xz) - .295, b.y * .6 - .05 * b.z)) - .020) * .9, TRIMMING);
  for (float s = -1.; s < 2.; s += 2.) { vec3 k = vec3(s * .03, .06, -.33), z = k + vec3(s * .15, -.09, -.15) + w * 1.2; put(r, tail(c, k, k + vec3(s * .08, .05, -.10), z, .030, .046), TRIMMING); }
#elif WEAR == 2
  put(r, muffler(c), TRIMMING);
  vec3 t = c - vec3(0., .155, -.02); t.yz = turn(-.16) * t.yz; put(r, (ring(t, .205, .100) - .010 * sin(atan(t.x, t.z) * 7. + t.y * 45.)) * .8, FELT); put(r, egg(t - vec3(0., .04, 0.), vec3(.205, .155, .205)), FELT + .01);
  put(r, egg(t - vec3(0., .03, .300), vec3(.036, .048, .022)), GLINT); put(r, tail(t, vec3(0., .06, .28), vec3(.02, .20, .29), vec3(.06, .33, .20) + w * .4, .030, .012), TRIMMING);
  vec3 z = vec3(.14, -.40, -.34) + w * 1.5; put(r, tail(c, vec3(.06, .06, -.27), vec3(.11, -.12, -.38), z, .060, .080), FELT);
  vec3 n = c - vec3(0., -.275, .0); put(r, ring(n, .135, .068) * .9, TRIMMING);
#elif WEAR == 3
  vec3 h = c - vec3(0., .14, -.02); float l = length(h.xz);
  put(r, max(egg(h - vec3(0., .02, 0.), vec3(.255, .205, .255)), .03 - h.y), TRIMMING);
  put(r, (max(abs(l - .325) - .060, abs(h.y - .055 - .9 * (l - .265)) - .020) - .008) * .7, FELT); put(r, ring(h - vec3(0., .035, 0.), .265, .032), FELT);
  put(r, length(h - vec3(0., .245, 0.)) - .042, GLINT); put(r, tail(c, vec3(0., .36, -.06), vec3(0., .34, -.40), vec3(.03, .04, -.52) + w, .024, .044), FELT + .01);
  put(r, max(egg(c - vec3(0., .01, -.02), vec3(.288, .27, .285)), max(-.19 - c.y, c.z - .05 - .5 * c.y)), FELT + .01);
  vec3 t = c - vec3(0., -.015, .312) - vec3(0., 0., max(w.z, -.1) * -.6 * max(.1 - c.y, 0.)); t.z -= .25 * t.y * t.y - .05 * t.y; put(r, box(t, vec3(.068, .155, .007), .004) * .85, CHARM);
#elif WEAR == 4
  put(r, max(egg(c - vec3(0., .04, -.02), vec3(.300, .292, .302)), .060 - c.y - .95 * max(.13 - c.z, 0.) + .3 * max(-.12 - c.z, 0.)), STEEL);
  vec3 b = c - vec3(0., .080, -.02); put(r, (length(vec2(length(b.xz) - .302, b.y * .8)) - .024) * .9, TRIMMING);
  vec3 t = c - vec3(0., .375, -.02) - vec3(w.x, 0., w.z) * .5; float a = atan(t.x, t.z); put(r, (max(egg(t + vec3(0., .045, 0.), vec3(.165, .115, .165)), -.075 - t.y) - .008 * sin(a * 13.)) * .8, FELT); put(r, limb(c, vec3(0., .36, -.02), vec3(0., .60, -.03), .030, .004), TRIMMING);
  put(r, egg(c - vec3(0., .13, .285), vec3(.034, .045, .020)), GLINT);
  vec3 k = c - vec3(0., -.17, -.06); put(r, max(egg(k, vec3(.310, .17, .28)) , max(k.z - .10, -egg(k, vec3(.275, .3, .25)))), STEEL + .01);
#elif WEAR == 5
  float d = join(egg(c - vec3(0., .02, 0.), vec3(.300, .290, .300)), egg(c - vec3(0., -.14, .07), vec3(.175, .150, .195)), .08);
  float slit = box(vec3(m.x, c.y + .030 - .28 * (m.x - .09), c.z) - vec3(.088, 0., .30), vec3(.062, .030, .12), .01); put(r, max(d, -slit), STEEL);
  put(r, d + .045, FELT + .02); put(r, egg(m - vec3(.090, -.026, .225), vec3(.050, .030, .030)), GLINT);
  put(r, limb(m, vec3(0., .030, .305), vec3(.185, .115, .235), .030, .014), TRIMMING); put(r, egg(c - vec3(0., .130, .290), vec3(.050, .075, .030)), TRIMMING);
  put(r, tail(m, vec3(.16, .20, .10), vec3(.42, .24, .10), vec3(.30, .56, .10), .050, .008), TRIMMING);
  vec3 t = c - vec3(0., .345, -.04); float a = atan(t.x, t.z); put(r, (max(egg(t + vec3(0., .045, 0.), vec3(.165, .115, .165)), -.075 - t.y) - .008 * sin(a * 13.)) * .8, FELT); put(r, limb(c, vec3(0., .33, -.04), vec3(0., .52, -.05), .034, .005), TRIMMING);
  vec3 k = c - vec3(0., -.19, -.07); put(r, max(egg(k, vec3(.345, .17, .31)), max(k.z - .12, -egg(k, vec3(.285, .3, .26)))), STEEL + .01);
#elif WEAR == 6
  float a = atan(c.x, c.z), comb = .007 * sin(a * 22.) * smoothstep(.27, .12, c.y);
  put(r, (max(egg(c - vec3(0., .03, -.025), vec3(.298, .284, .294)) - comb, max(-.20 - c.y, c.z - .06 - max(.60 * (c.y - .070), 0.) * 4.))) * .85, FELT);
  vec3 k = c - vec3(-.085, .325, -.06); put(r, egg(k, vec3(.090, .085, .085)) - .006 * sin(k.y * 90.), FELT); put(r, ring(k + vec3(0., .055, 0.), .070, .020), TRIMMING);
  put(r, limb(m, vec3(.010, -.128, .272), vec3(.105, -.150, .235), .021, .006), FELT); put(r, egg(c - vec3(0., -.262, .165), vec3(.036, .055, .034)), FELT);
  put(r, max(ring(c - vec3(0., .070 , -.02), .290, .014), -c.z), TRIMMING);
#elif WEAR == 7
  vec3 b = c - vec3(0., .20, -.05); float l = length(b.yz), a = atan(b.y, -b.z); put(r, (max(l - .27 - .045 * abs(sin(a * 5.)), abs(c.x) - .020 - .012 * abs(cos(a * 5.)))) * .7, FELT);
  vec3 e = m - vec3(.26, -.02, -.05); e.xz = turn(-.5) * e.xz; a = atan(e.y, e.x); put(r, (max(max(length(e.xy) - .25 - .04 * abs(sin(a * 4.)), abs(a) - .85), abs(e.z) - .018)) * .7, FELT);
  for (float i = 0.; i < 3.; i++) put(r, length(q - vec3((i - 1.) * .10, .735 - .02 * abs(i - 1.) * -1., .135)) - .036, GLINT);
#elif WEAR == 8
  float a = atan(c.x, c.z), hair = egg(c - vec3(0., .035, -.035), vec3(.305, .290, .300)) - .024 * sin(a * 9. + 2. * sin(c.y * 9.));
  hair = max(hair, min(min(c.z - .02, .19 - c.y + .5 * abs(c.x)), .215 - abs(c.x))); put(r, max(hair, -.24 - c.y) * .75, FELT);
  for (float i = 0.; i < 7.; i++) { float b = (i - 3.) * .52 + PI; vec3 o = vec3(sin(b), 0., cos(b)); put(r, limb(c, o * .22 + vec3(0., .10, -.03), o * .42 + vec3(0., .06 + .16 * fract(i * .618), -.05) + w, .095, .006), FELT); }
  put(r, tail(m, vec3(.13, .22, .08), vec3(.21, .36, .14), vec3(.15, .46, .20), .046, .006), GLINT);
  put(r, box(q - vec3(0., .785, .04), vec3(.350, .030, .270), .012), TRIMMING);
  for (float s = -1.; s < 2.; s += 2.) { vec3 o = vec3(s * .31, .75, .27), e = o + vec3(s * .03, -.30, .02) + uSway; put(r, (limb(q, o, e, .022, .022) - .010 * sin(q.y * 95.)) * .8, STEEL); }
  for (int i = 0; i < 6; i += 3) { vec3 h = uArms[i + 2] - normalize(uArms[i + 2] - uArms[i + 1]) * .075; put(r, egg(p - h, vec3(.078, .050, .078)), STEEL); }
#elif WEAR == 9
  float beat = uPhase * 2. * PI; vec3 n = q - vec3(0., .80, 0.); put(r, ring(n, .082, .036), TRIMMING);
  for (float i = 0.; i < 5.; i++) { float b = i * 1.2566, k = step(.5, i) * .060; vec3 o = vec3(k * cos(b), .82, k * sin(b)), e = o + vec3(k * cos(b) * 1.3 + .04 * sin(beat + i * 2.), .34 - 1.9 * k + .04 * sin(beat * 1. + i), k * sin(b)) + uSway * 1.2; put(r, join(limb(q, o, mix(o, e, .45), .080, .085), limb(q, mix(o, e, .45), e, .085, .004), .03), GLINT); }
  vec3 g = p - uArms[5] - vec3(.03, -.17, .03), k = vec3(abs(g.x), g.yz); put(r, join(egg(g, vec3(.150, .140, .145)), egg(g - vec3(0., -.08, .04), vec3(.075, .070, .080)), .05), FELT);
  put(r, max(egg(g - vec3(0., .02, -.01), vec3(.172, .160, .170)), .030 - g.y - .9 * max(.06 - g.z, 0.)), STEEL); put(r, limb(g, vec3(0., .15, 0.), vec3(0., .24, -.01), .030, .012), TRIMMING); put(r, egg(k - vec3(.056, -.015, .135), vec3(.026, .016, .016)), GLINT);
#elif WEAR == 10
  vec3 o = uWaist + vec3(0., -.06, 0.), k = vec3(uWaist.x, .17, uWaist.z + .03) + uSway * .3, e = k + vec3(.05 * sin(uPhase * 2. * PI), .03, -.40) + uSway * .5;
  float body_ = join(limb(p, o, mix(o, k, .55) + vec3(0., 0., .06), .125, .130), tail(p, mix(o, k, .55) + vec3(0., 0., .06), k + vec3(0., -.05, .03), e, .130, .045), .05); put(r, body_, FELT);
  for (float s = -1.; s < 2.; s += 2.) { vec3 f = p - e - vec3(s * .11, .085, -.10); f.xy = turn(-s * .75) * f.xy; f.yz = turn(.5) * f.yz; put(r, (egg(f, vec3(.075, .190, .020)) - .006 * sin(f.x * 90.)) * .6, TRIMMING); }
  vec3 b = m - vec3(.25, -.01, -.04); b.xz = turn(-.5) * b.xz; float a = atan(b.y, b.x); put(r, (max(max(length(b.xy) - .20 - .035 * abs(sin(a * 4.)), abs(a) - .85), abs(b.z) - .018)) * .7, TRIMMING);
  vec3 h = p - uWaist; h.y += .045; put(r, (ring(h, .150, .030) - .012 * sin(atan(h.x, h.z) * 9.)) * .8, GLINT);
#elif WEAR == 11
  vec3 t = vec3(abs(q.x), q.yz), e = vec3(.37, .74, -.10), h = vec3(.44, 1.02, -.02) + uSway * .3;
  put(r, limb(t, vec3(.13, .71, -.05), e, .062, .056), FELT); put(r, limb(t, e, h, .054, .050), FELT); put(r, length(t - h) - .060, FELT); put(r, limb(t, mix(e, h, .45), mix(e, h, .75), .066, .066), TRIMMING);
  vec3 v = t - h; v.xy = turn(.16) * v.xy; v.x += .5 * v.y * v.y; put(r, limb(v, vec3(0., -.10, 0.), vec3(0., .08, 0.), .020, .020), STEEL + .01); put(r, egg(v - vec3(0., .075, 0.), vec3(.062, .020, .034)), TRIMMING);
  put(r, max(max(abs(v.x) - .046 * sqrt(clamp((.52 - v.y) / .2, 0., 1.)), abs(v.z) - .012), max(.07 - v.y, v.y - .52)) * .7, STEEL);
  put(r, tail(m, vec3(.15, .20, .10), vec3(.24, .32, .16), vec3(.20, .44, .20), .044, .006), TRIMMING);
#elif WEAR == 12
  float a = atan(q.x, q.z); put(r, (ring(q - vec3(0., .765 - .025 * cos(a), .01), .125, .070) + .008 * sin(a * 13.) * sin(q.y * 80.)) * .8, FELT);
  vec3 b = vec3(.06, .46, -.20), e = vec3(-.17, .84, -.20); put(r, limb(q, b, e, .052, .062), TRIMMING); put(r, limb(q, mix(b, e, .84), mix(b, e, .90), .070, .070), FELT);
  for (float i = 0.; i < 3.; i++) { vec3 o = e + vec3((i - 1.) * .040, .010 * i, (mod(i, 2.) - .5) * .04), z = o + vec3(-.07, .15, 0.); put(r, limb(q, o, z, .008, .008), STEEL); put(r, egg(q - z, vec3(.030, .052, .030)), GLINT); }
#elif WEAR == 13
  put(r, join(egg(c - vec3(0., -.20, .17), vec3(.118, .085, .07)), limb(c, vec3(0., -.22, .19), vec3(0., -.45, .16) + w * .3, .080, .014), .05), FELT);
  put(r, limb(m, vec3(.012, -.128, .268), vec3(.105, -.185, .225), .022, .008), FELT); put(r, tail(m, vec3(.055, .072, .248), vec3(.190, .085, .235), vec3(.215, -.07, .205), .020, .008), FELT);
  for (float i = 0.; i < 2.; i++) put(r, length(m - vec3(.042, .218 - .044 * i, .140 + .050 * i)) - .016, FELT + .02);
  float body_ = join(egg(q - vec3(0., .645, 0.), vec3(.158, .125, .112)), egg(q - vec3(0., .50, 0.), vec3(.125, .11, .10)), .09) - .016;
  put(r, max(body_, -(q.x + .75 * (q.y - .60) + .02)), TRIMMING); put(r, limb(p, uArms[3], mix(uArms[3], uArms[4], .7), .086, .092), TRIMMING);
  for (float i = -4.; i < 5.; i++) { float t = i * .25; put(r, length(q - vec3(.150 * t, .580 + .19 * t * t, .150 - .075 * t * t)) - .030, STEEL); }
#elif WEAR == 14
  put(r, max(egg(c - vec3(0., .045, -.035), vec3(.318, .300, .318)), max(-.25 - c.y, c.z - .08 - 4. * max(c.y - .135, 0.))) * .8, FELT);
  put(r, tail(vec3(c.x * .60, c.yz), vec3(0., 0., -.18), vec3(0., -.24, -.33), vec3(0., -.52, -.25) + w * 1.3, .145, .095) * .8, FELT); put(r, ring(c - vec3(0., -.285, -.01), .140, .066) * .9, FELT);
  put(r, muffler(c), TRIMMING);
  for (float i = -3.; i < 4.; i++) { float b = i * .27; put(r, egg(c - vec3(.302 * sin(b), .118 - .012 * abs(i) - (i == 0. ? .02 : 0.), .292 * cos(b) - .018), vec3(.026, i == 0. ? .042 : .028, .022)), GLINT); }
#elif WEAR == 15
  float a = atan(q.x, q.z), l = length(q.xz * vec2(1., 1.12)), open = min(q.z, .045 + .34 * (.80 - q.y) - abs(q.x));
  for (float i = 0.; i < 2.; i++) { float top = .84 - .13 * i, low = .600 - .17 * i + .022 * sin(a * 17. + i * 2.); put(r, max(max(abs(l - .075 - .10 * i - .62 * (top - q.y)) - .024 - .007 * sin(a * 31.), max(low - q.y, q.y - top)), open) * .62, FELT + .004 * i); }
  put(r, limb(vec3(abs(q.x), q.yz), vec3(0., .765, .105), vec3(.055, .745, .095), .022, .016), TRIMMING);
#elif WEAR == 16
  put(r, egg(c - vec3(-.112, -.040, .226), vec3(.068, .062, .032)), FELT); put(r, max(egg(c - vec3(0., .01, 0.), vec3(.276, .256, .266)), abs(c.y + .035 - .62 * (c.x + .112)) - .014), FELT);
  vec3 g = p - uWaist - vec3(.215, -.13, .125) - uSway * .3; put(r, join(egg(g, vec3(.072, .070, .070)), egg(g - vec3(0., .095, 0.), vec3(.046, .046, .046)), .03), GLINT); put(r, limb(g, vec3(0., .13, 0.), vec3(0., .165, 0.), .018, .016), FELT); put(r, ring(g - vec3(0., .052, 0.), .040, .016), TRIMMING);
#elif WEAR == 17
  vec3 b = m - vec3(.205, .245, -.035); put(r, egg(b, vec3(.100, .098, .098)) - .005 * sin(b.y * 70. + b.x * 40.), FELT); vec3 k = b + vec3(.045, .055, 0.); k.xy = turn(.75) * k.xy; put(r, ring(k, .072, .022), TRIMMING);
  put(r, tail(m, vec3(.20, .18, .05), vec3(.31, .14, .08), vec3(.30, -.02, .08) + w, .018, .026), TRIMMING); put(r, egg(c - vec3(0., .048, .252), vec3(.018, .022, .012)), GLINT);
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 c = headOf(p);
  if (m < FELT + .5) {
    vec3 k = uFelt * (m > FELT + .015 ? .25 : 1.);
#if WEAR == 2
    k *= mix(.78, 1.08, smoothstep(-.6, .3, sin(atan(c.x, c.z) * 7. + c.y * 45.)));
#elif WEAR == 15
    vec3 q = chestOf(p); k *= mix(.62, 1.12, noise(vec2(atan(q.x, q.z) * 15., q.y * 7.)));
#endif
    return Paint(k, .05, 0., .15);
  }
#if WEAR == 8
  if (m > TRIMMING - .5 && m < TRIMMING + .5) {                                                        // a paper seal over each side of the board
    vec3 q = chestOf(p); vec2 v = vec2(abs(q.x) - .235, q.z - .04); float side = abs(v.x * .8 + v.y * .6);
    return Paint(side < .040 && n.y > .3 ? mix(vec3(.97, .90, .70), vec3(.78, .10, .08), step(side, .012)) : uTrimming * mix(.72, 1.08, noise(vec2(q.x * 8., q.z * 40.))), .05, 0., .2);
  }
#elif WEAR == 13
  if (m > TRIMMING - .5 && m < TRIMMING + .5) { vec3 q = chestOf(p); vec2 g = abs(fract(vec2(q.x + .4 * q.y, q.y) * vec2(9., 8.)) - .5); return Paint(max(g.x, g.y) > .42 ? uGlint : uTrimming, .05, 0., 0.); }
#elif WEAR == 10
  if (m < FELT + .5) { vec2 g = vec2(atan(p.x - uWaist.x, p.z - uWaist.z) * 4., (p.y + p.z * .6) * 20.); g.x += .5 * mod(floor(g.y), 2.); return Paint(mix(uFelt * .68, mix(uFelt, uGlint, .35), smoothstep(.55, .15, length(fract(g) - .5 + vec2(0., .15)))), .7, .05, .1); }
#endif
  if (m < TRIMMING + .5) return Paint(uTrimming, WEAR == 4 || WEAR == 5 ? .9 : .05, 0., 0.);
#if WEAR == 9
  if (m > GLINT - .5 && m < GLINT + .5) { vec3 q = chestOf(p); return Paint(mix(mix(vec3(1.), uGlint, smoothstep(.86, 1.0, q.y + .9 * length(q.xz))), uGlint * vec3(.10, .55, .62), smoothstep(1.0, 1.28, q.y + .9 * length(q.xz))), 0., 1., 1.); }
#endif
  if (m < GLINT + .5) return Paint(uGlint, .8, WEAR == 8 || WEAR == 10 || WEAR > 11 ? 0. : .8, .3);
  if (m < CHARM + .5) {
    vec2 v = c.xy - vec2(0., -.015);                                                                     // the signs of the spell on the charm
    float red = min(abs(abs(v.x) - .052), abs(abs(v.y) - .138)) - .0045; red = min(red, min(abs(v.x) + step(.105, abs(v.y)), abs(abs(v.y - .03) - .040) + step(.034, abs(v.x))) - .009); red = min(red, abs(length(v + vec2(0., .075)) - .026) - .008);
    return Paint(mix(vec3(1., .85, .32), vec3(.80, .08, .06), smoothstep(.003, -.003, red)), 0., .35, 1.);
  }
#if WEAR == 5
  if (m < STEEL + .005 && c.z > .1 && c.y < -.13 && c.y > -.225 && abs(c.x) < .105) return Paint(uSteel * (abs(abs(c.y + .178) - .045) < .006 || fract(c.x * 21. + .25) < .42 ? .25 : 1.1), .8, 0., 0.);   // bared teeth
#endif
  return Paint(uSteel * (m > STEEL + .005 ? mix(.65, 1.05, smoothstep(.05, .2, abs(fract(c.y * 17.) - .5))) : 1.), .9, 0., 0.);
}
