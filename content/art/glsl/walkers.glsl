// Animals on four legs that face +z. KIND 1 boar, 2 snow wolf, 3 stone lion, 4 rhinoceros in ice, 5 dog of bones,
// 6 hound with fire inside, 7 qilin, or with GOAT a white goat (baize), 8 bear with stones on its back,
// 9 ox that hops on its only leg, 10 bull with fire under its hide, or with SHARDS gems that grow out of it,
// or with RICHES coins and gold on its back.

#include animal

// HEAD is the position of the head, DIP and REACH how far it moves down and forward in an attack. The legs: HIP is
// their height, THICK their radius, WIDE their distance from the middle, FRONT and REAR their position along the body.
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
#elif KIND == 7
const vec3 HEAD = vec3(0., .70, .36); const float DIP = .10, REACH = .20, HIP = .40, THICK = .066, WIDE = .100, FRONT = .17, REAR = -.24;
#elif KIND == 8
const vec3 HEAD = vec3(0., .54, .38); const float DIP = .04, REACH = .18, HIP = .30, THICK = .108, WIDE = .150, FRONT = .16, REAR = -.24;
#elif KIND == 10
const vec3 HEAD = vec3(0., .50, .44); const float DIP = .16, REACH = .22, HIP = .32, THICK = .098, WIDE = .150, FRONT = .17, REAR = -.25;
#elif KIND == 9
const vec3 HEAD = vec3(0., .80, .24); const float DIP = .16, REACH = .22, HIP = .40, THICK = .150, WIDE = 0., FRONT = 0., REAR = 0.;
#else
const vec3 HEAD = vec3(0., .58, .36); const float DIP = .05, REACH = .22, HIP = .40, THICK = .040, WIDE = .095, FRONT = .16, REAR = -.24;
#endif
const bool BONES = KIND == 5;

float rise() {
#if KIND == 9
  return .26 * max(0., sin(TURN)) * uMove - .05 * max(0., -sin(TURN)) * uMove + .012 * uBreath - .03 * uHurt;
#endif
  return .03 * abs(sin(TURN)) * uMove + .01 * uBreath - .03 * uHurt;
}
vec3 head() { return HEAD + vec3(0., rise() + .01 * uBreath - DIP * uStrike, REACH * uStrike - .06 * uHurt); }
/** A point in the coordinates of the head, which nods in an attack and is thrown back by a hit. */
vec3 faceOf(vec3 p) { vec3 c = p - head(); c.yz = turn(-.25 * uStrike + .25 * uHurt) * c.yz; return c; }

