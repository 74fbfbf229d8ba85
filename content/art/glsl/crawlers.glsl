// Animals with a shell that face +z. KIND 1 tomb beetle, 2 scorpion, 3 crab.

#include animal

float rise() { return .015 * uBreath + .015 * sin(TURN * 2.) * uMove - .04 * uHurt + .03 * max(uStrike, 0.); }

/** Adds pairs of legs, from the front to the rear. */
void legs(inout vec2 r, vec3 p, float pairs, float wide, float far, float knee) {
  for (float s = -1.; s < 2.; s += 2.) for (float i = 0.; i < pairs; i++) {
    float w = TURN + i * 1.9 + (s > 0. ? PI : 0.), aim = mix(.55, -.85, i / (pairs - 1.)), lift = max(0., cos(w)) * uMove; vec3 d = vec3(s * cos(aim), 0., sin(aim));
    vec3 a = vec3(0., .14 + rise(), -.02) + d * wide, f = a * vec3(1., 0., 1.) + d * far + vec3(0., .015 + .08 * lift, .08 * sin(w) * uMove), k = mix(a, f, .45) + vec3(0., knee, 0.);
    put(r, limb(p, a, k, .042, .036), DARK); put(r, limb(p, k, f, .036, .010), DARK);
  }
}

/** Adds a pair of pincers, from the shoulder `a` over the elbow `e` to the palm. */
void pincers(inout vec2 r, vec3 f, vec3 a, vec3 e, vec3 palm, float size) {
  float open = .35 + .5 * max(-uStrike, 0.) - .3 * max(uStrike, 0.); put(r, limb(f, a, e, .050, .044), DARK); put(r, limb(f, e, palm, .044, .060 * size), DARK);
  vec3 q = (f - palm) / size; q.xz = turn(-.35) * q.xz; put(r, egg(q - vec3(0., 0., .06), vec3(.105, .080, .135)) * size, HIDE);
  put(r, tail(q, vec3(.055, 0., .12), vec3(.115 + .10 * open, 0., .23), vec3(.010 + .14 * open, 0., .36), .054, .005) * size, MARK); put(r, tail(q, vec3(-.050, 0., .12), vec3(-.100 - .06 * open, 0., .21), vec3(-.015 - .09 * open, 0., .32), .042, .005) * size, MARK);
}

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 b = p - vec3(0., rise(), .12 * uStrike), f = vec3(abs(b.x), b.yz); float i, d, hit = max(uStrike, 0.);
#if KIND == 1
  legs(r, p, 3., .17, .30, .13);
  put(r, egg(b - vec3(0., .225, -.12), vec3(.265, .205, .33)), HIDE); put(r, egg(b - vec3(0., .205, .20), vec3(.215, .150, .150)), TAIL); put(r, egg(b - vec3(0., .160, .34), vec3(.130, .095, .105)), DARK);
  put(r, length(f - vec3(.095, .190, .395)) - .036, EYE);
  put(r, tail(f, vec3(.070, .15, .40), vec3(.270 - .08 * hit, .17, .52), vec3(.050 - .04 * hit, .20, .72), .046, .006), MARK); put(r, limb(f, vec3(.165 - .05 * hit, .175, .55), vec3(.085 - .04 * hit, .185, .56), .024, .004), MARK);
