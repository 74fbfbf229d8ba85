// Four-legged beasts along +z, on one frame. KIND 1 boar, 2 snow wolf, 3 stone lion, 4 rhinoceros in ice, 5 dog of bones,
// 6 hound with fire in it.

#include animal

// Where the head is, how far it dips and reaches in an attack; the legs' height, thickness, distance, front and rear.
#if KIND == 1
const vec3 HEAD = vec3(0., .36, .37); const float DIP = .07, REACH = .17, HIP = .28, THICK = .062, WIDE = .100, FRONT = .15, REAR = -.22;
#elif KIND == 2
const vec3 HEAD = vec3(0., .56, .46); const float DIP = .10, REACH = .22, HIP = .36, THICK = .074, WIDE = .105, FRONT = .19, REAR = -.25;
#elif KIND == 3
const vec3 HEAD = vec3(0., .60, .26); const float DIP = .02, REACH = .17, HIP = .30, THICK = .090, WIDE = .130, FRONT = .15, REAR = -.20;
#elif KIND == 4
const vec3 HEAD = vec3(0., .40, .46); const float DIP = .10, REACH = .17, HIP = .30, THICK = .100, WIDE = .150, FRONT = .18, REAR = -.26;
#elif KIND == 6
const vec3 HEAD = vec3(0., .56, .38); const float DIP = .07, REACH = .22, HIP = .36, THICK = .082, WIDE = .120, FRONT = .17, REAR = -.25;
#else
const vec3 HEAD = vec3(0., .58, .36); const float DIP = .05, REACH = .22, HIP = .40, THICK = .040, WIDE = .095, FRONT = .16, REAR = -.24;
#endif
const bool BONES = KIND == 5;

float rise() { return .03 * abs(sin(TURN)) * uMove + .01 * uBreath - .03 * uHurt; }
vec3 head() { return HEAD + vec3(0., rise() + .01 * uBreath - DIP * uStrike, REACH * uStrike - .06 * uHurt); }
/** A place as the head sees it: it nods when it strikes, and is thrown back when hurt. */
vec3 faceOf(vec3 p) { vec3 c = p - head(); c.yz = turn(-.25 * uStrike + .25 * uHurt) * c.yz; return c; }

/** Four legs that step crosswise. */
void legs(inout vec2 r, vec3 p, float leg, float paw) {
  for (float s = -1.; s < 2.; s += 2.) for (float z = -1.; z < 2.; z += 2.) {
    float w = TURN + (s * z > 0. ? 0. : PI), lift = max(0., cos(w)) * uMove, t = z > 0. ? THICK : THICK * 1.18;
    vec3 top = vec3(s * WIDE, HIP + rise(), z > 0. ? FRONT : REAR), foot_ = vec3(s * (WIDE + .012), .05 + .09 * lift, top.z + .14 * sin(w) * uMove + (z > 0. ? .10 * uStrike : 0.));
    vec3 knee = mix(top, foot_, .5) + vec3(0., 0., z > 0. ? .02 : -.05);
    put(r, join(limb(p, top, knee, t, t * .68), limb(p, knee, foot_, t * .66, t * .62), .03), leg);
    if (BONES) put(r, length(p - knee) - .042, leg);
    put(r, max(egg(p - foot_ - vec3(0., -.012, .025), vec3(.046, .042, .056) + THICK * vec3(.2, 0., .2)), -p.y + .002), paw);
  }
}

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 h = head(), c = faceOf(p), m = vec3(abs(c.x), c.yz), b = p - vec3(0., rise(), 0.); float i, d;
  float sway = .08 * sin(TURN) * uMove + .04 * uBreath, open = max(uStrike, 0.);
  legs(r, p, BONES ? PALE : HIDE, KIND == 2 || BONES ? PALE : KIND == 3 ? HIDE : DARK);
