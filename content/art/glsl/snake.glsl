// Snakes that face +z. KIND 1 crawls with a raised neck, KIND 2 is coiled up and has a hood.

#include animal

float wind(float z) { return .17 * smoothstep(.22, -.25, z) * sin(z * 7.6 + TURN + .25 * uBreath); }
/** The position of the head. When the snake is dead, it is on the ground. */
vec3 head() {
  vec3 h = KIND == 1 ? vec3(.02 * sin(TURN) * uMove, .50 + .02 * uBreath - .26 * max(uStrike, 0.) + .06 * max(-uStrike, 0.) - .12 * uHurt, .30 + .30 * uStrike - .08 * uHurt)
    : vec3(.04 * sin(TURN) * uMove, .84 + .02 * uBreath - .24 * max(uStrike, 0.) - .10 * uHurt, .17 + .32 * uStrike - .08 * uHurt);
  return mix(h, KIND == 1 ? vec3(.06, .10, .42) : vec3(.20, .10, .56), uDead);
}
vec3 hoodOf(vec3 p) { vec3 n = p - head() - vec3(0., -.15, -.10); n.yz = turn(.12 + .5 * max(uStrike, 0.) + 1.2 * uDead) * n.yz; return n; }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 h = head(), c = p - h, m = vec3(abs(c.x), c.yz); float open = max(uStrike, 0.), d;
#if KIND == 1
  float z = clamp(p.z, -.98, .12), thick = .105 * smoothstep(-1.08, -.35, z) + .004;
  d = (length(vec3((p.x - wind(z)) * .70, p.y - thick, p.z - z)) - thick) * .85;
  vec3 a = vec3(wind(.12), .10, .10); d = join(d, tail(p, a, vec3(a.x * .3, .10, .34), h + vec3(0., -.05, -.05), .105, .078), .05);
  put(r, d, HIDE);
#else
  vec3 b = p - vec3(.05 * sin(TURN + p.y * 6.) * uMove, 0., 0.);
  put(r, ring(b - vec3(0., .105, -.05), .285, .108) * .9, HIDE); put(r, ring(b - vec3(0., .270, -.08), .180, .098) * .9, HIDE + .002); put(r, tail(b, vec3(-.26, .10, -.14), vec3(-.50, .05, -.30), vec3(-.20, .06, -.60), .098, .008), HIDE);
  d = tail(p, vec3(0., .30, -.14), mix(vec3(0., .68, -.28), vec3(.05, .50, .26), uDead), h + vec3(0., -.02, -.07), .120, .080);
  put(r, join(d, egg(hoodOf(p), vec3(.235 - .10 * uDead, .215, .050)), .05) * .9, TAIL);
#endif
  d = join(egg(c, vec3(.135, .092, .145)), egg(c - vec3(0., -.012, .12), vec3(.092, .062, .115)), .05); put(r, d, HIDE + .01);
  put(r, limb(c, vec3(0., -.055, .02), vec3(0., -.065 - .10 * open, .17), .060, .040), PALE);
  for (float i = 0.; i < 2.; i++) put(r, limb(m, vec3(0., -.045 - .04 * open, .20), vec3(.035 * i, -.070, .33), .010, .006), GOLD);
  if (uStrike > .2) put(r, limb(m, vec3(.045, -.03, .18), vec3(.045, -.11, .19), .014, .002), PALE);
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 c = p - head();
  if (m < HIDE + .5) {
    bool neck = KIND == 1 && p.y > .22 && uDead == 0.; float along = KIND == 2 ? atan(p.x, p.z + .06) * .55 : neck ? p.y * 1.3 + .12 : p.z; vec3 k = uHide;
    if (m < HIDE + .005) {
      float scales = noise(vec2(along * 60., p.x * 60.)), band = abs(fract(along * 5.2) - .5); k *= .85 + .3 * scales;
      if (band < .19) k = uMark * (.9 + .2 * scales); else if (band < .25) k = uDark;
      if (neck && n.z > .45) k = uPale * (step(.25, fract(p.y * 22.)) * .2 + .8);
    } else { k = mix(k, uMark, smoothstep(.035, .025, abs(abs(c.x) - .5 * c.z + .015)) * step(c.z, .10) * step(.02, c.y)); k = look(k, vec3(c.x * 1.05, c.y * 1.25 - .012, c.z), true); }
    return Paint(k, .5, 0., .15);
  }
  if (m < PALE + .5) return Paint(uPale, .2, 0., .3);
  if (m > TAIL + .5) return Paint(vec3(.91, .25, .17), .3, .2, .2);
  vec3 w = hoodOf(p), k = uHide; vec2 e = vec2(abs(w.x) - .105, w.y - .03); // bars on the belly, rings on the back
  if (n.z > .1) { k = mix(uPale, uMark, step(.55, fract(p.y * 13.))); if (abs(w.x) > .12) k = uMark; } else if (length(w.xy) < .24 && abs(length(e) - .045) < .017) k = uMark; else if (length(w.xy) < .24 && length(e) < .03) k = uDark;
  return Paint(k, .4, .05, .2);
}
