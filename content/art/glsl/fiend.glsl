// Upright monsters on the skeleton of people. KIND 1 imp, 2 bone soldier, 3 tree spirit, 4 the head of an ox demon
// (with HORNS its horns are longer, with BEAR it is a bear's), 5 mountain ape, 6 the head of a horse demon, 7 of a
// wolf, 8 of a dragon. With HEAD, only the head of an imp or a bone soldier is drawn, for other bodies. With BARE, a
// skull has no helmet.

uniform vec3 uHide, uPale, uDark, uEyeLight, uRag, uHorn, uLeaf;

const float HIDE = 60., PALE = 61., HORN = 62., RAG = 63., EYE = 64., DARK = 65., LEAF = 66., MANE = 67., RINGS = 68., PLUME = 69.;

float bark(vec3 p) { float a = atan(p.x, p.z); return .012 * sin(a * 11. + sin(p.y * 14.) * 1.2) + .006 * sin(a * 23. - p.y * 20.); }
float foliage(vec3 c, float r) { return (egg(c, vec3(r)) - .022 * sin(c.x * 34.) * sin(c.y * 31. + 1.) * sin(c.z * 33.)) * .75; }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 q = chestOf(p), c = headOf(p), m = vec3(abs(c.x), c.yz);
#if KIND == 1
  float d = join(egg(c, vec3(.29, .235, .25)), egg(c - vec3(0., -.10, .06), vec3(.20, .13, .18)), .08);
  put(r, d, HIDE);
  put(r, tail(m, vec3(.24, .02, -.02), vec3(.38, .08, -.05), vec3(.52, .20, -.12), .075, .008), HIDE + .01);
  put(r, tail(m, vec3(.12, .19, .06), vec3(.17, .31, .08), vec3(.14, .38, .02), .042, .005), HORN);
  put(r, egg(c - vec3(0., -.055, .25), vec3(.035, .030, .03)), HIDE);
  put(r, limb(m, vec3(.075, -.145, .215), vec3(.080, -.095, .232), .016, .003), PALE);
  #ifndef HEAD
  put(r, join(egg(q - vec3(0., .52, .02), vec3(.155, .15, .14)), egg(q - vec3(0., .68, 0.), vec3(.12, .09, .10)), .08), HIDE);
  put(r, skirt(p, .26, .14, .19, .02, 6.), RAG);
  for (int i = 0; i < 6; i += 3) {
    put(r, join(limb(p, uArms[i], uArms[i + 1], .045, .045), limb(p, uArms[i + 1], uArms[i + 2], .045, .05), .02), HIDE); put(r, length(p - uArms[i + 2]) - .062, HIDE);
    put(r, limb(p, uLegs[i], uLegs[i + 1], .06, .05), HIDE); put(r, limb(p, uLegs[i + 1], uLegs[i + 2], .05, .045), HIDE);
    put(r, max(egg(p - uLegs[i + 2] - vec3(0., -.02, .045), vec3(.070, .045, .11)), uLegs[i + 2].y - .052 - p.y), HIDE);
  }
  vec3 t = vec3(0., .42, -.12); put(r, tail(q, t, t + vec3(0., -.12, -.22), t + vec3(.05, .12, -.34) + uSway, .026, .012), HIDE);
  #endif
