// Flying animals without feathers that face +z. KIND 1 bat, 2 moth with a face on its wings.

#include animal

const bool BAT = KIND == 1;
float flap() { return mix(BAT ? sin(TURN) * .85 + .1 : .38 + .42 * sin(TURN), -.10, uDead); }
/** A point in the coordinates of the body. The moth flies upright, so that its wings are visible. */
vec3 bodyOf(vec3 p) { vec3 b = p - vec3(0., mix(.62 - .05 * sin(TURN - .5) - .10 * uHurt, BAT ? .16 : .10, uDead), .10 * uStrike); b.yz = turn((BAT ? .10 + .3 * uStrike : .35 * uStrike - 1.25) * (1. - uDead)) * b.yz; return b; }
/** A point in the coordinates of the nearest wing: x along it, z ahead, y out of it. */
vec3 wingOf(vec3 b) { vec3 w = vec3(abs(b.x), b.yz) - vec3(.06, .02, 0.); w.xy = turn(-flap() * .7) * w.xy; w.y -= flap() * .45 * w.x * w.x; return w; }

const vec2 WRIST = vec2(.27, .16);
const float ANGLES[5] = float[5](-.22, -.86, -1.48, -2.12, -2.95), LENGTHS[5] = float[5](.52, .50, .47, .42, .34);
/** The reach of the skin from the wrist in the direction `a`. */
float skin(float a) { for (int i = 0; i < 4; i++) if (a <= ANGLES[i] && a >= ANGLES[i + 1]) { float u = (ANGLES[i] - a) / (ANGLES[i] - ANGLES[i + 1]); return mix(LENGTHS[i], LENGTHS[i + 1], u) * (1. - .30 * sin(u * PI)); } return 0.; }
/** The distances to the upper and the lower wing of the moth. */
vec2 sails(vec2 v) { vec2 a = turn(-.42) * (v - vec2(.33, .15)), b = turn(.55) * (v - vec2(.24, -.20)); return vec2((length(a / vec2(.37, .215)) - 1.) * .215, (length(b / vec2(.25, .19)) - 1.) * .19 + .014 * sin(atan(b.y, b.x) * 9.)); }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 b = bodyOf(p), w = wingOf(b), c, m; float d;
#if KIND == 1
  put(r, join(egg(b - vec3(0., .0, -.03), vec3(.125, .135, .17)), egg(b - vec3(0., .08, .11), vec3(.13, .12, .12)), .08), HIDE);
  c = b - vec3(0., .115, .17); m = vec3(abs(c.x), c.yz); put(r, join(egg(c, vec3(.160, .140, .145)), egg(c - vec3(0., -.045, .12), vec3(.075, .055, .065)), .05), HIDE + .01);
  d = limb(m, vec3(.095, .09, -.02), vec3(.195, .330, -.05), .078, .008); put(r, carve(d, limb(m, vec3(.105, .10, .045), vec3(.185, .28, .0), .050, .006), .01), HIDE + .02);
  put(r, egg(c - vec3(0., -.025, .180), vec3(.034, .026, .02)), DARK); put(r, limb(m, vec3(.036, -.075, .15), vec3(.034, -.165, .15), .018, .003), PALE);
  for (float s = 0.; s < 2.; s++) put(r, limb(b, vec3((s * 2. - 1.) * .06, -.10, -.10), vec3((s * 2. - 1.) * .07, -.19, -.14), .022, .010), DARK);
  vec2 v = w.xz - WRIST; float far = skin(atan(v.y, v.x)); put(r, max((length(v) - far) * .5, abs(w.y) - .012) * .8, MARK);
  vec3 k = vec3(WRIST.x, 0., WRIST.y); put(r, limb(w, vec3(0., 0., .02), k, .036, .028) * .85, DARK); put(r, tail(w, k, k + vec3(.0, .01, .08), k + vec3(.05, .02, .11), .024, .003) * .85, PALE);
  for (int i = 0; i < 4; i++) put(r, limb(w, k, k + vec3(cos(ANGLES[i]), 0., sin(ANGLES[i])) * LENGTHS[i], .022, .007) * .85, DARK);
#else
  put(r, join(egg(b - vec3(0., .03, .06), vec3(.105, .105, .125)), egg(b - vec3(0., .01, -.17), vec3(.080, .080, .19)), .05) - .006 * sin(b.z * 70.), HIDE);
  c = b - vec3(0., .05, .21); m = vec3(abs(c.x), c.yz); put(r, egg(c, vec3(.095, .085, .085)), DARK); put(r, length(m - vec3(.062, .035, .045)) - .044, EYE);
  put(r, tail(m, vec3(.03, .05, .05), vec3(.09, .08, .20), vec3(.20, .10, .27), .020, .014), PALE); for (float i = 0.; i < 3.; i++) put(r, limb(m, vec3(.07 + .05 * i, .085, .17 + .035 * i), vec3(.13 + .05 * i, .085, .13 + .04 * i), .012, .004), PALE);
  vec2 s = sails(w.xz); put(r, max(s.x, abs(w.y - .012) - .012) * .7, MARK); put(r, max(s.y, abs(w.y + .016) - .012) * .7, TAIL);
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 b = bodyOf(p), w = wingOf(b); float fur = noise(b.xy * 34. + b.z * 28.);
  if (m < HIDE + .5) { vec3 k = uHide * (.85 + .3 * fur); if (BAT) { if (m > HIDE + .015) k = mix(k, uMark, step(.03, n.z) * .5); else if (m > HIDE + .005) k = look(k, b - vec3(0., .128, .17), true); else k = mix(k, uPale, smoothstep(.02, .10, b.z) * smoothstep(.05, -.02, b.y) * .35); } else k = mix(k, uPale, step(.5, fract(b.z * 11.)) * step(b.z, -.04) * .6); return Paint(k, 0., 0., .35); }
  if (m < PALE + .5) return Paint(uPale, .3, .1, .3);
  if (m < DARK + .5) return Paint(uDark, .3, 0., .2);
  if (m < EYE + .5) return Paint(uEyeLight, .9, .6, .3);
#if KIND == 1
  float l = length(w.xz - WRIST); return Paint(mix(uMark * 1.12, uMark * .62, smoothstep(.10, .46, l) + .15 * (fur - .5)), .15, .12, .4);
#else
  vec2 s = sails(w.xz), v = w.xz; float rim = m < MARK + .5 ? s.x : s.y; vec3 k = mix(uMark, uHide, smoothstep(-.16, -.02, rim) * .7) * (.94 + .12 * fur); if (rim > -.024) return Paint(uDark, .1, 0., .3);
  if (m < MARK + .5) { // eyes under angry brows
    vec2 e = turn(.42) * (v - vec2(.275, .125)); float l = length(e / vec2(.125, .080)); if (l < 1.25 || abs(e.y - .098) < .020 && abs(e.x) < .15) k = uDark;
    if (l < 1. && e.y < .052) { if (length(e / vec2(.032, .060)) < 1.) return Paint(uDark, 0., 0., 0.); return Paint(uEyeLight, 0., .9, .5); }
  } else { float y = v.y + .215 - .9 * v.x * v.x; if (v.x < .30 && abs(y) < .058) return Paint(abs(y) < .044 && abs(y) > .044 * abs(fract(v.x * 13.) * 2. - 1.) ? uPale : uDark, 0., .2, .4); } // a grin
  return Paint(k, 0., .10, .4);
#endif
}
