// Animals that face +z. KIND 1 wolf, or with TIGER a tiger, 2 fox with TAILS tails, 3 spider, 4 fire crow, 5 jade
// turtle, 6 a coiled serpent with HEADS heads, or with HORNS a dragon. A spider with STING has a scorpion's tail and
// claws. With FROST the crow is covered with ice instead of fire. With TRAIN it has the tail of a peacock (1), of fire
// (2), or of a luan (3). SHARDS adds crystals on the back, RICHES gold on a turtle or coins on a luan, WISPS flames
// over the tails, SERPENT a snake around a turtle. A LONG dragon flies in curves, over CLOUDS (1 clouds, 2 waves), with
// WINGS, or with a burning PEARL.

#ifndef TIGER
#define TIGER 0
#endif
#ifndef TAILS
#define TAILS 1
#endif
#ifndef HEADS
#define HEADS 1
#endif
#ifndef HORNS
#define HORNS 0
#endif
#ifdef FROST
#define TIPS vec3(1.)
#else
#define TIPS vec3(1., .90, .42)
#endif

#if defined(CLOUDS) && CLOUDS == 2
#define CREST smoothstep(.16, .40, p.y + .05 * sin(atan(p.x, p.z) * 18.))
#else
#define CREST smoothstep(-.3, .7, n.y + .3 * n.z)
#endif

#include animal

vec3 head() {
#if KIND == 1
  return vec3(0., .60 + .02 * uBreath - .05 * uMove + .05 * sin(TURN * 2.) * uMove * .4 - .04 * uStrike, .40 + .20 * uStrike - .06 * uHurt);
#elif KIND == 2
  return vec3(0., .56 + .015 * uBreath + .012 * sin(TURN * 2.) * uMove, .30 + .18 * uStrike - .05 * uHurt);
#elif KIND == 5
  return vec3(0., .27 + .015 * uBreath + .01 * sin(TURN) * uMove - .04 * uHurt, .40 + .15 * uStrike - .10 * uHurt);
#elif KIND == 6
  #ifdef LONG
  return vec3(.05 * sin(TURN) * uMove, 1.22 + .03 * uBreath + .03 * cos(TURN) * uMove - .32 * max(uStrike, 0.) - .10 * uHurt, .24 + .34 * uStrike - .08 * uHurt);
  #endif
  return vec3(.03 * sin(TURN) * uMove, .98 + .02 * uBreath - .22 * max(uStrike, 0.) - .10 * uHurt, .20 + .30 * uStrike - .08 * uHurt);
#else
  return vec3(0., .62, .22 + .10 * uStrike);
#endif
}

#if KIND == 6
const float SIDE = float(HEADS - 1) * .5, SMALL = HEADS == 9 ? .64 : 1.;
/** The offset of one of several heads from the middle one. */
vec3 beside(float i) {
#if HEADS == 2
  return vec3(i * .72, .22 + .10 * i, .03);
#elif HEADS == 9
  float a = i * .40, R = .62 - .17 * mod(abs(i), 2.); return vec3(R * sin(a) * 1.12, R * cos(a) - .42, .14 * mod(abs(i), 2.) + .02 * sin(TURN + i) * uMove);
#else
  return vec3(i * .34, -.13 * abs(i), -.05 * abs(i));
#endif
}
/** A point in the coordinates of the nearest head. */
vec3 headOf(vec3 p) { vec3 c = p - head(), near = vec3(9.); for (float i = -SIDE; i <= SIDE; i++) { vec3 k = c - beside(i); if (dot(k, k) < dot(near, near)) near = k; } return near / SMALL; }
  #ifdef LONG
/** The curve of a flying body, from the neck (0) to the end of the tail (1). */
vec3 along(float t) {
  float a = -.25 + t * 8.8 + .20 * sin(TURN) * uMove, R = mix(.16, .40, smoothstep(0., .35, t)) - .10 * smoothstep(.55, .85, t) + .34 * smoothstep(.82, 1., t); vec3 k = vec3(R * sin(a), 1.20 - .98 * t + .10 * smoothstep(.84, 1., t) + .03 * sin(t * 9. - TURN) * uMove + .02 * uBreath, R * cos(a) - .10);
  return k + (head() - vec3(0., 1.22, .24)) * pow(1. - t, 3.);
}
  #endif
#endif

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 h = head(), c = p - h, m = vec3(abs(c.x), c.yz), a = vec3(abs(p.x), p.yz);
#if KIND <= 2
  bool fox = KIND == 2; float thin = fox ? .78 : TIGER == 1 ? 1.16 : 1., up = .03 * abs(sin(TURN)) * uMove + .01 * uBreath - .03 * uHurt;
  vec3 b = p - vec3(0., up, 0.);
  float body_ = join(egg(b - vec3(0., .385, .13), vec3(.155, .165, .19) * thin), egg(b - vec3(0., .385, -.17), vec3(.125, .14, .165) * thin), .12);
  body_ = join(body_, limb(b, vec3(0., .42, .20), h + vec3(0., -.06, -.06), .135 * thin, .12 * thin), .08);
  float an = atan(b.x, b.y - .42); if (!fox && TIGER == 0) body_ -= .013 * max(0., sin(an * 9. + b.z * 26.)) * smoothstep(.0, .25, b.z);
  put(r, body_ * .85, HIDE);
  c.yz = turn(-.18 * uStrike + .25 * uHurt) * c.yz; m = vec3(abs(c.x), c.yz);