#if KIND == 1
  d = join(egg(b - vec3(0., .36, -.16), vec3(.175, .18, .22)), egg(b - vec3(0., .43, .08), vec3(.195, .245, .22)), .12); d = join(d, limb(b, vec3(0., .40, .14), h + vec3(0., .02 - rise(), -.08), .165, .130), .06);
  put(r, d, HIDE);
  d = join(egg(c, vec3(.170, .170, .18)), limb(c, vec3(0., -.03, .10), vec3(0., -.075, .245), .115, .076), .06);
  put(r, d, HIDE + .01); put(r, egg(c - vec3(0., -.080, .315), vec3(.088, .074, .034)), MARK);
  put(r, tail(m, vec3(.070, -.135, .19), vec3(.230, -.175, .27), vec3(.185, .085, .34), .042, .006), PALE);
  put(r, limb(m, vec3(.120, .115, -.05), vec3(.205, .245, -.09), .060, .010), DARK);
  vec3 s = nth(b, vec3(0., .64, .22), vec3(0., .50, -.28), 6., i); put(r, limb(s, vec3(0.), vec3(0., .125 - .010 * i, -.07), .052, .006) * .8, DARK);
  put(r, tail(b, vec3(0., .42, -.36), vec3(sway, .46, -.48), vec3(sway * 1.6, .34, -.50), .020, .014), HIDE);
#elif KIND == 2
  d = join(egg(b - vec3(0., .43, .15), vec3(.165, .185, .20)), egg(b - vec3(0., .41, -.20), vec3(.125, .145, .19)), .14); put(r, d, HIDE);
  vec3 n = b - mix(vec3(0., .50, .20), h - vec3(0., rise(), 0.), .45) - vec3(0., .0, -.04); n.yz = turn(.65) * n.yz; float a = atan(n.x, n.y);
  put(r, (egg(n, vec3(.255, .275, .185)) - .050 * abs(sin(a * 5.5 + 3. * n.z)) - .012 * sin(a * 17.)) * .65, MARK);
  d = join(egg(c, vec3(.175, .145, .165)), egg(m - vec3(.125, -.055, .0), vec3(.085, .060, .08)), .05);
  d = join(d, limb(c, vec3(0., -.040, .10), vec3(0., -.060, .265), .085, .050), .05); put(r, d, HIDE + .01);
  put(r, egg(c - vec3(0., -.032, .308), vec3(.028, .022, .02)), DARK); put(r, limb(c, vec3(0., -.10, .08), vec3(0., -.11 - .08 * open, .235 - .03 * open), .05, .026), PALE);
  put(r, limb(m, vec3(.105, .105, -.03), vec3(.165, .275, -.08), .058, .005), HIDE);
  vec3 z = vec3(sway, .34 + .12 * uStrike, -.66); put(r, join(tail(p, vec3(0., .46 + rise(), -.33), vec3(sway * .5, .44, -.52), z, .060, .115), limb(p, z, z + vec3(sway, -.04, -.22), .115, .006), .04), TAIL);
#elif KIND == 3
  d = join(egg(b - vec3(0., .38, .08), vec3(.190, .200, .19)), egg(b - vec3(0., .34, -.18), vec3(.170, .165, .18)), .10); put(r, d, HIDE);
  vec3 n = c - vec3(0., -.01, -.09), u = normalize(n); // curls in rows about the head
  float row = floor(acos(clamp(u.z, -1., 1.)) * 3.6), turnAt = atan(u.x, u.y) * (row < 4. ? 1.91 : 1.27) + row * .5 * PI;
  put(r, (egg(n, vec3(.285, .280, .235)) - .040 * abs(sin(turnAt * 1.57)) * abs(sin(acos(clamp(u.z, -1., 1.)) * 3.6 * PI))) * .62, MARK);
  d = join(egg(c - vec3(0., .02, .06), vec3(.185, .165, .165)), egg(m - vec3(.075, -.045, .195), vec3(.095, .070, .075)), .04);
  d = join(d, egg(m - vec3(.080, .095, .185), vec3(.075, .036, .05)), .03); put(r, d, HIDE + .01);
  put(r, egg(c - vec3(0., .005, .262), vec3(.058, .040, .036)), DARK);
  put(r, egg(c - vec3(0., -.135 - .05 * open, .125), vec3(.120, .050, .115)), HIDE); put(r, limb(m, vec3(.062, -.085, .235), vec3(.062, -.135, .225), .020, .006), PALE);
  put(r, limb(b, vec3(0., .30, .265), vec3(0., .295, .27), .060, .060), GOLD); vec3 k = b - vec3(0., .40, .10); k.yz = turn(.55) * k.yz; put(r, ring(k, .200, .030), EYE);
  vec3 z = vec3(sway, .70, -.44); put(r, tail(p, vec3(0., .40, -.33), vec3(0., .46, -.48), z, .042, .05), HIDE); for (float j = -1.; j < 2.; j++) put(r, tail(p, z, z + vec3(j * .12, .10, -.03), z + vec3(j * .10, .24 - .06 * abs(j), .05), .085, .020), MARK);
