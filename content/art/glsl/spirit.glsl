// Spirits without legs or without flesh, on the skeleton of people. KIND 1 a ghost in white, 2 the remains of a dragon,
// 3 a whirlwind, 4 a lantern, 5 a man cut out of paper.

uniform vec3 uVeil, uDepth, uShine, uTress, uEyeLight; // body, its darker part, its shine, hair or ornaments, eyes

const float VEIL = 60., TRESS = 61., EYE = 62., SKIN = 63., GILT = 64., WISP = 65., BONE = 66.;

/** A body that thins out into a curl above the ground. */
float train(vec3 p, float wide) {
  vec3 w = uWaist, k = vec3(w.x, .30, w.z - .03) + uSway * .5, e = vec3(w.x + .05, .13, w.z - .20) + uSway * 1.3; float beat = .03 * sin(uPhase * 2. * PI);
  float d = join(limb(p, w, k, wide * .72, wide), tail(p, k, k + vec3(0., -.16, 0.), e + vec3(beat, 0., 0.), wide * .95, .055), .05);
  d = join(d, limb(p, e + vec3(beat, 0., 0.), e + vec3(.11 - beat, .05, -.11), .055, .006), .03);
  return d - .012 * sin(atan(p.x - w.x, p.z - w.z) * 9. + p.y * 9. + uPhase * 2. * PI) * smoothstep(.46, .25, p.y);
}

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 q = chestOf(p), c = headOf(p), m = vec3(abs(c.x), c.yz), w = uSway * uHead; float beat = uPhase * 2. * PI;
#if KIND == 1
  put(r, join(egg(c, vec3(.245, .240, .240)), egg(c - vec3(0., -.135, .075), vec3(.115, .115, .135)), .12), SKIN);
  float a = atan(c.x, c.z), cap = egg(c - vec3(0., .025, -.02), vec3(.285, .280, .285)) - .006 * sin(a * 15.);
  cap = max(cap, min(c.z + .02, 9.) > 0. ? -max(abs(c.x + .015) - .02 - .62 * (.235 - c.y), -c.z) : -9.); put(r, max(cap, -.16 - c.y) * .8, TRESS);
  for (float s = -1.; s < 2.; s += 2.) put(r, tail(c, vec3(s * .23, .08, .09), vec3(s * .31, -.20, .11), vec3(s * .22, -.52, .13) + w * .8, .066, .014), TRESS);
  vec3 h = vec3(c.x * .60, c.yz); put(r, (tail(h, vec3(0., -.02, -.15), vec3(0., -.35, -.27) + w * .5, vec3(0., -.72, -.24) + w * 1.7, .150, .035) + .010 * sin(c.x * 55.)) * .8, TRESS);
  put(r, join(egg(q - vec3(0., .64, 0.), vec3(.150, .120, .110)), limb(q, vec3(0., .46, 0.), vec3(0., .60, 0.), .105, .115), .06), VEIL); put(r, train(p, .175) * .8, VEIL);
  put(r, limb(q, vec3(0., .72, 0.), vec3(0., .84, 0.), .055, .05), SKIN); vec3 b = q - vec3(0., .475, 0.); put(r, (length(vec2(length(b.xz) - .110, b.y * .5)) - .022) * .9, WISP);
  for (int i = 0; i < 6; i += 3) {
    vec3 a = uArms[i], e = uArms[i + 1], h = uArms[i + 2], f = normalize(h - e), z = h - f * .04 + vec3(0., -.27, -.03) + uSway * .7;
    float sleeve = join(limb(p, a, e, .062, .070), limb(p, e, h - f * .05, .070, .092), .03); sleeve = join(sleeve, limb(p, h - f * .06, z, .080, .016), .05); put(r, max(sleeve, dot(p - h, f) + .02), VEIL + .01);
    for (float k = -1.; k < 2.; k++) put(r, limb(p, h, h + f * .06 + vec3(k * .026, -.055, 0.), .024, .007), SKIN);
  }