#if TIGER
  float d = egg(c, vec3(.225, .185, .175)); d = join(d, egg(m - vec3(.15, -.075, .02), vec3(.10, .085, .08)), .05);
  d = join(d, egg(m - vec3(.042, -.062, .165), vec3(.072, .056, .062)), .04);
  put(r, d, HIDE); put(r, egg(c - vec3(0., -.022, .222), vec3(.032, .022, .022)), DARK);
#else
  float d = egg(c, fox ? vec3(.215, .185, .185) : vec3(.185, .155, .165)); d = join(d, egg(m - vec3(.13, -.055, .02), vec3(.085, .065, .08)), .05);
  d = join(d, limb(c, vec3(0., -.045, .10), vec3(0., -.065, fox ? .215 : .255), fox ? .075 : .088, fox ? .028 : .052), .05);
  put(r, d, HIDE); put(r, egg(c - vec3(0., -.038, fox ? .238 : .300), vec3(.026, .020, .02)), DARK);
#endif
  float jaw = limb(c, vec3(0., -.10, .08), vec3(0., -.11 - .07 * max(uStrike, 0.), .235 - .03 * max(uStrike, 0.)), .05, .026); if (!fox) put(r, jaw, PALE);
  vec3 e = m - vec3(fox ? .125 : .115, .11, -.03); e.xy = turn(-.32) * e.xy; float ear = max(limb(e, vec3(0.), vec3(0., fox ? .22 : .165, -.01), fox ? .078 : .062, .006), -.02 - e.y); ear = max(ear, abs(e.z) - .035);
#if TIGER
  put(r, egg(m - vec3(.158, .150, -.035), vec3(.062, .062, .030)), HIDE); put(r, egg(m - vec3(.158, .148, -.012), vec3(.038, .040, .018)), DARK);
#else
  put(r, carve(ear, limb(e, vec3(0., .02, .05), vec3(0., .15, .035), .045, .01), .01), TAIL);
#endif
  for (float s = -1.; s < 2.; s += 2.) for (float z = -1.; z < 2.; z += 2.) {
    float w = TURN + (s * z > 0. ? 0. : PI), lift = max(0., cos(w)) * uMove;
    vec3 top = vec3(s * .085, .33 + up, z > 0. ? .15 : -.19), foot_ = vec3(s * .095, .05 + .09 * lift, (z > 0. ? .17 : -.21) + .15 * sin(w) * uMove + (z > 0. ? .10 * uStrike : 0.)), knee = mix(top, foot_, .5) + vec3(0., 0., z > 0. ? .02 : -.055);
    put(r, join(limb(p, top, knee, z > 0. ? .07 * thin : .085 * thin, .048 * thin), limb(p, knee, foot_, .046 * thin, .042 * thin), .03), HIDE);
    put(r, max(egg(p - foot_ - vec3(0., -.012, .025), vec3(.052, .042, .068) * (fox ? .85 : 1.)), -p.y + .002), fox ? DARK : PALE);
  }
  if (fox) for (float i = 0.; i < float(TAILS); i++) {                                                   // a single tail to the side, or a fan of several
    float sway = .07 * sin(TURN + i) * max(uMove, .5) + .03 * uBreath; vec3 t = vec3(0., .42, -.28);
#if TAILS == 1
    vec3 v = t + vec3(.15 + sway, -.08, -.24), z = t + vec3(.36 + sway * 1.6, .12, -.27), e = z + vec3(.13, .31, .06); float thick = .135;
#else
    float a = (i - float(TAILS - 1) * .5) * .37 + sway * .6; vec3 d = vec3(sin(a), cos(a), -.25 - .04 * mod(i, 2.)), v = t + vec3(d.x * .38, d.y * .34 - .04, d.z * .9 - .10), z = t + d * vec3(.66, .66, .9), e = z + vec3(d.x * .20, .12 + .20 * d.y, .08); float thick = .105;
#endif
    put(r, join(tail(p, t, v, z, .050, thick), limb(p, z, e, thick, .006), .07), TAIL);
  #ifdef WISPS
    vec3 w = e + vec3(d.x * .20, .05 + .13 * d.y + .03 * sin(TURN + i * 2.), 0.); put(r, length(p - w) - .072, EYE); put(r, limb(p, w, w + vec3(.02 * sin(TURN + i), .20, 0.), .066, .004), EYE);
  #endif
  }
  else if (TIGER == 1) { float sway = .08 * sin(TURN) * uMove + .04 * uBreath; vec3 c = vec3(.17 + sway * .5, .27, -.50), k = vec3(.30 + sway, .44 + .10 * uStrike, -.52), d = k - c; put(r, tail(p, vec3(0., .44 + up, -.30), c, k, .050, .046), TAIL); put(r, tail(p, k, k + d * .8, k + vec3(-.01, .27, .0), .046, .042), TAIL); } // the tail swings aside in one curve, or it would look like a pole
  else { float sway = .08 * sin(TURN) * uMove + .04 * uBreath; vec3 z = vec3(sway, .50 + .12 * uStrike, -.58); put(r, tail(p, vec3(0., .43 + up, -.28), vec3(sway * .5, .40, -.46), z, .050, .088), TAIL); put(r, limb(p, z, z + vec3(sway, .10, -.14), .088, .006), TAIL); }
  #ifdef SHARDS
  float at; vec3 s = nth(b, vec3(0., .62, .19), vec3(0., .57, -.25), 3., at); s.yz = turn(.30) * s.yz; put(r, gem(s, vec3(.085, .40 - .05 * abs(at - 1.), .085)), MARK);
  vec3 g = vec3(abs(b.x), b.yz) - vec3(.135, .50, .10); g.xy = turn(.70) * g.xy; put(r, gem(g, vec3(.070, .36, .070)), MARK); g = vec3(abs(b.x), b.yz) - vec3(.110, .47, -.20); g.xy = turn(.80) * g.xy; put(r, gem(g, vec3(.058, .28, .058)), MARK);
  #endif