#elif KIND == 2
  float d = egg(c, vec3(.245, .225, .24)); d = join(d, egg(c - vec3(0., -.14, .08), vec3(.13, .10, .13)), .06);
  d = carve(d, egg(m - vec3(.098, -.035, .235), vec3(.062, .066, .07)), .02); d = carve(d, egg(c - vec3(0., -.105, .25), vec3(.022, .03, .04)), .01);
  put(r, d, PALE); put(r, length(m - vec3(.098, -.035, .175)) - .030, EYE);
  #ifndef BARE
  put(r, max(egg(c - vec3(0., .05, -.03), vec3(.285, .245, .285)), -(c.y - .055 - .10 * smoothstep(.1, -.2, -c.z) + .22 * smoothstep(.05, -.2, c.z))), HORN);         // helmet
  put(r, limb(c, vec3(0., .28, -.02), vec3(0., .34, -.02), .03, .02), RINGS); put(r, tail(c, vec3(0., .34, -.02), vec3(0., .46, -.12), vec3(0., .28, -.34) + uSway, .028, .05), PLUME);
  #endif
  #ifndef HEAD
  put(r, limb(q, vec3(0., .42, -.01), vec3(0., .82, -.01), .030, .030), PALE);
  for (int i = 0; i < 4; i++) { vec3 e = q - vec3(0., .55 + .058 * float(i), 0.); e.y += e.z * .22; e.z *= 1.25; put(r, ring(e, .095 + .012 * float(i), .019) * .85, PALE); }
  put(r, egg(q - vec3(0., .44, 0.), vec3(.11, .05, .075)), PALE);
  put(r, skirt(p, .22, .105, .165, .022, 5.), RAG);
  for (int i = 0; i < 6; i += 3) {
    put(r, limb(p, uArms[i], uArms[i + 1], .027, .024), PALE); put(r, limb(p, uArms[i + 1], uArms[i + 2], .026, .022), PALE); put(r, length(p - uArms[i + 1]) - .034, PALE);
    put(r, length(p - uArms[i + 2]) - .048, PALE);
    put(r, limb(p, uLegs[i], uLegs[i + 1], .030, .026), PALE); put(r, length(p - uLegs[i + 1]) - .040, PALE); put(r, limb(p, uLegs[i + 1], uLegs[i + 2], .028, .026), PALE);
    put(r, max(egg(p - uLegs[i + 2] - vec3(0., -.015, .04), vec3(.050, .045, .09)), uLegs[i + 2].y - .052 - p.y), PALE);
  }
  vec3 s = (p - uArms[0]) * uSpine; put(r, max(egg(s - vec3(-.01, .02, 0.), vec3(.095, .075, .09)), -.02 - s.y), HORN);
  #endif
#elif KIND == 3
  float trunk = limb(q, vec3(0., .30, 0.), vec3(0., 1.02, 0.), .215, .20) ; trunk = join(trunk, egg(q - vec3(0., .98, .02), vec3(.255, .25, .235)), .1) - bark(q);
  vec3 f = q - vec3(0., 1.0, .25), g = vec3(abs(f.x), f.yz);
  trunk = carve(trunk, egg(g - vec3(.095, .02, .01), vec3(.055, .048, .07)), .02);
  trunk = carve(trunk, egg(f - vec3(0., -.135 + 4. * f.x * f.x, .0), vec3(.11, .034, .06)), .02);
  put(r, trunk * .8, HIDE); put(r, length(g - vec3(.095, .015, -.045)) - .034, EYE);
  put(r, tail(f, vec3(0., .02, -.01), vec3(0., -.05, .06), vec3(.0, -.06, .11), .035, .022), HIDE + .01);
  put(r, limb(g, vec3(.04, .075, .0), vec3(.16, .115, -.02), .022, .016), LEAF);                          // mossy brows
  for (int i = 0; i < 6; i += 3) {
    float s = i == 0 ? -1. : 1.; vec3 a = uArms[i], b = uArms[i + 1] + vec3(s * .08, .04, 0.), h = uArms[i + 2] + vec3(s * .06, -.02, .02);
    put(r, (join(limb(p, a, b, .085, .07), limb(p, b, h, .07, .085), .04) - bark(p) * .6) * .85, HIDE);
    for (float k = -1.; k < 2.; k++) put(r, limb(p, h, h + vec3(k * .07 + s * .02, -.10, .05), .034, .010), HIDE);
    put(r, foliage(p - a - vec3(s * .05, .10, -.03), .115), LEAF);
    vec3 t = uLegs[i + 2]; put(r, limb(p, uLegs[i] + vec3(s * .05, 0., 0.), t + vec3(s * .05, .02, 0.), .12, .095) - bark(p) * .5, HIDE);
    for (float k = -1.; k < 2.; k++) put(r, limb(p, t + vec3(s * .05, .0, 0.), t + vec3(s * .05 + k * .09, -.03, .13 - .05 * abs(k)), .055, .018), HIDE);
  }
  float top = foliage(q - vec3(0., 1.30, -.04), .235); top = join(top, foliage(vec3(abs(q.x), q.yz) - vec3(.21, 1.20, -.06), .165), .04); top = join(top, foliage(q - vec3(.04, 1.20, -.22), .18), .04); top = join(top, foliage(q - vec3(-.06, 1.47, -.06), .13), .04);
  put(r, top, LEAF); put(r, length(vec3(abs(q.x - .02), q.yz) - vec3(.15, 1.36, .12)) - .032, RINGS);