#elif KIND == 2
  c -= vec3(0., -.02, .02); m = vec3(abs(c.x), c.yz); float d = join(egg(c, vec3(.215, .185, .215)), egg(c - vec3(0., -.065, .205), vec3(.125, .085, .165)), .08); d = join(d, egg(m - vec3(.070, -.015, .315), vec3(.044, .042, .05)), .03);
  d = carve(d, egg(m - vec3(.112, .030, .175), vec3(.058, .042, .06)), .02); put(r, d, BONE); put(r, egg(m - vec3(.108, .030, .150), vec3(.046, .032, .040)), EYE);
  put(r, limb(c, vec3(0., -.15, .05), vec3(0., -.185, .25), .080, .040), BONE); for (float k = 0.; k < 3.; k++) put(r, limb(m, vec3(.095 - .014 * k, -.100, .20 + .06 * k), vec3(.090 - .014 * k, -.165, .215 + .06 * k), .020, .003), GILT);
  put(r, tail(m, vec3(.10, .13, -.04), vec3(.20, .34, -.10), vec3(.30, .44, -.30), .050, .008), GILT); put(r, limb(m, vec3(.185, .285, -.10), vec3(.34, .32, -.04), .030, .005), GILT);
  put(r, tail(m, vec3(.09, -.05, .34), vec3(.32, .02, .40), vec3(.36, -.20 + .04 * sin(beat), .26) + w, .016, .005), WISP);
  for (float k = 0.; k < 4.; k++) put(r, tail(m, vec3(.13, .08 - .07 * k, -.08), vec3(.27, .10 - .09 * k, -.20), vec3(.30 - .03 * k, .16 - .14 * k + .02 * sin(beat + k), -.42) + w * .6, .062, .006), WISP);
  put(r, (join(egg(q - vec3(0., .62, 0.), vec3(.165, .155, .130)), limb(q, vec3(0., .70, 0.), vec3(0., .92, -.03), .105, .10), .06) - .006 * sin(q.y * 70.)) * .9, VEIL); put(r, train(p, .165) * .8, VEIL);
  for (float k = 0.; k < 4.; k++) { vec3 s = vec3(0., .86 - .13 * k, -.11 - .012 * k); put(r, limb(q, s, s + vec3(0., .06, -.15) + uSway * .4, .046, .004), WISP); }
  for (int i = 0; i < 6; i += 3) {
    vec3 a = uArms[i], e = uArms[i + 1], h = uArms[i + 2], f = normalize(h - e); put(r, join(limb(p, a, e, .070, .052), limb(p, e, h, .052, .062), .02), VEIL + .01);
    for (float k = -1.; k < 2.; k++) put(r, limb(p, h, h + f * .11 + vec3(k * .060, -.02, 0.), .032, .004), GILT);
  }
#elif KIND == 3
  float y = clamp(p.y, .03, 1.22), t = y / 1.22; vec2 mid = mix(vec2(.03, -.03), mix(uWaist.xz, uHeadAt.xz, smoothstep(.4, 1., y)), smoothstep(0., .5, y)) + .05 * (1. - t) * vec2(sin(beat + y * 7.), cos(beat + y * 7.));
  vec2 v = p.xz - mid; float a = atan(v.x, v.y), R = .045 + .31 * pow(t, 1.25), turn_ = a + y * 13. + beat;
  float d = length(v) - R - (.020 + .035 * t) * (1. - abs(sin(turn_ * 1. ))) * 1.2; d = max(d, abs(p.y - .625) - .595 - .035 * sin(turn_)); put(r, d * .52, VEIL);
  vec3 u = p - vec3(mid.x, 1.20, mid.y); put(r, (ring(u, .27, .062) - .018 * sin(a * 3. + beat)) * .7, WISP); put(r, limb(p, vec3(mid.x, 1.16, mid.y), vec3(mid.x, 1.42, mid.y - .06) + uSway, .150, .006), VEIL + .01);
  vec3 o = vec3(abs(c.x), c.yz) - vec3(.125, -.060, .290); o.xy = turn(-.38) * o.xy; put(r, egg(o, vec3(.086, .052, .070)), EYE); put(r, egg(o + vec3(0., 0., .025), vec3(.118, .082, .070)), BONE); put(r, egg(c - vec3(0., -.235, .255), vec3(.095, .040, .060)), BONE);
  for (float i = 0.; i < 2.; i++) { vec3 g = p - vec3(mid.x, .26 + .32 * i, mid.y); g.xy = turn(.22 - .40 * i) * g.xy; float b = fract((atan(g.x, g.z) + beat) / (2. * PI) + .5 * i), w = .045 * b * smoothstep(1., .93, b); put(r, (ring(g * vec3(1., .55, 1.), .30 + .10 * i, .002 + w)) * .62, WISP); }
  for (float i = 0.; i < 5.; i++) { float b = i * 1.2566 - beat * .2 * 1., h = .22 + .19 * i; vec3 g = abs(p - vec3(mid.x + cos(b) * (.26 + .26 * h), h, mid.y + sin(b) * (.26 + .26 * h))); put(r, (g.x * 1.3 + g.y * .9 + g.z * 1.3 - .048) * .5, GILT); }