#elif KIND == 3
  float up = .02 * uBreath + .02 * sin(TURN * 2.) * uMove - .05 * uHurt + .10 * max(uStrike, 0.); vec3 b = p - vec3(0., up, .12 * uStrike);
  vec3 ab = b - vec3(0., .40, -.24); ab.yz = turn(-.25) * ab.yz; put(r, egg(ab, vec3(.235, .205, .265)), HIDE);
  put(r, egg(b - vec3(0., .28, .12), vec3(.155, .12, .165)), DARK);
  vec3 f = vec3(abs(b.x), b.yz); put(r, length(f - vec3(.062, .335, .242)) - .044, EYE); put(r, length(f - vec3(.125, .350, .175)) - .026, EYE); put(r, length(f - vec3(.040, .405, .170)) - .022, EYE);
  put(r, tail(f, vec3(.05, .24, .25), vec3(.075, .20, .35), vec3(.030, .12, .36), .034, .006), MARK);
  for (float s = -1.; s < 2.; s += 2.) for (float i = 0.; i < 4.; i++) {
    float w = TURN + i * 1.9 + (s > 0. ? PI : 0.), aim = mix(.95, -1.05, i / 3.), lift = max(0., cos(w)) * uMove; if (i < .5) lift += 3.2 * max(uStrike, 0.) + .7 * uHurt;
    vec3 d = vec3(s * cos(aim), 0., sin(aim)), root = vec3(0., .28 + up, .10 + .12 * uStrike) + d * .10, foot_ = d * .62 + vec3(0., .025 + .10 * lift, .08 + .09 * sin(w) * uMove), knee = mix(root, foot_, .48) + vec3(0., .27, 0.) + d * .03;
    put(r, limb(p, root, knee, .040, .032), DARK); put(r, limb(p, knee, foot_, .034, .010), MARK);
  }
  #ifdef SHARDS
  { float at; vec3 s = nth(ab, vec3(0., .20, .13), vec3(0., .19, -.16), 2., at); s.yz = turn(.25) * s.yz; put(r, gem(s, vec3(.095, .42 - .08 * at, .095)), MARK); s = nth(vec3(abs(ab.x), ab.yz), vec3(.15, .13, .10), vec3(.15, .12, -.14), 1., at); s.xy = turn(.75) * s.xy; put(r, gem(s, vec3(.080, .36 - .06 * at, .080)), MARK); }
  #endif
  #ifdef STING
  for (float i = 0.; i < 5.; i++) { float t = i / 5., z = (i + 1.) / 5.; vec3 a = vec3(0., .46 + .62 * sin(t * 1.9), -.44 - .22 * sin(t * 3.1) + .46 * t * t + .35 * max(uStrike, 0.) * t), e = vec3(0., .46 + .62 * sin(z * 1.9), -.44 - .22 * sin(z * 3.1) + .46 * z * z + .35 * max(uStrike, 0.) * z); put(r, limb(b, a, e, .085 - .008 * i, .060 - .006 * i), HIDE); }
  vec3 g = vec3(0., 1.05, -.02 + .35 * max(uStrike, 0.)); put(r, egg(b - g, vec3(.075, .075, .09)), MARK); put(r, tail(b, g + vec3(0., .02, .04), g + vec3(0., .07, .17), g + vec3(0., -.09, .22), .034, .003), MARK);
  put(r, tail(f, vec3(.12, .26, .20), vec3(.34, .34, .26), vec3(.30, .24, .46), .045, .050), DARK); put(r, egg(f - vec3(.27, .23, .52), vec3(.085, .055, .11)), HIDE);
  put(r, tail(f, vec3(.31, .23, .58), vec3(.33, .23, .72), vec3(.23, .22, .78), .034, .005), MARK); put(r, tail(f, vec3(.22, .23, .58), vec3(.16, .23, .68), vec3(.19, .22, .76), .030, .005), MARK);
  #endif
