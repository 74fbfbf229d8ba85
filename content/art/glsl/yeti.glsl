// A snow ape on the skeleton of people: bent low, with arms that nearly touch the ground.

#include animal

const float LONG = 1.55;
vec3 faceOf(vec3 p) { return headOf(p - vec3(0., -.15, .12)); }
float shag(vec3 p) { return .016 * abs(sin(p.x * 26. + 2. * sin(p.y * 17.))) + .010 * sin(p.y * 38. + p.z * 30.); }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 q = chestOf(p), c = faceOf(p), m = vec3(abs(c.x), c.yz);
  float d = join(egg(q - vec3(0., .70, -.03), vec3(.315, .215, .225)), egg(q - vec3(0., .45, .01), vec3(.180, .165, .16)), .12); put(r, (d - shag(q)) * .75, HIDE);
  d = egg(c - vec3(0., .02, -.02), vec3(.225, .215, .21)); put(r, (join(d, limb(c, vec3(0., .14, -.04), vec3(0., .32, -.12), .12, .01), .06) - shag(c) * .7) * .75, HIDE);
  d = join(egg(c - vec3(0., -.02, .125), vec3(.155, .140, .115)), egg(c - vec3(0., -.105, .155), vec3(.115, .075, .10)), .05); put(r, d, MARK); put(r, limb(m, vec3(.0, .060, .235), vec3(.125, .095, .190), .032, .024), HIDE + .01);
  put(r, egg(m - vec3(.068, .022, .226), vec3(.036, .030, .022)), EYE); put(r, egg(c - vec3(0., -.035, .250), vec3(.036, .026, .022)), DARK); put(r, limb(m, vec3(.055, -.140, .235), vec3(.060, -.070, .262), .020, .003), PALE);
  for (int i = 0; i < 6; i += 3) {
    float s = i == 0 ? -1. : 1.; vec3 a = uArms[i] + vec3(s * .05, -.02, 0.), e = a + (uArms[i + 1] - uArms[i]) * LONG + vec3(s * .05, 0., 0.), h = e + (uArms[i + 2] - uArms[i + 1]) * LONG; h.y = max(h.y, .09);
    put(r, (join(limb(p, a, e, .105, .080), limb(p, e, h, .085, .115), .04) - shag(p) * .8) * .75, HIDE); vec3 v = normalize(h - e); put(r, egg(p - h - v * .07, vec3(.100)), MARK);
    for (float k = -1.; k < 2.; k++) { vec3 f = h + v * .13 + vec3(k * .055, 0., .03); put(r, limb(p, f, f + v * .09 + vec3(0., 0., .03), .026, .004), PALE); }
    put(r, (join(limb(p, uLegs[i], uLegs[i + 1], .110, .085), limb(p, uLegs[i + 1], uLegs[i + 2], .085, .075), .03) - shag(p) * .6) * .75, HIDE); put(r, max(egg(p - uLegs[i + 2] - vec3(0., -.02, .045), vec3(.085, .05, .12)), uLegs[i + 2].y - .052 - p.y), MARK);
  }
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 c = faceOf(p);
  if (m < HIDE + .5) { float fur = noise(vec2(p.x * 34., p.y * 12. + p.z * 14.)); vec3 k = mix(uHide * (.86 + .2 * fur), uMark, smoothstep(.012, .0, shag(p)) * .26); return Paint(mix(k, uDark, max(smoothstep(.34, .06, p.y + .1 * fur) * .35, smoothstep(.13, .03, abs(p.x) + .06 * fur) * smoothstep(.10, -.05, c.z) * .55)), 0., 0., .4); } // darker along the back
  if (m < PALE + .5) return Paint(uPale, .6, .15, .3);
  if (m < DARK + .5) return Paint(uDark, .3, 0., .2);
  if (m < EYE + .5) { if (uEyes > .5) return Paint(uDark, 0., 0., .3); return Paint(length(vec2(abs(c.x) - .064, c.y - .020)) < .011 ? uDark : uEyeLight, 0., .95, .5); }
  vec3 k = uMark * (.92 + .14 * noise(p.xy * 28.)); if (c.z > .1 && abs(c.x) < .08 && abs(c.y + .118 - 1.4 * c.x * c.x) < .012) k = uDark; return Paint(k, .15, 0., .4);
}
