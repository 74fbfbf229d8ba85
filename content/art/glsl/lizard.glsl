// A lizard that faces +z. KIND 1 armoured with rocks, 2 on fire.

#include animal

float bend(float z) { return .055 * sin(z * 5. + TURN) * uMove + .015 * uBreath * z; }
vec3 head() { return vec3(bend(.4), .235 + .015 * uBreath + .05 * max(uStrike, 0.) - .05 * uHurt, .43 + .17 * uStrike - .05 * uHurt); }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 h = head(), c = p - h, m = vec3(abs(c.x), c.yz), b = p - vec3(bend(p.z), .01 * uBreath, 0.); float open = max(uStrike, 0.), i, d;
  d = join(egg(b - vec3(0., .19, .05), vec3(.180, .135, .24)), egg(b - vec3(0., .175, -.20), vec3(.165, .120, .22)), .10);
  d = join(d, tail(b, vec3(0., .17, -.32), vec3(0., .10, -.62), vec3(.10 * sin(TURN) * uMove, KIND == 2 ? .24 : .11, -.92), .115, .035), .06);
  put(r, join(d, limb(p, vec3(0., .20, .2), h, .12, .11), .06), HIDE);
  d = join(egg(c, vec3(.155, .110, .150)), egg(c - vec3(0., -.025, .13), vec3(.115, .066, .125)), .05); put(r, join(d, egg(m - vec3(.095, .070, .045), vec3(.052, .050, .055)), .02), HIDE + .01);
  put(r, egg(m - vec3(.110, .082, .072), vec3(.036, .034, .036)), EYE); put(r, limb(c, vec3(0., -.065, .0), vec3(0., -.075 - .11 * open, .19), .075, .052), PALE);
  for (float s = -1.; s < 2.; s += 2.) for (float z = -1.; z < 2.; z += 2.) {
    float w = TURN + (s * z > 0. ? 0. : PI); vec3 top = vec3(s * .12, .17, z > 0. ? .16 : -.26), foot_ = top + vec3(s * .23, -.135 + .08 * max(0., cos(w)) * uMove, .06 + .12 * sin(w) * uMove), knee = top + vec3(s * .17, .03, .02);
    put(r, join(limb(p, top, knee, .070, .050), limb(p, knee, foot_, .050, .040), .03), HIDE); put(r, max(egg(p - foot_ - vec3(s * .01, -.005, .03), vec3(.060, .036, .070)), -p.y + .002), DARK);
  }
#if KIND == 1
  vec3 s = nth(b, vec3(0., .30, .20), vec3(0., .16, -.74), 6., i); float k = 1. - .09 * i; s.yz = turn(.45) * s.yz; put(r, box(s - vec3(0., .025, 0.), vec3(.085, .080, .062) * k, .020), TAIL);
  s = nth(vec3(abs(b.x), b.yz), vec3(.135, .255, .15), vec3(.125, .215, -.30), 3., i); s.xy = turn(.7) * s.xy; s.yz = turn(.4) * s.yz; put(r, box(s, vec3(.055, .072, .056), .016), TAIL);
  vec3 t = p - vec3(bend(-.92) + .10 * sin(TURN) * uMove, .14, -.93); t.xz = turn(.6) * t.xz; put(r, min(box(t, vec3(.105, .100, .105), .03), gem(t, vec3(.19, .17, .19))), TAIL);
  put(r, limb(m, vec3(.060, .085, -.05), vec3(.115, .155, -.15), .045, .010), TAIL);
#else
  vec3 s = nth(b, vec3(0., .28, .26), vec3(0., .16, -.80), 7., i); float f = .5 + .5 * sin(i * 2.4 + TURN + 3. * uBreath);
  put(r, tail(s, vec3(0.), vec3(.02 * f, .13 + .05 * f, -.01), vec3(0., .21 + .10 * f - .012 * i, -.10), .066, .004) * .8, MARK);
  vec3 t = vec3(bend(-.92) + .10 * sin(TURN) * uMove, .25, -.92); put(r, tail(p, t, t + vec3(.03 * f, .17, -.05), t + vec3(-.02, .33 + .04 * f, .02), .105, .004), MARK);
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 c = p - head(); float skin = noise(p.xz * 26.);
  if (m < HIDE + .5) {
    vec3 k = uHide * (.92 + .16 * skin); k = mix(k, uPale, smoothstep(.15, .10, p.y) * step(abs(p.x), .2));
    float spot = smoothstep(.62, .68, noise(p.xz * 13. + 3.)); if (KIND == 2) { k = mix(k, uMark, spot); return Paint(k, .4, spot * .7, .1); }
    return Paint(mix(k, uDark, spot * .5), .2, 0., .2);
  }
  if (m < PALE + .5) return Paint(uPale, .1, 0., .3);
  if (m < DARK + .5) return Paint(uDark, .2, 0., .2);
  if (m < EYE + .5) { vec2 e = vec2(c.z - .095, c.y - .085); if (uHurt > .5 || abs(e.x) < .010) return Paint(uDark, .5, 0., 0.); return Paint(uEyeLight, .8, .8, .3); }
  if (m < MARK + .5) { float tip = smoothstep(.26, .52, p.y); return Paint(mix(uMark, vec3(1., .92, .45), tip), 0., .95, .5); }
  vec3 k = uMark * (.84 + .26 * noise(p.xz * 16. + p.y * 9.)); return Paint(mix(k, uMark * 1.25, smoothstep(.5, .9, n.y)), .1, 0., 0.);
}