#elif KIND == 4
  d = join(egg(b - vec3(0., .43, .06), vec3(.235, .235, .25)), egg(b - vec3(0., .41, -.20), vec3(.225, .220, .24)), .10); d = join(d, limb(b, vec3(0., .42, .16), h + vec3(0., .02 - rise(), -.06), .180, .140), .06); put(r, d, HIDE);
  put(r, max(egg(b - vec3(0., .45, .07), vec3(.262, .255, .15)), .40 - b.y), TAIL); put(r, max(egg(b - vec3(0., .43, -.26), vec3(.250, .240, .15)), .38 - b.y), TAIL); // plates
  d = join(egg(c - vec3(0., .03, -.02), vec3(.160, .160, .18)), limb(c, vec3(0., -.02, .08), vec3(0., -.075, .235), .130, .105), .08); put(r, d, HIDE + .01);
  put(r, tail(c, vec3(0., .00, .27), vec3(0., .10, .40), vec3(0., .36, .40), .078, .004), MARK); put(r, tail(c, vec3(0., .10, .13), vec3(0., .16, .19), vec3(0., .26, .19), .052, .004), MARK);
  put(r, limb(m, vec3(.115, .150, -.08), vec3(.175, .250, -.10), .045, .016), HIDE);
  vec3 s = nth(b, vec3(0., .68, .12), vec3(0., .64, -.32), 2., i), g = vec3(abs(b.x), b.yz) - vec3(.150, .60, -.10); s.yz = turn(.3) * s.yz; put(r, gem(s, vec3(.085, .235 - .03 * i, .085)), MARK);
  g.xy = turn(.6) * g.xy; float q; g = nth(g, vec3(0., 0., .13), vec3(0., 0., -.13), 1., q); put(r, gem(g, vec3(.065, .17, .065)), MARK);
  put(r, tail(p, vec3(0., .46, -.42), vec3(sway, .40, -.52), vec3(sway * 1.5, .24, -.50), .026, .018), HIDE);