#elif KIND == 4
  float d = egg(c - vec3(0., .0, -.01), vec3(.225, .225, .235)); d = join(d, egg(c - vec3(0., -.115, .19), vec3(.135, .105, .135)), .09);
  put(r, d, HIDE); put(r, egg(c - vec3(0., -.13, .265), vec3(.115, .075, .075)), PALE);
  #ifdef BEAR
  put(r, egg(m - vec3(.175, .19, -.03), vec3(.075, .075, .045)), HIDE);
  #else
  #ifdef HORNS
  put(r, tail(m, vec3(.16, .12, 0.), vec3(.70, .04, .02), vec3(.62, .66, .14), .105, .008), HORN);
  #else
  put(r, tail(m, vec3(.16, .12, 0.), vec3(.46, .10, .02), vec3(.44, .42, .10), .075, .010), HORN);
  #endif
  put(r, limb(m, vec3(.20, .03, -.04), vec3(.35, -.02, -.06), .05, .02), HIDE + .01);
  #endif
  put(r, egg(m - vec3(.098, .035, .192), vec3(.040, .030, .03)), EYE); put(r, limb(m, vec3(.04, .070, .225), vec3(.15, .115, .185), .024, .018), DARK);
  #ifdef BEAR
  put(r, egg(c - vec3(0., -.085, .335), vec3(.050, .032, .03)), DARK); put(r, limb(m, vec3(.050, -.20, .30), vec3(.048, -.155, .32), .004, .014), HORN);
  #else
  put(r, length(vec2(length((c - vec3(0., -.20, .325)).xy) - .046, c.z - .335)) - .012, RINGS);
  put(r, length(m - vec3(.045, -.115, .335)) - .016, DARK);
  #endif
  vec3 h = c - vec3(0., .13, -.12); float a = atan(h.x, h.y); put(r, (egg(h, vec3(.20, .20, .19)) - .018 * sin(a * 12.)) * .8, MANE);
  vec3 n = q - vec3(0., .80, -.05); put(r, (ring(n, .16, .085) - .018 * sin(atan(n.x, n.z) * 15.)) * .75, MANE);                                           // mane on the shoulders
#elif KIND == 6
  float d = join(egg(c, vec3(.205, .215, .220)), limb(c, vec3(0., -.03, .08), vec3(0., -.165, .330), .135, .092), .06); put(r, d, HIDE);
  put(r, egg(c - vec3(0., -.185, .355), vec3(.098, .080, .075)), PALE); put(r, length(m - vec3(.044, -.160, .418)) - .020, DARK);
  put(r, max(limb(m, vec3(.105, .16, -.03), vec3(.150, .38, .01), .062, .006), abs(m.z + .01) - .040), HIDE + .01);
  put(r, egg(m - vec3(.142, .025, .150), vec3(.046, .040, .045)), EYE); put(r, limb(m, vec3(.07, .085, .195), vec3(.185, .085, .130), .026, .018), DARK);
  float a = atan(c.y, -c.z); vec3 h = vec3(c.x * 1.6, c.yz); put(r, (join(tail(h, vec3(0., .20, .10), vec3(0., .36, -.22), vec3(0., -.02, -.32), .085, .120), limb(h, vec3(0., -.02, -.30), vec3(0., -.36, -.28) + uSway, .120, .050), .04) - .020 * sin(a * 15.)) * .6, MANE);
  put(r, tail(c, vec3(0., .24, .10), vec3(.02, .24, .26), vec3(.05, .06, .28), .055, .010), MANE);
  vec3 b = c - vec3(0., -.115, .235); b.yz = turn(.42) * b.yz; put(r, (length(vec2(length(b.xy) - .118, b.z)) - .016), RAG);
#elif KIND == 7
  float d = join(egg(c, vec3(.240, .210, .220)), egg(m - vec3(.165, -.075, .02), vec3(.115, .085, .10)), .05); d = join(d, limb(c, vec3(0., -.045, .12), vec3(0., -.080, .330), .115, .066), .06); put(r, d, HIDE);
  put(r, egg(c - vec3(0., -.042, .392), vec3(.040, .030, .026)), DARK); put(r, limb(c, vec3(0., -.135, .10), vec3(0., -.170, .290), .066, .038), PALE); put(r, limb(m, vec3(.046, -.105, .330), vec3(.046, -.175, .325), .020, .003), HORN);
  vec3 e = m - vec3(.145, .140, -.04); e.xy = turn(-.30) * e.xy; put(r, carve(max(limb(e, vec3(0.), vec3(0., .27, -.01), .092, .006), max(-.02 - e.y, abs(e.z) - .042)), limb(e, vec3(0., .02, .055), vec3(0., .18, .035), .054, .010), .01), HIDE + .01);
  put(r, egg(m - vec3(.108, .030, .180), vec3(.046, .030, .030)), EYE); put(r, limb(m, vec3(.04, .055, .215), vec3(.165, .110, .165), .026, .018), DARK);
  vec3 n = q - vec3(0., .81, -.03); put(r, (ring(n, .17, .100) - .030 * abs(sin(atan(n.x, n.z) * 7.))) * .65, MANE);