/** Four legs, of which opposite ones step together, or the ox's only leg. */
void legs(inout vec2 r, vec3 p, float leg, float paw) {
#if KIND == 9
  float up = max(rise(), 0.); put(r, join(limb(p, vec3(0., .48 + rise(), -.02), vec3(0., .27 + up, .03), .165, .105), limb(p, vec3(0., .27 + up, .03), vec3(0., .09 + up, 0.), .100, .105), .04), leg);
  put(r, max(limb(p, vec3(0., .10 + up, .01), vec3(0., .03 + up, .03), .125, .165), up + .004 - p.y), paw); return;
#endif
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
  legs(r, p, BONES ? PALE : HIDE, KIND == 2 || KIND == 8 || BONES ? PALE : KIND == 3 ? HIDE : DARK);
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
  vec3 n = c - vec3(0., -.01, -.09), u = normalize(n); // rows of curls around the head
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
  vec3 k = b - mix(vec3(0., .46, .18), h - vec3(0., rise() + .03, .07), .35); k.yz = turn(.8) * k.yz; put(r, ring(k, .170, .030), TAIL); float t = atan(k.x, k.z), each = PI / 4.; t = mod(t + each * .5, each) - each * .5; k = vec3(length(k.xz) * vec2(cos(t), sin(t)), k.y); put(r, limb(k, vec3(.18, 0., 0.), vec3(.275, 0., 0.), .032, .004) * .8, TAIL); // a collar with spikes
  vec3 s = nth(b, vec3(0., .58, .08), vec3(0., .54, -.32), 4., i); float f = .5 + .5 * sin(i * 2.4 + TURN + 3. * uBreath); put(r, tail(s, vec3(0.), vec3(0., .11 + .04 * f, -.03), vec3(0., .17 + .08 * f, -.13), .060, .004) * .8, MARK);
  vec3 z = vec3(sway, .62 + .08 * uStrike, -.60); put(r, tail(p, vec3(0., .46 + rise(), -.34), vec3(sway * .5, .44, -.54), z, .040, .036), HIDE); put(r, tail(p, z, z + vec3(sway * .5, .14, -.05), z + vec3(.03 * f, .30 + .05 * f, .03), .085, .004), MARK);
#elif KIND == 7
  d = join(egg(b - vec3(0., .47, .12), vec3(.170, .180, .19)), egg(b - vec3(0., .45, -.20), vec3(.150, .155, .19)), .13); put(r, join(d, limb(b, vec3(0., .50, .16), h - vec3(0., rise() + .05, .06), .150, .115), .08), HIDE);
  d = join(egg(c, vec3(.172, .158, .165)), limb(c, vec3(0., -.030, .08), vec3(0., -.062, .235), .112, .086), .05); put(r, join(d, egg(m - vec3(.050, -.025, .275), vec3(.042, .036, .040)), .03), HIDE + .01); put(r, limb(c, vec3(0., -.11, .06), vec3(0., -.125 - .07 * open, .215), .070, .044), PALE);
  put(r, limb(m, vec3(.130, .055, -.05), vec3(.285, .090, -.11), .050, .006), HIDE);
  #ifdef GOAT
  { vec3 g = m - vec3(.215, .075, -.070); g.xz = turn(.35) * g.xz; put(r, (length(vec2(length(g.yz) - .125, g.x)) - .052 + .006 * sin(atan(g.y, g.z) * 14.)) * .8, GOLD); put(r, tail(m, vec3(.215, -.05, -.05), vec3(.25, -.07, .10), vec3(.33, .05, .13), .048, .006), GOLD); }
  put(r, tail(c, vec3(0., -.15, .17), vec3(0., -.28, .24), vec3(sway * .5, -.42, .14), .062, .006), MARK); put(r, egg(c - vec3(0., .095, .142), vec3(.024, .038, .022)), EYE);
  { vec3 g = b - mix(vec3(0., .50, .16), h - vec3(0., rise(), 0.), .42); g.yz = turn(.60) * g.yz; put(r, (egg(g, vec3(.270, .250, .200)) - .045 * abs(sin(atan(g.x, g.y) * 5. + 3. * g.z))) * .62, MARK); }
  #else
  put(r, tail(m, vec3(.070, .120, -.02), vec3(.17, .34, -.03), vec3(.19, .52, -.22), .040, .008), GOLD); put(r, limb(m, vec3(.135, .30, -.06), vec3(.27, .40, .0), .026, .005), GOLD);
  put(r, tail(m, vec3(.060, -.045, .28), vec3(.25, .0, .33), vec3(.30, -.17 + .02 * sin(TURN), .24), .016, .004), MARK); put(r, tail(c, vec3(0., -.14, .17), vec3(0., -.24, .22), vec3(0., -.31, .14), .045, .006), MARK);
  vec3 e = nth(b, h + vec3(0., .10 - rise(), -.12), vec3(0., .60, -.30), 5., i); float f = .5 + .5 * sin(i * 2.4 + TURN + 3. * uBreath); put(r, tail(e, vec3(0.), vec3(0., .12 + .03 * f, -.05), vec3(0., .17 + .06 * f, -.18), .070, .004) * .8, MARK);
  for (float s = -1.; s < 2.; s += 2.) put(r, tail(b, vec3(s * .15, .42, .16), vec3(s * .28, .50, .04), vec3(s * .30, .64, -.12), .055, .004), MARK);
  #endif
  vec3 z = vec3(sway, .62 + .08 * uStrike, -.58); put(r, tail(p, vec3(0., .49 + rise(), -.34), vec3(sway * .5, .42, -.54), z, .046, .050), HIDE); for (float j = -1.; j < 2.; j++) put(r, tail(p, z, z + vec3(j * .12, .10, -.05), z + vec3(j * .10 + sway, .32 - .07 * abs(j), .0), .090, .006), MARK);
#elif KIND == 8
  d = join(egg(b - vec3(0., .43, .12), vec3(.245, .240, .22)), egg(b - vec3(0., .42, -.20), vec3(.260, .250, .26)), .12); put(r, join(d, limb(b, vec3(0., .46, .16), h - vec3(0., rise() + .02, .08), .205, .175), .08) - .008 * sin(b.y * 44. + 4. * sin(b.z * 15.)), HIDE);
  d = join(egg(c, vec3(.212, .192, .19)), egg(m - vec3(.135, -.065, .01), vec3(.100, .095, .10)), .06); put(r, join(d, limb(c, vec3(0., -.055, .10), vec3(0., -.070, .220), .108, .082), .05), HIDE + .01);
  put(r, egg(c - vec3(0., -.025, .300), vec3(.046, .032, .026)), DARK); put(r, limb(c, vec3(0., -.12, .08), vec3(0., -.135 - .09 * open, .195), .075, .052), HIDE); put(r, limb(m, vec3(.048, -.125, .262), vec3(.050, -.185, .250), .017, .003), TAIL);
  put(r, egg(m - vec3(.172, .160, -.04), vec3(.075, .075, .042)), HIDE); put(r, egg(m - vec3(.170, .158, -.008), vec3(.042, .044, .018)), DARK);
  vec3 s = nth(b, vec3(0., .66, .10), vec3(0., .62, -.34), 3., i), g = vec3(abs(b.x), b.yz); s.yz = turn(.35) * s.yz; put(r, gem(s, vec3(.115, .36 - .05 * abs(i - 1.), .115)), MARK);
  s = nth(g, vec3(.17, .59, .02), vec3(.16, .57, -.28), 1., i); s.xy = turn(.65) * s.xy; put(r, gem(s, vec3(.090, .27, .090)), MARK); put(r, egg(b - vec3(0., .45, -.46), vec3(.07, .07, .07)), HIDE);
#elif KIND == 10
  d = join(egg(b - vec3(0., .50, .10), vec3(.250, .260, .23)), egg(b - vec3(0., .42, -.22), vec3(.205, .215, .24)), .14); put(r, join(d, limb(b, vec3(0., .50, .16), h - vec3(0., rise() + .02, .08), .195, .155), .08), HIDE);
  d = join(egg(c, vec3(.200, .185, .19)), limb(c, vec3(0., -.050, .08), vec3(0., -.110, .225), .128, .108), .07); put(r, d, HIDE + .01); put(r, egg(c - vec3(0., -.125, .285), vec3(.112, .082, .056)), DARK); put(r, length(vec2(length((c - vec3(0., -.19, .33)).xy) - .052, c.z - .335)) - .014, GOLD);
  #ifdef SHARDS
  put(r, tail(m, vec3(.12, .12, -.02), vec3(.36, .26, -.04), vec3(.16, .74, .10), .095, .006), MARK);
  #else
  put(r, tail(m, vec3(.13, .10, -.02), vec3(.62, .10, .02), vec3(.56, .52, .20), .088, .006), PALE);
  #endif
  put(r, limb(m, vec3(.175, .035, -.05), vec3(.32, -.03, -.08), .055, .018), HIDE);
  { vec3 g = c - vec3(0., .10, -.06); put(r, (egg(g, vec3(.185, .150, .17)) - .025 * sin(atan(g.x, g.z) * 9.)) * .75, DARK); }
  #ifdef SHARDS
  vec3 s = nth(b, vec3(0., .72, .14), vec3(0., .60, -.32), 3., i), g = vec3(abs(b.x), b.yz); s.yz = turn(.30) * s.yz; put(r, gem(s, vec3(.115, .46 - .07 * i, .115)), MARK);
  s = nth(g, vec3(.18, .62, .08), vec3(.15, .55, -.28), 1., i); s.xy = turn(.70) * s.xy; put(r, gem(s, vec3(.100, .36, .100)), MARK);
  #elif defined(RICHES)
  for (i = 0.; i < 3.; i++) { vec3 s = b - vec3(0., .93 - .07 * i, .12 - .22 * i); s.xz = turn(mod(i, 2.) * 1.2 - .6) * s.xz; float R = .235 - .03 * i, l = length(s.yz); put(r, max(max(l - R, abs(s.x) - .026), .055 - max(abs(s.y), abs(s.z))) * .9, GOLD); put(r, length(vec2(l - R, s.x)) - .034, GOLD); }
  for (i = 0.; i < 2.; i++) { vec3 s = vec3(abs(b.x) - .235, b.yz - vec2(.60 - .03 * i, .06 - .30 * i)); s.xy = turn(-.5) * s.xy; s.y -= 2.4 * s.z * s.z; put(r, egg(s, vec3(.078, .050, .140)) * .8, GOLD); put(r, egg(s - vec3(0., .042, 0.), vec3(.056, .058, .064)), GOLD); }
  #else
  vec3 s = nth(b, vec3(0., .74, .16), vec3(0., .60, -.30), 4., i); float f = .5 + .5 * sin(i * 2.4 + TURN + 3. * uBreath); put(r, tail(s, vec3(0.), vec3(0., .14 + .04 * f, -.04), vec3(0., .22 + .08 * f, -.15), .078, .004) * .8, MARK);
  #endif
  vec3 z = vec3(sway, .40, -.60); put(r, tail(p, vec3(0., .52 + rise(), -.42), vec3(sway * .5, .58, -.58), z, .032, .028), HIDE); put(r, tail(p, z, z + vec3(sway, -.10, -.03), z + vec3(.02, -.20, .0), .066, .006), MARK);
#elif KIND == 9
  d = join(egg(b - vec3(0., .62, .0), vec3(.255, .250, .25)), egg(b - vec3(0., .50, -.04), vec3(.225, .20, .22)), .10); put(r, join(d, limb(b, vec3(0., .70, .06), h - vec3(0., rise(), .06), .180, .150), .08), HIDE);
  d = join(egg(c, vec3(.215, .195, .20)), limb(c, vec3(0., -.045, .08), vec3(0., -.090, .235), .135, .112), .07); put(r, d, HIDE + .01); put(r, egg(c - vec3(0., -.105, .290), vec3(.120, .088, .060)), PALE); put(r, length(m - vec3(.048, -.085, .345)) - .020, DARK);
  put(r, limb(m, vec3(.175, .045, -.03), vec3(.345, .005, -.06), .060, .020), HIDE);
  for (float j = 0.; j < 2.; j++) { vec3 a = vec3(.10, .15, -.02 - .10 * j), e = a + vec3(.13, .12, -.02), f = a + vec3(.08, .21, -.02), g = a + vec3(.25 - .06 * j, .42 - .08 * j, -.04); put(r, min(limb(m, a, e, .046, .036), min(limb(m, e, f, .036, .032), limb(m, f, g, .034, .004))), MARK); }      // lightning in the place of horns
  vec3 k = b - vec3(0., .575, .205); k.yz = turn(-.18) * k.yz; put(r, disc(k.xzy, .150, .050) - .012, DARK + .01); put(r, disc(k.xzy, .130, .068), PALE + .02); put(r, length(vec2(length(k.xy) - .155, abs(k.z) - .030)) - .018, GOLD);
  vec3 z = vec3(sway, .60, -.52); put(r, tail(p, vec3(0., .56 + rise(), -.24), vec3(sway * .5, .42 + rise(), -.42), z, .034, .030), HIDE); put(r, tail(p, z, z + vec3(sway, .10, -.06), z + vec3(.0, .24, .02), .070, .006), MARK);
#else
  put(r, tail(b, vec3(0., .50, .24), vec3(0., .55, .0), vec3(0., .47, -.28), .036, .036), PALE);
  vec3 s = nth(b, vec3(0., .56, .18), vec3(0., .54, -.26), 5., i); put(r, limb(s, vec3(0., 0., 0.), vec3(0., .075, -.025), .028, .008), PALE);
  s = nth(b - vec3(0., .40, 0.), vec3(0., 0., .20), vec3(0., 0., -.10), 4., i); s.z += s.y * .25; vec2 e = vec2(length(s.xy * vec2(1., .86)) - .135 + .008 * i, s.z); put(r, (length(e) - .022) * .8, PALE);
  put(r, egg(b - vec3(0., .44, -.25), vec3(.105, .062, .075)), PALE); put(r, egg(b - vec3(0., .40, .04), vec3(.062, .066, .085)), EYE);        // a cold fire in the place of the heart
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
#elif KIND == 6 || KIND == 10
    if (face) k = look(k, KIND == 10 ? c * vec3(.92, 1., 1.) - vec3(0., .02, 0.) : c, true); else { float crack = abs(clouds(p.zy * 5. + p.x * 3.) - .47); if (crack < .016) return Paint(uMark, 0., .9, .3); } // embers under its skin
    return Paint(k, .25, 0., .2);
#elif KIND == 7
  #ifndef GOAT
    if (!face) { vec2 g = vec2(atan(p.x, p.y - .45) * 3.5, p.z * 13.); g.x += .5 * mod(floor(g.y), 2.); k = uHide * (.76 + .42 * smoothstep(.5, .1, length(fract(g) - .5 + vec2(0., .2)))); if (p.z > .20 && abs(p.x) < .10 && p.y > .34) k = uPale * (.78 + .25 * step(.25, fract(p.y * 14.))); }
  #endif
    if (face) k = look(k, c, true); return Paint(k, .35, 0., .2);
#elif KIND == 8
    if (face) { k = mix(k, uPale, smoothstep(.13, .19, c.z) * smoothstep(.03, -.01, c.y)); k = look(k, c * vec3(.95, 1., 1.) - vec3(0., .03, 0.), true); }
    else if (p.z > .20 && abs(length(vec2(p.x, p.y - .52)) - .125) < .032 && p.y < .47) k = uPale;
#elif KIND == 9
    if (face) k = look(k, c * vec3(.92, 1., 1.) - vec3(0., .03, 0.), true);
#endif
    return Paint(k, 0., 0., .35);
  }
  if (m < PALE + .5) {
    vec3 k = uPale; if (KIND == 9 && m > PALE + .015) { vec2 v = p.xy - vec2(0., .575 + rise()); float l = length(v), a = atan(v.y, v.x); return Paint(mix(vec3(.97, .90, .74), uMark, step(abs(l - .045 - .03 * fract(a / 2.0944)), .010) + step(abs(l - .105), .007)), .1, .2, .4); } if (BONES) k *= mix(.80, 1.04, noise(p.xy * 30. + p.z * 20.)); if (m > PALE + .005 && length((vec2(abs(c.x), c.y) - vec2(.098, .020)) / vec2(.056, .046)) < 1. && c.z > 0.) k = uDark;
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
#elif (KIND == 6 || KIND == 10) && !defined(SHARDS)
    return Paint(mix(uMark, vec3(1., .92, .45), smoothstep(.62, .86, p.y)), 0., .95, .5);
#elif KIND == 7
  #ifdef GOAT
    return Paint(uMark * (.90 + .2 * fur), 0., .1, .35);
  #else
    return Paint(mix(uMark, vec3(1., .96, .80), smoothstep(.55, .95, p.y) * .45), .1, .55, .4);
  #endif
#elif KIND == 9
    return Paint(mix(uMark, vec3(1.), .35), .2, 1., .5);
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