#elif KIND == 4
  float flap = sin(TURN) * .75 + .15, up = .07 * -sin(TURN - .5) - .10 * uHurt; vec3 b = p - vec3(0., up, .10 * uStrike); b.yz = turn(.22 + .25 * uStrike) * (b.yz - vec2(.60, 0.)) + vec2(.60, 0.);
  c = b - vec3(0., .75, .17); m = vec3(abs(c.x), c.yz);
  float body_ = join(egg(b - vec3(0., .60, -.02), vec3(.155, .155, .21)), egg(c, vec3(.145, .14, .145)), .08); put(r, body_, HIDE);
  put(r, tail(c, vec3(0., -.01, .11), vec3(0., .0, .20), vec3(0., -.07, .26), .052, .006), GOLD); put(r, egg(m - vec3(.092, .025, .092), vec3(.028, .036, .03)), EYE);
#ifdef FROST
  for (float i = -1.; i < 2.; i++) { put(r, limb(c, vec3(i * .04, .09, -.02), vec3(i * .14, .31 - .06 * abs(i), -.12), .046, .003), MARK); put(r, limb(b, vec3(i * .05, .56, -.16), vec3(i * .19, .47, -.66 + .14 * abs(i)), .062, .004), MARK); }
#else
  for (float i = -1.; i < 2.; i++) put(r, tail(c, vec3(i * .03, .11, -.02), vec3(i * .06, .22, -.06), vec3(i * .09, .27 - .03 * abs(i), -.18), .030, .004), MARK);
  for (float i = -1.; i < 2.; i++) put(r, tail(b, vec3(0., .56, -.18), vec3(i * .08, .50, -.38), vec3(i * .20, .44 + .04 * sin(TURN + i), -.66 + .08 * abs(i)), .055, .010), TAIL);
#endif
  for (float i = 0.; i < 2.; i++) { vec3 g = vec3((i * 2. - 1.) * .07, .47, 0.); put(r, limb(b, g, g + vec3(0., -.11, -.05), .020, .012), GOLD); }
#if defined(TRAIN) && TRAIN == 3
  for (float i = -2.; i < 3.; i++) { float w = .05 * sin(TURN - 1. + i); vec3 a = vec3(i * .03, .58, -.18), k = vec3(i * .16, .62 + w, -.62), z = vec3(i * .30, .98 - .09 * abs(i) + w, -.82), e = z + vec3(i * .05, .12, .01); put(r, tail(b, a, k, z, .042, .034), TAIL);
  #ifdef RICHES
    vec3 f = b - e; put(r, max(length(f.xy) - .150, abs(f.z) - .022) * .9, GOLD); put(r, max(max(abs(f.x), abs(f.y)) - .046, abs(f.z) - .026) * .9, DARK); }
  #elif defined(SHARDS)
    put(r, gem(b - e, vec3(.115, .24, .060)), MARK); }
  #else
    put(r, egg(b - e, vec3(.085, .150, .030)) * .8, TAIL + .01); put(r, egg(b - e - vec3(0., .02, .012), vec3(.052, .080, .034)) * .8, GOLD); put(r, egg(b - e - vec3(0., .01, .022), vec3(.028, .042, .034)) * .8, MARK); }
  #endif
#elif defined(TRAIN)
  { vec3 o = b - vec3(0., .56, -.20); float l = length(o.xy), each = TRAIN == 1 ? .29 : .42, a = atan(o.x, o.y), k = clamp(round(a / each), TRAIN == 1 ? -5. : -4., TRAIN == 1 ? 5. : 4.); a -= k * each; vec3 f = vec3(l * sin(a), l * cos(a), o.z + .30 * l + .012 * mod(k, 2.));
  #if TRAIN == 1
    put(r, egg(f - vec3(0., .50, 0.), vec3(.080, .44, .020)) * .6, TAIL + .02); put(r, egg(f - vec3(0., .86, .012), vec3(.115, .135, .026)) * .7, TAIL + .03);
  #else
    f.x += .07 * sin(l * 9. - TURN + k) * l; put(r, limb(f, vec3(0., .10, 0.), vec3(0., .52, 0.), .045, .095) * .8, TAIL + .02); put(r, limb(f, vec3(0., .52, 0.), vec3(.03, 1.02 - .05 * abs(k), 0.), .095, .004) * .8, TAIL + .02);
  #endif
  }
#endif
  vec3 w = vec3(abs(b.x), b.yz) - vec3(.10, .66, .0); w.xy = turn(-flap * .75) * w.xy; put(r, limb(w, vec3(0.), vec3(.30, .05, .05), .055, .03), HIDE);
#ifdef FROST
  for (float i = 0.; i < 3.; i++) put(r, limb(w, vec3(.13 + .12 * i, .01, -.02), vec3(.14 + .12 * i, -.17 + .03 * i, -.03), .032, .003), MARK);
#endif
  for (int i = 0; i < 6; i++) { float t = float(i) / 5.; vec3 f = w - vec3(.08 + .26 * t, .02 + .04 * t, .03); f.xy = turn(-flap * .35 * t) * f.xy; f.xz = turn(mix(1.45, .25, t)) * f.xz; float L = mix(.26, .42, t); put(r, egg(f - vec3(L * .5, 0., 0.), vec3(L * .52, .020, .058)) * .6, TAIL + (mod(float(i), 2.) > .5 ? .01 : 0.)); }