#elif KIND == 8
  float d = join(egg(c, vec3(.225, .200, .225)), limb(c, vec3(0., -.035, .10), vec3(0., -.070, .320), .140, .100), .07); d = join(d, egg(m - vec3(.062, -.020, .385), vec3(.050, .046, .050)), .03); put(r, d, HIDE);
  put(r, limb(c, vec3(0., -.145, .08), vec3(0., -.185, .290), .085, .055), PALE); for (float i = 0.; i < 3.; i++) put(r, limb(m, vec3(.085 - .012 * i, -.105, .25 + .06 * i), vec3(.082 - .012 * i, -.165, .26 + .06 * i), .019, .003), PALE + .01);
  put(r, egg(m - vec3(.125, .050, .175), vec3(.050, .038, .038)), EYE); put(r, limb(m, vec3(.045, .085, .235), vec3(.190, .130, .135), .034, .020), MANE);
  put(r, tail(m, vec3(.095, .150, -.02), vec3(.20, .40, -.06), vec3(.30, .56, -.22), .046, .010), HORN); put(r, limb(m, vec3(.180, .345, -.07), vec3(.37, .42, -.02), .028, .005), HORN); put(r, limb(m, vec3(.115, .23, -.03), vec3(.22, .27, .06), .024, .005), HORN);
  put(r, tail(m, vec3(.085, -.045, .390), vec3(.34, .05, .46), vec3(.42, -.20, .30) + uSway * uHead, .020, .005), RAG);
  for (float i = 0.; i < 4.; i++) put(r, tail(m, vec3(.150, .08 - .075 * i, -.06), vec3(.30, .10 - .09 * i, -.18), vec3(.36 - .03 * i, .18 - .15 * i, -.40) + uSway * uHead * .6, .070, .006), MANE);
  put(r, tail(c, vec3(0., -.19, .24), vec3(0., -.32, .28), vec3(0., -.44, .20) + uSway * uHead, .060, .008), MANE);