#elif KIND == 6
  d = join(egg(b - vec3(0., .43, .12), vec3(.200, .195, .20)), egg(b - vec3(0., .41, -.20), vec3(.135, .145, .19)), .13); put(r, join(d, limb(b, vec3(0., .46, .18), h - vec3(0., rise() + .03, .07), .165, .140), .08), HIDE);
  d = join(egg(c, vec3(.180, .155, .160)), egg(m - vec3(.130, -.065, .0), vec3(.080, .070, .09)), .05);
  d = join(d, limb(c, vec3(0., -.030, .10), vec3(0., -.050, .240), .105, .082), .04); put(r, join(d, egg(m - vec3(.060, -.095, .215), vec3(.045, .055, .060)), .03), HIDE + .01);
  put(r, egg(c - vec3(0., -.010, .318), vec3(.038, .028, .024)), DARK); put(r, limb(c, vec3(0., -.10, .06), vec3(0., -.135 - .09 * open, .205 - .03 * open), .065, .045), HIDE); put(r, limb(m, vec3(.050, -.125, .255), vec3(.052, -.195, .250), .019, .003), PALE);
  put(r, limb(m, vec3(.115, .105, -.03), vec3(.185, .225, -.10), .060, .008), DARK);
  vec3 k = b - mix(vec3(0., .46, .18), h - vec3(0., rise() + .03, .07), .35); k.yz = turn(.8) * k.yz; put(r, ring(k, .170, .030), TAIL); float t = atan(k.x, k.z), each = PI / 4.; t = mod(t + each * .5, each) - each * .5; k = vec3(length(k.xz) * vec2(cos(t), sin(t)), k.y); put(r, limb(k, vec3(.18, 0., 0.), vec3(.275, 0., 0.), .032, .004) * .8, TAIL); // a collar with thorns
  vec3 s = nth(b, vec3(0., .58, .08), vec3(0., .54, -.32), 4., i); float f = .5 + .5 * sin(i * 2.4 + TURN + 3. * uBreath); put(r, tail(s, vec3(0.), vec3(0., .11 + .04 * f, -.03), vec3(0., .17 + .08 * f, -.13), .060, .004) * .8, MARK);
  vec3 z = vec3(sway, .62 + .08 * uStrike, -.60); put(r, tail(p, vec3(0., .46 + rise(), -.34), vec3(sway * .5, .44, -.54), z, .040, .036), HIDE); put(r, tail(p, z, z + vec3(sway * .5, .14, -.05), z + vec3(.03 * f, .30 + .05 * f, .03), .085, .004), MARK);