#elif KIND == 6
  float sway = .05 * sin(TURN + p.y * 6.) * uMove + .012 * uBreath; vec3 b = p - vec3(sway, 0., 0.);
  #ifdef LONG
  { vec3 last = along(0.); for (float i = 1.; i < 27.; i++) { float t = i / 26., thin = .118 - .10 * smoothstep(.55, 1., t); vec3 next = along(t), out_ = normalize(vec3(next.x, 0., next.z + .12)); put(r, limb(p, last, next, thin, thin), HIDE);
      if (i > 2.) put(r, limb(p, next + vec3(0., thin * .7, 0.), next + vec3(0., thin + .085, 0.) + out_ * .05 + (next - last) * .5, .040, .004), MARK); last = next; }
    put(r, tail(p, last, last + vec3(0., .05, 0.), last + vec3(.02, .24, -.04), .062, .006), MARK); put(r, tail(p, last, last + (along(1.) - along(.96)) * 1.5, last + (along(1.) - along(.96)) * 3. + vec3(0., .12, 0.), .062, .006), MARK); }
  for (float i = 0.; i < 4.; i++) { float t = .20 + .18 * i; vec3 o = along(t), d = normalize(vec3(o.x, 0., o.z + .12)), k = o + d * .17 + vec3(0., -.02, 0.), z = k + d * .05 + vec3(0., -.15, 0.); put(r, limb(p, o, k, .062, .046), HIDE); put(r, limb(p, k, z, .044, .038), HIDE); for (float j = -1.; j < 2.; j++) put(r, limb(p, z, z + d * .10 + vec3(d.z, 0., -d.x) * j * .075 + vec3(0., -.045, 0.), .026, .004), GOLD); }
    #if defined(CLOUDS) && CLOUDS == 1
  if (uDead < .01) { float d = 9.; for (float i = 0.; i < 7.; i++) { float a = i * .898 + .3, k = .8 + .5 * fract(i * .618); d = join(d, egg(p - vec3(sin(a) * .34, .10 + .05 * k + .02 * sin(i * 2. + TURN), cos(a) * .30 - .08), vec3(.21, .14, .19) * k), .10); } put(r, max(d * .9, -p.y), PALE + .02); }
    #elif defined(CLOUDS)
  if (uDead < .01) { for (float i = 0.; i < 6.; i++) { float a = i * 1.047 + .5, f = .5 + .5 * sin(i * 2.4 + TURN + 3. * uBreath); vec3 d = vec3(sin(a), 0., cos(a)), o = d * .36 + vec3(0., .03, -.08), z = o + d * .30 + vec3(0., .24 + .10 * f, 0.); put(r, join(limb(p, o, z, .135, .070), tail(p, z, z - d * .06 + vec3(0., .13, 0.), z - d * .20 + vec3(0., .07, 0.), .070, .006), .04), PALE + .02); } put(r, max(egg(p - vec3(0., .0, -.08), vec3(.52, .10, .52)), -p.y), PALE + .02); }
    #endif
    #ifdef WINGS
  { vec3 w = vec3(abs(p.x), p.yz) - vec3(.10, .92 + .02 * uBreath, -.16); float flap = .35 * sin(TURN) * uMove + .16 * uBreath; w.xz = turn(-.42 - flap * .6) * w.xz; w.xy = turn(-.30 + flap) * w.xy; put(r, tail(w, vec3(0.), vec3(.18, .20, 0.), vec3(.42, .30, 0.), .052, .026), GOLD);
    for (float i = 0.; i < 7.; i++) { float t = i / 6., L = mix(.74, .36, t); vec3 f = w - vec3(mix(.38, .06, t), mix(.28, .05, t), .010 * i); f.xy = turn(mix(.62, -1.15, t)) * f.xy; f.y += .28 * f.x * f.x; put(r, egg(f - vec3(L * .5, 0., 0.), vec3(L * .52, .070, .018)) * .62, TAIL + mod(i, 2.) * .01); } }
    #endif
    #ifdef PEARL
  { vec3 o = h + vec3(0., -.13, .45); put(r, length(p - o) - .095, EYE); for (float i = 0.; i < 5.; i++) { float a = i * 1.257 + TURN * .2; vec3 d = vec3(sin(a) * .6, .85 + .25 * cos(a * 2.), cos(a) * .6); put(r, limb(p, o + d * .05, o + d * (.20 + .04 * sin(TURN + i * 2.)), .062, .004), EYE + .01); } }
    #endif
  #else
  put(r, ring(b - vec3(0., .115, -.04), .31, .125) * .9, HIDE); put(r, ring(b - vec3(0., .30, -.07), .20, .115) * .9, HIDE + (HEADS == 2 ? .01 : 0.));
  put(r, tail(b, vec3(-.28, .11, -.14), vec3(-.50, .06, -.34), vec3(-.16, .07, -.58), .11, .010), HIDE);
  #endif
  for (float i = -SIDE; i <= SIDE; i++) {
    vec3 k = h + (HEADS == 1 ? vec3(0.) : beside(i)), c = (p - k) / SMALL, m = vec3(abs(c.x), c.yz); float thin = HEADS == 3 ? .86 : 1., skin = HIDE + (HEADS == 2 && i > 0. ? .01 : 0.); vec2 all = r; r.x /= SMALL;
  #ifdef LONG
    if (length(c) > .90) { put(r, length(c) - .75, HIDE); continue; }
  #endif
  #ifdef LONG
    put(r, join(limb(p, along(0.), k + vec3(0., -.02, -.06), .118, .100), egg(c, vec3(.165, .135, .165)), .06) * .9, HIDE);
  #elif HEADS == 2
    { vec3 last = k + vec3(0., -.02, -.07); float d = egg(c, vec3(.165, .135, .165)); for (float j = 1.; j < 13.; j++) { float t = j / 12., a = i * PI + t * 6.2; vec3 next = mix(k, vec3(.235 * sin(a), mix(1.10, .30, t), .235 * cos(a) - .08), smoothstep(0., .22, t)); d = join(d, limb(p, last, next, .088 + .022 * t, .090 + .022 * t), .02); last = next; } put(r, d * .9, skin); }
  #else
    put(r, join(tail(p, vec3(i * .07 * SMALL, .34, -.10), vec3(i * (HEADS == 9 ? .13 : .25), .74, -.34), k + vec3(0., -.02, -.07 * SMALL), .135 * thin * SMALL, .095 * thin * SMALL) / SMALL, egg(c, vec3(.165, .135, .165) * thin), .06) * .9, HIDE);
  #endif
    put(r, join(egg(c - vec3(0., -.03, .15), vec3(.105, .070, .14) * thin), egg(m - vec3(.06, .005, .23), vec3(.038, .034, .04)), .04), skin);
    put(r, limb(c, vec3(0., -.09, .04), vec3(0., -.10 - .09 * max(uStrike, 0.), .23), .062 * thin, .030), PALE);
  #if HORNS
    put(r, tail(m, vec3(.08, .11, -.02), vec3(.16, .25, -.10), vec3(.20, .36, -.28), .034, .006), GOLD); put(r, limb(m, vec3(.135, .235, -.10), vec3(.25, .27, -.07), .020, .005), GOLD);
    put(r, tail(m, vec3(.07, -.02, .26), vec3(.24, .02, .30), vec3(.30, -.14 + .03 * sin(TURN + 1.), .22), .012, .004), MARK);
    for (float j = 0.; j < 4.; j++) put(r, tail(m, vec3(.09, .06 - .05 * j, -.08), vec3(.19, .06 - .07 * j, -.17), vec3(.23 - .02 * j, .10 - .11 * j, -.32), .045, .006), MARK);
  #else
    put(r, egg(vec3(m.x - .15, c.y + .10, c.z + .10), vec3(.115, .20, .035)), MARK);
    if (uStrike > .2) put(r, limb(m, vec3(.045, -.05, .22), vec3(.045, -.13, .23), .014, .002), GOLD);
  #endif
    r.x *= SMALL; if (all.x <= r.x) r = all;
  }
  #ifdef SHARDS
  for (float i = -2.; i < 3.; i++) { vec3 s = p - h - vec3(0., -.02, -.14); s.xy = turn(i * .62) * s.xy; s.y -= .30; put(r, gem(s, vec3(.090, .34 - .04 * abs(i), .060)), MARK); }
  { vec3 s = b - vec3(0., .14, -.04); float each = PI / 4., a = atan(s.x, s.z); a -= each * round(a / each); s = vec3(length(s.xz) * sin(a), s.y, length(s.xz) * cos(a) - .39); s.yz = turn(-.70) * s.yz; put(r, gem(s, vec3(.075, .27, .075)), MARK); }
  #endif
  #ifndef LONG
  for (float j = 0.; j < 4.; j++) { vec3 s = vec3(0., .46 + .12 * j, -.33 + .035 * j * j * .5); if (HEADS == 1) put(r, limb(p, s, s + vec3(0., .05, -.10), .034, .004), MARK); }
  #endif