#else
  float d = join(egg(c, vec3(.235, .225, .23)), egg(c - vec3(0., -.10, .12), vec3(.13, .12, .15)), .08); put(r, d, HIDE);
  put(r, egg(c - vec3(0., -.045, .165), vec3(.155, .155, .10)), PALE); put(r, limb(c, vec3(0., .03, .25), vec3(0., -.09, .285), .030, .042), RAG);
  put(r, egg(m - vec3(.078, .030, .232), vec3(.034, .030, .022)), EYE); put(r, limb(m, vec3(.02, .080, .235), vec3(.13, .085, .205), .024, .018), HIDE + .01);
  put(r, limb(m, vec3(.055, -.185, .245), vec3(.058, -.135, .268), .014, .003), HORN); put(r, egg(m - vec3(.235, .0, -.01), vec3(.04, .055, .03)), PALE);
  float a = atan(c.x, c.y); vec3 h = c - vec3(0., .05, -.08); put(r, (egg(h, vec3(.275, .27, .20)) - .020 * sin(a * 15.)) * .75, MANE);
  put(r, join(egg(q - vec3(0., .64, 0.), vec3(.215, .17, .165)), egg(q - vec3(0., .46, .01), vec3(.16, .14, .14)), .1) - .006 * sin(q.y * 60. + sin(q.x * 40.)), HIDE);
  for (int i = 0; i < 6; i += 3) {
    put(r, join(limb(p, uArms[i], uArms[i + 1], .085, .075), limb(p, uArms[i + 1], uArms[i + 2], .080, .090), .03), HIDE); put(r, length(p - uArms[i + 2]) - .085, PALE);
    put(r, limb(p, uLegs[i], uLegs[i + 1], .085, .07), HIDE); put(r, limb(p, uLegs[i + 1], uLegs[i + 2], .07, .06), HIDE); put(r, max(egg(p - uLegs[i + 2] - vec3(0., -.02, .04), vec3(.075, .05, .11)), uLegs[i + 2].y - .052 - p.y), PALE);
  }
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 c = headOf(p), q = chestOf(p), s = vec3(abs(c.x), c.yz);
  if (m < HIDE + .5) {
#if KIND == 1
    vec3 k = uHide; if (q.z > .02 && length((q.xy - vec2(0., .52)) / vec2(.115, .13)) < 1. && q.y < .68) k = uPale;
    if (c.z > .05 && length(c) < .36) {
      vec2 e = s.xy - vec2(.115, .015); e = mat2(.97, -.26, .26, .97) * e; float l = length(e / vec2(.070, .062));
      if (uEyes > .5) { if (abs(e.y) < .010 && abs(e.x) < .06) k = uDark; }
      else { if (l < 1.12) k = uDark; if (l < 1. && e.y < .036) { k = uEyeLight; if (length((e + vec2(.010, 0.)) / vec2(.020, .034)) < 1.) k = uDark; if (length(e - vec2(-.018, .020)) < .013) k = vec3(1.); } }
      float grin = abs(c.y + .150 - 2.6 * c.x * c.x); if (grin < .020 && s.x < .135) k = grin < .012 ? (fract(c.x * 22.) < .82 ? vec3(.98, .95, .84) : uDark) : uDark;
    }
    if (m > HIDE + .005 && n.z > .1) k = mix(k, uPale, .5);
    return Paint(k, .15, 0., .25);
#elif KIND == 3
    float a = atan(q.x, q.z), g = sin(a * 11. + sin(q.y * 14.) * 1.2); vec3 k = mix(uHide * .62, uHide * 1.1, smoothstep(-.7, .3, g)); k = mix(k, uLeaf * .9, smoothstep(.60, .72, clouds(p.xy * 9. + p.z * 5.)) * .8);
    vec3 f = q - vec3(0., 1., .25); if (length((vec2(abs(f.x), f.y) - vec2(.095, .02)) / vec2(.062, .055)) < 1. && q.z > 0. || length((f.xy - vec2(0., -.135 + 4. * f.x * f.x)) / vec2(.115, .038)) < 1. && q.z > .1) k = uDark;
    return Paint(k, 0., 0., 0.);
#elif KIND == 8
    vec2 g = vec2(atan(c.x, c.z + .1) * 6., c.y * 17.); g.x += .5 * mod(floor(g.y), 2.); return Paint(uHide * (.78 + .42 * smoothstep(.5, .1, length(fract(g) - .5 + vec2(0., .2)))), .5, 0., .1);
#else
    return Paint(uHide * (1. + .12 * sin(p.x * 70. + p.y * 40.) * sin(p.y * 60.)), .05, 0., .2);
#endif
  }
  if (m < PALE + .5) {
    vec3 k = uPale;
#if KIND == 2
    if (length(c) < .34 && c.z > 0.) { if (length((s.xy - vec2(.098, -.035)) / vec2(.064, .068)) < 1. || length((c.xy - vec2(0., -.105)) / vec2(.020, .030)) < 1.) k = uDark; if (c.y < -.155 && c.y > -.195 && s.x < .085) k = fract(c.x * 26.) < .22 || abs(c.y + .175) < .004 ? uDark : uPale * 1.05; }
    else k *= mix(.82, 1., noise(p.xy * 30.));
#elif KIND == 5
    if (c.z > .1 && s.x > .045 && c.y < .02 && c.y > -.14) k = mix(k, uDark, step(.45, fract(s.x * 22. + c.y * 6.)) * .6);
#endif
    return Paint(k, .12, 0., .4);
  }
  if (m < HORN + .5) return Paint(KIND == 2 ? uHorn * mix(.7, 1.05, noise(c.xy * 26.)) : mix(uHorn, uDark, smoothstep(.1, .0, abs(fract(length(c) * 17.) - .5)) * .35), KIND == 2 ? .7 : .5, 0., 0.);
  if (m < RAG + .5) { vec3 k = uRag * (1. - .35 * step(.62, noise(p.xy * 24. + p.z * 9.))); return Paint(k, 0., 0., .1); }
  if (m < EYE + .5) return Paint(uEyeLight, 0., 1., 1.);
  if (m < DARK + .5) return Paint(uDark, .2, 0., .2);
  if (m < LEAF + .5) { float g = noise(p.xy * 38.) * .5 + noise(p.zy * 36. + 9.) * .5; return Paint(mix(uLeaf * .66, uLeaf * 1.28, smoothstep(.3, .7, g + n.y * .2)), 0., 0., .2); }
  if (m < MANE + .5) return Paint(uDark * mix(.85, 1.5, smoothstep(-.5, .9, sin(atan(c.x, c.y) * 15.))), .1, 0., .2);
  if (m < RINGS + .5) return Paint(KIND == 3 ? uRag : vec3(.98, .76, .30), 1., KIND == 3 ? .4 : 0., 0.);
  return Paint(uRag, 0., 0., .2);
}