#else
  put(r, tail(b, vec3(0., .50, .24), vec3(0., .55, .0), vec3(0., .47, -.28), .036, .036), PALE);
  vec3 s = nth(b, vec3(0., .56, .18), vec3(0., .54, -.26), 5., i); put(r, limb(s, vec3(0., 0., 0.), vec3(0., .075, -.025), .028, .008), PALE);
  s = nth(b - vec3(0., .40, 0.), vec3(0., 0., .20), vec3(0., 0., -.10), 4., i); s.z += s.y * .25; vec2 e = vec2(length(s.xy * vec2(1., .86)) - .135 + .008 * i, s.z); put(r, (length(e) - .022) * .8, PALE);
  put(r, egg(b - vec3(0., .44, -.25), vec3(.105, .062, .075)), PALE); put(r, egg(b - vec3(0., .40, .04), vec3(.062, .066, .085)), EYE);        // a cold fire where the heart was
  put(r, limb(b, vec3(0., .50, .22), h - vec3(0., rise() + .03, .10), .040, .036), PALE);
  d = join(egg(c, vec3(.172, .145, .165)), limb(c, vec3(0., -.035, .10), vec3(0., -.045, .280), .082, .048), .04);
  d = carve(d, egg(m - vec3(.100, .020, .125), vec3(.052, .042, .065)), .015); put(r, d, PALE + .01); put(r, egg(m - vec3(.088, .020, .105), vec3(.036, .032, .036)), EYE); put(r, egg(c - vec3(0., -.022, .322), vec3(.022, .022, .02)), DARK);
  vec3 j = c - vec3(0., -.085, .05); j.yz = turn(-.18 - .38 * open) * j.yz; put(r, limb(j, vec3(0.), vec3(0., -.015, .215), .046, .030), PALE); 
  s = nth(m, vec3(.040, -.085, .285), vec3(.062, -.085, .125), 3., i); put(r, limb(s, vec3(0.), vec3(0., -.040, 0.), .013, .003), TAIL);
  put(r, limb(m, vec3(.100, .100, -.03), vec3(.150, .255, -.09), .044, .005), PALE);
  vec3 z = vec3(sway, .60, -.56); put(r, tail(p, vec3(0., .47 + rise(), -.30), vec3(sway * .5, .42, -.48), z, .028, .012), PALE); s = nth(p, vec3(0., .47 + rise(), -.32), z, 3., i); put(r, length(s) - .034 + .004 * i, PALE);
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 c = faceOf(p); bool face = m > HIDE + .005 && m < HIDE + .5; float fur = noise(p.xy * 26. + p.z * 22.);
  if (m < HIDE + .5) {
    vec3 k = uHide * (.90 + .2 * fur);
#if KIND == 1
    k = mix(k, uDark, smoothstep(.46, .58, p.y + .08 * fur) * (face ? 0. : .8)); if (face) k = look(k, vec3(c.xy - vec2(0., .028), c.z), true);
#elif KIND == 2
    k = mix(k, uMark, smoothstep(.47, .54, p.y + .05 * fur) * (face ? 0. : .55)); if (p.y < .24) k = mix(k, uPale, .6);
    if (face) { k = mix(k, uMark, smoothstep(.040, .015, abs(c.x)) * smoothstep(.02, .08, c.y) * .8); k = look(k, c, true); }
#elif KIND == 3
    k = mix(k, uHide * .70, smoothstep(.60, .72, clouds(p.xy * 7. + p.z * 5.))); k = mix(k, vec3(.42, .55, .30), smoothstep(.56, .70, clouds(p.zx * 6. + 4.)) * smoothstep(.3, .8, n.y) * .7); // moss
    if (face) { vec2 e = vec2(abs(c.x), c.y) - vec2(.088, .050); float l = length(e / vec2(.044, .038)); if (l < 1.3 && c.z > 0.) k = uDark; if (l < 1. && c.z > 0.) return Paint(length(e) < .014 ? uDark : uEyeLight, 0., .9, 0.); }
    return Paint(k, .10, 0., .1);
#elif KIND == 4
    k = mix(k, uHide * .72, smoothstep(.010, .0, abs(fract(p.z * 6. + .4 * p.y) - .5) - .05) * .6); if (face) k = look(k, vec3(c.xy * .95 - vec2(.0, .045), c.z), true);
    return Paint(k, .15, 0., .2);
#elif KIND == 6
    if (face) k = look(k, c, true); else { float crack = abs(clouds(p.zy * 5. + p.x * 3.) - .47); if (crack < .016) return Paint(uMark, 0., .9, .3); } // embers under its skin
    return Paint(k, .25, 0., .2);
#endif
    return Paint(k, 0., 0., .35);
  }
  if (m < PALE + .5) {
    vec3 k = uPale; if (BONES) k *= mix(.80, 1.04, noise(p.xy * 30. + p.z * 20.)); if (m > PALE + .005 && length((vec2(abs(c.x), c.y) - vec2(.098, .020)) / vec2(.056, .046)) < 1. && c.z > 0.) k = uDark;
    return Paint(k, .25, 0., .35);
  }
  if (m < DARK + .5) return Paint(uDark * (.9 + .3 * fur), .15, 0., .2);
  if (m < EYE + .5) { if (KIND == 3) return Paint(vec3(.78, .14, .14), .2, 0., .2); return Paint(uEyeLight, 0., 1., 1.); }
  if (m < MARK + .5) {
#if KIND == 1
    vec3 k = uMark; if (length(vec2(abs(c.x) - .032, c.y + .080) / vec2(.016, .026)) < 1. && c.z > .3) k = uDark; return Paint(k, .3, 0., .3);
#elif KIND == 2
    return Paint(mix(uMark, uPale, smoothstep(.20, .30, length(c.xy + vec2(0., .05)) + .05 * fur)), 0., 0., .35);
#elif KIND == 3
    return Paint(uMark * (.92 + .16 * fur), .1, 0., .1);
#elif KIND == 6
    return Paint(mix(uMark, vec3(1., .92, .45), smoothstep(.62, .86, p.y)), 0., .95, .5);
#else
    return Paint(mix(uMark, vec3(1.), smoothstep(.2, .9, n.y) * .6), .9, .35, .2);
#endif
  }
  if (m < TAIL + .5) {
    if (KIND == 6) return Paint(vec3(.60, .62, .70), 1., 0., 0.);
    if (KIND == 4) return Paint(mix(uPale, uMark, smoothstep(.7, .2, n.y) * .6), .7, .10, .2);
    return Paint(KIND == 2 ? mix(uMark, uPale, smoothstep(-.45, -.70, p.z + .06 * fur)) : vec3(1.), 0., 0., .35);
  }
  return Paint(vec3(.98, .76, .30), .9, 0., 0.);
}