#else
  vec3 b = p - vec3(0., .02 * uBreath + .012 * sin(TURN * 2.) * uMove, 0.); float shell = max(egg(b - vec3(0., .20, -.03), vec3(.30, .285, .34)), .17 - b.y); put(r, shell, HIDE);
  put(r, egg(b - vec3(0., .185, -.03), vec3(.335, .052, .375)), GOLD); put(r, egg(b - vec3(0., .165, -.03), vec3(.27, .085, .31)), PALE);
  float d = join(egg(c, vec3(.135, .125, .13)), egg(c - vec3(0., -.045, .055), vec3(.095, .065, .09)), .05); put(r, join(d, limb(p, vec3(0., .18, .2), h, .07, .07), .05), PALE);
  put(r, tail(m, vec3(.045, .09, .0), vec3(.07, .16, -.02), vec3(.10, .19, -.07), .020, .006), GOLD);
  for (float s = -1.; s < 2.; s += 2.) for (float z = -1.; z < 2.; z += 2.) { float w = TURN + (s * z > 0. ? 0. : PI); vec3 f = vec3(s * .24, .055 + .05 * max(0., cos(w)) * uMove, z * .22 + .07 * sin(w) * uMove); put(r, max(limb(p, vec3(s * .16, .16, z * .17), f, .07, .068), -p.y + .004), PALE); }
  put(r, limb(p, vec3(0., .14, -.34), vec3(0., .12, -.48), .04, .006), PALE);