#elif KIND == 2
  legs(r, p, 4., .10, .38, .14);
  put(r, egg(b - vec3(0., .185, .10), vec3(.165, .095, .19)), TAIL); vec3 s = nth(b, vec3(0., .19, -.04), vec3(0., .19, -.32), 3., i); put(r, egg(s, vec3(.175 - .018 * i, .105, .075)), HIDE);
  put(r, length(f - vec3(.050, .262, .205)) - .030, EYE);
  pincers(r, f, vec3(.12, .17, .20), vec3(.36, .24, .24), vec3(.34, .20, .44), 1.05);
  vec3 last = vec3(0., .19, -.36); // the tail bends over the back and a little to the side, so that it is visible from the front
  for (float j = 1.; j < 6.; j++) { float t = j / 5., a = 3.5 * t - .75 * hit * t; vec3 next = vec3(.04 * sin(TURN + j) * uMove + .40 * sin(2.6 * t) * (1. - hit), .52 - .36 * cos(a) + .12 * t, -.38 - .30 * sin(a) + .30 * hit * t + .05 * t); next = mix(next, vec3(.05 * j * t, .08, -.40 - .13 * j), uDead); put(r, limb(b, last, next, .094 - .008 * j, .072 - .006 * j) , HIDE + mod(j, 2.) * .01); last = next; }
  put(r, egg(b - last - vec3(0., .0, .05), vec3(.080, .080, .095)), MARK); put(r, tail(b, last + vec3(0., .03, .10), last + vec3(0., .05, .23), last + vec3(0., -.13, .27), .040, .003), MARK);
#else
  legs(r, p, 4., .24, .32, .13);
  d = egg(b - vec3(0., .25, -.02), vec3(.345, .175, .245)); put(r, d, HIDE); put(r, egg(b - vec3(0., .195, .0), vec3(.325, .115, .245)), PALE);
  vec3 s = nth(f, vec3(.325, .28, .06), vec3(.240, .28, -.19), 2., i); put(r, limb(s, vec3(0.), vec3(.095, .055, -.02 - .02 * i), .042, .004), MARK); s = nth(f, vec3(0., .41, .02), vec3(.17, .385, .02), 1., i); put(r, limb(s, vec3(0.), vec3(.015 * i, .080, -.01), .048, .006), MARK);
  put(r, limb(f, vec3(.085, .34, .17), vec3(.105, .455, .22), .022, .022), DARK); put(r, length(f - vec3(.105, .480, .225)) - .050, EYE);
  pincers(r, f, vec3(.25, .22, .12), vec3(.52, .27, .20), vec3(.40, .30 + .10 * max(-uStrike, 0.), .42), 1.55);
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 b = p - vec3(0., rise(), .12 * uStrike); vec2 s = vec2(abs(b.x), b.z);
  if (m < HIDE + .5) {
    vec3 k = uHide;
#if KIND == 1
    vec2 g = vec2(s.x, b.z + .14); float skull = min(length(g / vec2(.125, .105)) - 1., length((g + vec2(0., .10)) / vec2(.070, .075)) - 1.); // a skull on the wings
    k = mix(k, uMark * .8, smoothstep(.3, .9, sin(s.x * 30. + b.z * 4.)) * .25); if (s.x < .009) k = uDark;
    if (skull < 0. && b.y > .2) { k = uPale; if (length((g - vec2(.052, .004)) / vec2(.036, .036)) < 1. || length((g + vec2(0., .048)) / vec2(.012, .020)) < 1. || (b.z < -.26 && abs(fract(b.x * 26.) - .5) < .14)) k = uDark; }
    return Paint(k, .9, 0., 0.);
#elif KIND == 2
    if (m > HIDE + .005) k *= .86; return Paint(mix(k, uPale, smoothstep(.035, .02, s.x) * step(.27, b.y) * step(b.z, .0) * step(-.4, b.z)), .5, 0., .1);
#else
    k *= .92 + .16 * noise(b.xz * 24.); if (b.y > .30) { float spot = min(length((s - vec2(.13, -.10)) / vec2(.050, .040)), length((s - vec2(.0, -.17)) / vec2(.045, .030))); k = mix(k, uPale, smoothstep(1.1, .9, spot)); } return Paint(k, .55, 0., .1);
#endif
  }
  if (m < PALE + .5) return Paint(uPale, .3, 0., .2);
  if (m < DARK + .5) return Paint(uDark, .5, 0., .1);
  if (m < EYE + .5) { if (KIND == 3) return Paint(length(vec2(s.x - .105, b.y - .485)) < .022 && b.z > .2 ? uDark : vec3(1., .98, .90), .8, .3, .4); return Paint(uEyeLight, .8, .85, .4); }
  if (m < MARK + .5) return Paint(uMark, .6, 0., .1);
  return Paint(uHide * .82, .7, 0., .1);
}