#elif KIND == 4
  c.y += .06; m.y += .06; float a = atan(c.x, c.z), d = egg(c, vec3(.345, .300, .345)) - .010 * abs(sin(a * 8.)); d = carve(d, egg(c - vec3(0., -.115, .33), vec3(.160, .070 + .03 * sin(beat), .13)), .01); put(r, d * .85, VEIL);
  put(r, egg(c - vec3(0., -.10, .08), vec3(.20, .12, .14)), EYE + .01); put(r, tail(c, vec3(0., -.14, .22), vec3(.0, -.17, .46), vec3(.04 * sin(beat), -.40, .42) + w * .5, .058, .040), TRESS);
  for (float s = -1.; s < 2.; s += 2.) { vec3 k = c - vec3(0., s * .275, 0.); put(r, disc(k, .165, .030) - .012, GILT); }
  put(r, length(vec2(length(c.xy - vec2(0., .37)) - .070, c.z)) - .014, GILT); put(r, limb(c, vec3(0., .43, 0.), vec3(.0, .56, -.04), .014, .012), GILT);
  for (float i = 0.; i < 5.; i++) { float b = i * 1.2566 + .3; vec3 o = vec3(cos(b) * .085, -.30, sin(b) * .085); put(r, limb(c, o, o + vec3(cos(b) * .03, -.26, sin(b) * .03) + w * 1.4 + vec3(.03 * sin(beat + b), 0., 0.), .022, .034), TRESS); }
  for (int i = 0; i < 6; i += 3) { float s = i == 0 ? -1. : 1.; vec3 h = uArms[i + 2] + vec3(s * .20, .12 + .03 * sin(beat + s), .03); put(r, join(length(p - h) - .070, limb(p, h, h + vec3(.03 * sin(beat + s), .20, -.04) + uSway * .6, .062, .004), .03), WISP); }
#else
  float thin = .013; vec3 z = uSpine[2]; q.z += .10 * q.x * q.x; c.z += .25 * c.x * c.x;
  vec2 h = abs(c.xy); float d = min(length(c.xy * vec2(1., 1.08)) - .255, max(h.x - .085 - .30 * (c.y - .22), abs(c.y - .29) - .075)); put(r, max(d, abs(c.z) - thin) * .85, VEIL);
  h = abs(q.xy); d = max(h.x - .135 - .34 * max(.70 - q.y, 0.) , max(q.y - .79, .20 + .022 * sin(q.x * 60.) - q.y)); put(r, max(d * .9, abs(q.z - .025) - thin) * .85, VEIL + .01);
  for (int i = 0; i < 6; i += 3) {
    float s = i == 0 ? -1. : 1.; vec3 a = uArms[i], e = uArms[i + 1] + vec3(s * .08, .04, 0.), b = uArms[i + 2] + vec3(s * .09, .03, 0.); vec3 g = normalize(cross(b - a, cross(z, b - a)) + 1e-4);
    put(r, max(min(limb(p, a, e, .075, .085), limb(p, e, b, .085, .115)), abs(dot(p - a, g)) - thin * 1.6) * .8, VEIL + .02);
    put(r, max(limb(p, uLegs[i], uLegs[i + 2] + vec3(0., -.02, 0.), .070, .078), abs(dot(p - uLegs[i], normalize(cross(uLegs[i + 2] - uLegs[i], vec3(1., 0., 0.))))) - thin) * .85, VEIL + .02);
  }
#endif
  return r;
}

float stroke(vec2 v, vec2 a, vec2 b, float w) { vec2 p = v - a, d = b - a; return smoothstep(w + .006, w - .004, length(p - d * clamp(dot(p, d) / dot(d, d), 0., 1.))); }