#ifdef SERPENT
  { vec3 last = vec3(.30, .20, .28); for (float i = 1.; i < 20.; i++) { float t = i / 19., a = .8 + t * 5.6, R = .405 - .06 * smoothstep(.3, .7, t), up = smoothstep(.66, 1., t), thin = mix(.030, .062, smoothstep(0., .4, t)); vec3 next = mix(vec3(R * sin(a), mix(.17, .40, t), R * cos(a) * 1.08 - .04), vec3(-.04, .98, -.02 + .26 * max(uStrike, 0.)) + vec3(.03 * sin(TURN) * uMove, .02 * uBreath, -.34 * sin(up * 3.14)), up); put(r, limb(b, last, next, thin, thin), HIDE + .01); last = next; }
    vec3 k = b - last - vec3(0., .03, .05), g = vec3(abs(k.x), k.yz); put(r, join(egg(k, vec3(.125, .100, .125)), egg(k - vec3(0., -.025, .13), vec3(.085, .058, .11)), .05), HIDE + .01); put(r, egg(g - vec3(.082, .030, .082), vec3(.030, .030, .030)), EYE); put(r, egg(g - vec3(.14, -.06, -.03), vec3(.09, .14, .03)), MARK); put(r, limb(k, vec3(0., -.05, .22), vec3(0., -.08, .36), .013, .006), MARK); }
#elif defined(RICHES)
  { vec3 k = b - vec3(0., .78, -.08); float l = length(k.xy); put(r, max(l - .34, abs(k.z) - .045) * .9, GOLD); put(r, length(vec2(l - .32, k.z)) - .058, GOLD); put(r, max(max(abs(k.x), abs(k.y)) - .095, abs(k.z) - .052) * .9, DARK);
    for (float i = 0.; i < 4.; i++) { float t = i * 1.571 + .785; vec3 o = b - vec3(.19 * sin(t), .45, .20 * cos(t) - .05); o.y -= 2.2 * o.x * o.x; put(r, egg(o, vec3(.150, .052, .085)) * .8, GOLD); put(r, egg(o - vec3(0., .045, 0.), vec3(.070, .062, .062)), GOLD); } }
#else
  vec3 g = abs(b - vec3(0., .55, -.05)); put(r, (g.x * 1.3 + g.y * .62 + g.z * 1.3 - .072) * .55, MARK); g = abs(vec3(abs(b.x) - .10, b.yz - vec2(.49, -.10))); put(r, (g.x * 1.4 + g.y * .7 + g.z * 1.4 - .042) * .55, MARK);
#endif
#endif
  return r;
}

/** Dark stripes around body, legs and tail, with furry edges. */
float bands(vec3 p) {
  float along = p.z * 30. + .9 * noise(p.xy * 9.) + 1.4 * sin(p.y * 9.);
  return smoothstep(.35, .62, sin(along)) * smoothstep(.0, .16, abs(p.x) + p.y - .34 + .10 * noise(p.yz * 12.));
}

Paint paint(float m, vec3 p, vec3 n) {
#if KIND == 6
  vec3 c = headOf(p);
#else
  vec3 c = p - head();
#endif
  if (m < HIDE + .5) {
    vec3 k = uHide;
#if KIND <= 2
    c.yz = turn(-.18 * uStrike + .25 * uHurt) * c.yz; bool fox = KIND == 2;
    float fur = noise(p.xy * 26. + p.z * 22.); k *= .90 + .2 * fur;
    if (length(c) < .34) { k = mix(k, uPale, smoothstep(-.028, -.05, c.y + (fox ? .55 : .35) * max(0., abs(c.x) - .03) * -1. + .02)); k = look(k, c, !fox); if (fox && length((c.xy - vec2(0., .10)) / vec2(.014, .030)) < 1. && c.z > 0.) k = uMark; }
    else { k = mix(k, uPale, smoothstep(.32, .25, p.y + .06 * fur) * step(abs(p.x), .13)); k = mix(k, uMark, fox ? 0. : smoothstep(.46, .53, p.y + .05 * fur) * .75); if (fox) k = mix(k, uPale, smoothstep(.16, .26, p.z) * smoothstep(.48, .36, p.y)); }
    if (fox && p.y < .17) k = uDark;
#if TIGER
    if (length(c) < .34) {
      float brow = max(step(abs(c.x), .011), step(abs(fract((c.y - .078) / .036) - .5), .22) * step(abs(c.x), .055)) * step(c.y, .186);
      float cheek = smoothstep(.3, .6, sin((c.y + .35 * abs(c.x)) * 62.)) * step(.155, abs(c.x)) * step(c.y, .06);
      float back = smoothstep(.35, .6, sin(c.z * 44.)) * step(c.z, .0) * step(.0, c.y);
      k = mix(k, uDark, max(max(brow * step(.04, c.z) * step(.078, c.y), cheek), back));
    } else k = mix(k, uDark, bands(p));
#endif
    return Paint(k, 0., 0., .35);
#elif KIND == 3
    vec3 b = p - vec3(0., .40, -.24); vec2 v = vec2(abs(b.x), b.z); float f = abs(v.x - .035 - .10 * abs(sin(b.z * 15.))) ; if (b.y > 0.) k = mix(k, uMark, smoothstep(.028, .018, f) * step(abs(b.z), .2));
    return Paint(k, .35, 0., .1);
#elif KIND == 4
    return Paint(mix(k, uMark, smoothstep(.55, .40, p.y) * .7), .1, .15, .2);
#elif KIND == 6
    if (HEADS == 2 && m > HIDE + .005) k = uDark;
    if (length(c) < .33) return Paint(look(k, c * vec3(1.05, 1., 1.) - vec3(0., .03, 0.), true), .4, 0., .2);
  #ifdef LONG
    vec2 v = vec2(atan(p.x, p.z + .12) * 9., (n.y + p.y) * 5.); v.x += .5 * mod(floor(v.y), 2.); k *= .78 + .42 * smoothstep(.5, .1, length(fract(v) - .5 + vec2(0., .2))); return Paint(n.y < -.25 ? uPale * (step(.2, fract(v.x * 1.2)) * .25 + .75) : k, .5, 0., .15);
  #endif
    vec2 g = vec2(atan(p.x, p.z) * 4.5, p.y * 15.); g.x += .5 * mod(floor(g.y), 2.); vec2 f = fract(g) - .5; k *= .78 + .42 * smoothstep(.5, .1, length(f + vec2(0., .2)));
    if (p.y > .36 && n.z > .30 && (HEADS == 1 || HEADS == 3)) k = uPale * (step(.2, fract(p.y * 13.)) * .25 + .75);
    return Paint(k, .5, 0., .1);
#else
    if (m > HIDE + .005) return Paint(uMark * (.70 + .45 * step(.35, fract(atan(p.x, p.z) * 4. + p.y * 9.))), .5, 0., .2);
    vec3 b = p - vec3(0., .20, -.03); vec2 g = vec2(atan(b.x, b.y) * 2.3, b.z * 6.2); g.x += .5 * mod(floor(g.y), 2.); vec2 f = abs(fract(g) - .5); float e = max(f.x, f.y); k = mix(k * 1.12, uDark, smoothstep(.40, .455, e)); k = mix(k, uEyeLight, smoothstep(.20, .10, e) * .35);
    return Paint(k, .6, .1, .1);
#endif
  }
  if (KIND == 6 && m > PALE + .015 && m < PALE + .5) return Paint(mix(uMark, vec3(1.), CREST), .2, .25, .5);
  if (m < PALE + .5) { vec3 k = uPale; if (KIND == 5 && length(c) < .2) k = look(k, c * vec3(1.35, 1.25, 1.), false); return Paint(k, .05, 0., .4); }
  if (m < DARK + .5) return Paint(uDark, .4, 0., .1);
  if (m < EYE + .5) return Paint(KIND == 4 && length(fract(p * 9.)) < .2 ? vec3(1.) : uEyeLight, .8, .85, .5);
  if (m < MARK + .5) return Paint(uMark, .7, KIND == 3 ? .1 : .55, .2);
  if (m < TAIL + .5) {
#if TIGER
    return Paint(mix(uHide, uDark, smoothstep(.2, .4, sin(length(p.yz - vec2(.44, -.30)) * 52.))), 0., 0., .3);
#elif KIND == 1
    return Paint(mix(uHide, uPale, smoothstep(-.62, -.72, p.z)) * (.9 + .2 * noise(p.xz * 30.)), 0., 0., .3);
#elif KIND == 2
    return Paint(mix(uHide, uPale, smoothstep(TAILS == 1 ? .54 : .68, TAILS == 1 ? .60 : .75, length(p - vec3(0., .42, -.28)) + .02 * sin(p.x * 70.)) * step(p.z, -.2)), 0., 0., .35);
#else
  #if defined(TRAIN) && TRAIN < 3
    if (m > TAIL + .015) {
      vec3 o = p - vec3(0., .58, -.20); float far = length(o.xy), a = atan(o.x, o.y);
    #if TRAIN == 1
      vec3 hue = .5 + .5 * cos(a * 1.15 + vec3(.6, -1.2, 2.6)); hue = mix(hue, vec3(1.), .12); float each = .29, b = a - clamp(round(a / each), -5., 5.) * each, eye = length(vec2(far * sin(b), far * cos(b) - .80) * vec2(1.15, .95));
      if (m > TAIL + .025) return Paint(eye < .034 ? uDark : eye < .066 ? vec3(1., .86, .36) : hue, .5, .35, .3); return Paint(mix(uHide, hue, smoothstep(.15, .55, far)) * (.86 + .2 * step(.5, fract(far * 16.))), .3, .2, .3);
    #else
      return Paint(mix(mix(uHide, uMark, smoothstep(.15, .50, far)), TIPS, smoothstep(.60, .98, far)), 0., .55 + .4 * smoothstep(.2, .6, far), .5);
    #endif
    }
  #endif
    float l = max(abs(p.x) * 1.15, -p.z * .95); return Paint(mix(uHide, mix(uMark, TIPS, smoothstep(.42, .62, l)), smoothstep(.16, .38, l)), 0., .25 + .6 * smoothstep(.2, .5, l), .3);
#endif
  }
  return Paint(vec3(.98, .76, .30), .9, 0., 0.);
}