Paint paint(float m, vec3 p, vec3 n) {
  vec3 c = headOf(p), q = chestOf(p); vec2 s = vec2(abs(c.x), c.y); float beat = uPhase * 2. * PI;
  if (m > EYE - .5 && m < EYE + .5) return Paint(m > EYE + .005 ? uEyeLight * .9 : uEyeLight, 0., 1., 1.);
#if KIND == 1
  if (m < VEIL + .5) { float low = smoothstep(.42, .06, p.y + .04 * sin(atan(p.x, p.z) * 6.)); vec3 k = mix(uVeil, uDepth, smoothstep(0., .55, low)); k = mix(k, uShine, smoothstep(.55, 1., low)); if (m < VEIL + .005 && q.z > 0. && q.y > .5 && abs(abs(q.x) - (q.y - .5) * .42) < .016) k = uDepth; return Paint(k, 0., .15 + .7 * low, .5); }
  if (m < TRESS + .5) return Paint(uTress * (1. + .35 * sin(c.x * 55. + c.y * 6.)), .25, 0., .2);
  if (m < SKIN + .5) {
    vec3 k = uVeil * vec3(.93, .96, 1.);
    if (c.z > .05 && length(c) < .40) { vec2 e = s - vec2(.100, -.035); e = mat2(.97, .22, -.22, .97) * e; float l = length(e / vec2(.062, .056)); if (l < 1.) k = uTress * .7; if (length(e / vec2(.026, .024)) < 1. && uEyes < .5) return Paint(uEyeLight, 0., 1., 1.); if (length(vec2(c.x, c.y + .165) / vec2(.036, .030)) < 1.) k = uTress * .8; if (e.y < -.03 && abs(e.x - .004) < .011 && e.y > -.135) k = mix(k, uDepth * .7, .7); }
    return Paint(k, 0., .12, .8);
  }
  return Paint(uShine, .1, .3, .2);
#elif KIND == 2
  if (m < VEIL + .5) { float low = smoothstep(.44, .06, p.y); vec2 g = vec2(atan(q.x, q.z) * 4., q.y * 17.); g.x += .5 * mod(floor(g.y), 2.); vec3 k = mix(uVeil * .7, uVeil * 1.3, smoothstep(.5, .15, length(fract(g) - .5 + vec2(0., .15)))); k = mix(k, uDepth, low); k = mix(k, uShine, smoothstep(.5, 1., low)); return Paint(k, .35, .15 + .75 * low, .2); }
  if (m > BONE - .5) return Paint(uTress * mix(.72, 1.06, noise(c.xy * 16. + c.z * 12.)), .25, .08, .2);
  if (m > WISP - .5) return Paint(mix(uShine, uDepth, smoothstep(.25, .5, length(c - vec3(0., 0., -.02)))), 0., .8, .5);
  return Paint(uTress * .62, .5, 0., 0.);
#elif KIND == 3
  if (m < VEIL + .5) { float y = p.y, a = atan(p.x, p.z) + y * 13. + beat, k = abs(sin(a)); vec3 t = mix(mix(uVeil, vec3(1.), .4), uDepth, smoothstep(.25, .95, k)); return Paint(mix(t, uTress, .55 * smoothstep(.35, .02, y)), .2, .25, .5); }
  if (m > BONE - .5) return Paint(uDepth * .35, 0., 0., .2);
  if (m > WISP - .5) return Paint(mix(uVeil, uShine, smoothstep(-.4, .9, n.y)), .2, .3, .5);
  return Paint(uTress, .5, .1, 0.);
#elif KIND == 4
  c.y += .06; s.y += .06;
  if (m < VEIL + .5) {
    float a = atan(c.x, c.z), rib = abs(sin(a * 8.)); vec3 k = mix(uVeil * .55, mix(uVeil, uShine, smoothstep(.26, -.15, abs(c.y)) * .55), smoothstep(.04, .25, rib)); float glow = .45;
    vec2 e = s - vec2(.125, .055); e = mat2(.90, -.44, .44, .90) * e; if (c.z > 0.) { if (length(e / vec2(.085, .052)) < 1.) k = uDepth; if (length(e / vec2(.066, .036)) < 1. && uEyes < .5) { k = length(e / vec2(.018, .030)) < 1. ? uDepth : uEyeLight; glow = 1.; } if (abs(e.y - .083) < .015 && abs(e.x) < .085) k = uDepth; if (length((c.xy - vec2(0., -.115)) / vec2(.178, .092)) < 1.) k = uDepth; }
    return Paint(k, .1, glow, .6);
  }
  if (m < TRESS + .5) return Paint(uTress, .15, .15, .3);
  if (m > WISP - .5) return Paint(mix(uEyeLight, uShine, smoothstep(-.3, .8, n.y)), 0., 1., 1.);
  return Paint(vec3(.96, .74, .30), 1., 0., 0.);
#else
  vec3 k = uVeil * (.92 + .12 * noise(p.xy * 30.)); float red = 0.;
  if (m < VEIL + .005) {
    red = line(length(c.xy * vec2(1., 1.08)) - .222, .008); if (c.z > 0.) { red = max(red, stroke(s, vec2(.055, .055), vec2(.150, .105), .014)); if (uEyes < .5) red = max(red, smoothstep(.040, .032, length((s - vec2(.098, -.010)) * vec2(1., .85)))); red = max(red, stroke(s, vec2(0., -.115), vec2(.085, -.085), .012)); if (length(s - vec2(.165, -.075)) < .040) k = mix(k, uTress, .6); }
  } else if (m < VEIL + .015) {
    vec2 v = q.xy; float side = abs(v.x) - .135 - .34 * max(.70 - v.y, 0.); red = max(line(side + .026, .006), line(v.y - .235, .006));
    red = max(red, max(stroke(v, vec2(0., .72), vec2(0., .30), .012), max(stroke(v, vec2(-.085, .655), vec2(.085, .655), .012), stroke(abs(v - vec2(0., .52)) * vec2(1., 1.), vec2(.0, .055), vec2(.075, .0), .012)))); red = max(red, max(stroke(v, vec2(-.09, .385), vec2(.09, .385), .012), line(length(v - vec2(0., .31)) - .036, .010)));
  }
  return Paint(mix(k, uDepth, red), 0., .12, .6);
#endif
}
