// A biting flower with tendrils as arms. It can't walk, and moves with the skeleton of people.

uniform vec3 uPetal, uHeart, uStem, uLeaf, uEyeLight;

const float PETAL = 60., THROAT = 61., STEM = 62., LEAF = 63., TOOTH = 64., EYE = 65., LIP = 66.;

/** Repeats a part n times around the middle: returns p in the coordinates of the nearest one, which points up. */
vec3 around(vec3 p, float n, float from) { float a = atan(p.x, p.y) - from, k = floor(a * n / (2. * PI) + .5) * 2. * PI / n + from; p.xy = turn(-k) * p.xy; return p; }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 c = headOf(p) - vec3(0., .02, .05), foot_ = vec3(uWaist.x * .3, .03, uWaist.z * .3 - .02);
  vec3 o = around(c, 6., 0.), i = around(c, 6., PI / 6.);
  o.z -= .10 - 2.2 * pow(max(o.y - .24, 0.), 2.); i.z -= -.01 - 1.6 * pow(max(i.y - .26, 0.), 2.);
  put(r, egg(o - vec3(0., .315, 0.), vec3(.150, .215, .040)) * .7, PETAL); put(r, egg(i - vec3(0., .36, -.05), vec3(.165, .240, .040)) * .7, PETAL + .01);
  float bud = carve(egg(c, vec3(.225, .215, .190)), egg(c - vec3(0., -.035, .185), vec3(.150, .105, .120)), .02); put(r, bud, LIP);
  put(r, egg(c - vec3(0., -.03, .02), vec3(.155, .11, .10)), THROAT);
  for (float k = 0.; k < 8.; k++) { float a = k * .785 + .39; vec3 t = vec3(cos(a) * .135, -.035 + sin(a) * .092, .165); put(r, limb(c, t, t + vec3(-cos(a) * .050, -sin(a) * .060, .025), .021, .003), TOOTH); }
  put(r, egg(vec3(abs(c.x), c.yz) - vec3(.085, .120, .150), vec3(.038, .030, .028)), EYE);
  vec3 back = uHeadAt - uHead[2] * .15 + vec3(0., -.04, 0.);
  put(r, join(tail(p, back, uWaist + vec3(0., .12, -.13), foot_, .070, .10), egg(p - foot_ - vec3(0., .06, 0.), vec3(.17, .11, .17)), .08) - .006 * sin(p.y * 45.), STEM);
  for (float k = 0.; k < 6.; k++) { float a = k * 1.047 + .3; vec3 l = p - foot_ - vec3(0., .05, 0.); l.xz = turn(a) * l.xz; l.y += -.55 * l.x + 1.3 * l.x * l.x; put(r, egg(l - vec3(.24, 0., 0.), vec3(.22, .022, .090)) * .62, LEAF); }
  for (int k = 0; k < 6; k += 3) {
    float s = k == 0 ? -1. : 1.; vec3 a = uWaist + vec3(0., .10, -.06), e = uArms[k + 1] + vec3(s * .14, .02, 0.), h = uArms[k + 2] + vec3(s * .15, .07, .06), v = normalize(h - e);
    put(r, tail(p, a, e, h, .045, .030), STEM);
    for (float j = -1.; j < 2.; j++) put(r, limb(p, h, h + v * .13 + vec3(j * .075, .05 - .03 * abs(j), .03), .040, .004), LEAF);
    vec3 l = p - mix(a, e, .75); l.xy = turn(s * .8) * l.xy; put(r, egg(l - vec3(0., .08, 0.), vec3(.060, .105, .022)) * .7, LEAF);
  }
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 c = headOf(p) - vec3(0., .02, .05); float far = length(c.xy);
  if (m < PETAL + .5) {
    vec3 o = around(c, 6., m > PETAL + .005 ? PI / 6. : 0.), k = mix(uHeart, uPetal, smoothstep(.20, .36, far + .03 * sin(o.x * 90.))); k = mix(k, mix(uPetal, vec3(1.), .55), smoothstep(.44, .56, far)); if (m > PETAL + .005) k *= .86;
    if (far > .27 && far < .44 && length(fract(c.xy * 15.) - .5) < .22 && abs(o.x) < .09) k = uHeart * .8;
    return Paint(k, .15, 0., .35);
  }
  if (m < THROAT + .5) return Paint(uHeart * .30, 0., 0., 0.);
  if (m < STEM + .5) return Paint(uStem * mix(.75, 1.1, step(.3, fract(p.y * 7.))), .15, 0., .1);
  if (m < LEAF + .5) return Paint(mix(uLeaf * .75, uLeaf * 1.3, smoothstep(.1, .9, n.y)), .2, 0., .2);
  if (m < TOOTH + .5) return Paint(vec3(1., .97, .86), .3, 0., .3);
  if (m < EYE + .5) return Paint(uEyeLight, 0., 1., 1.);
  return Paint(mix(uHeart, vec3(1., .85, .35), .75) * (.85 + .25 * noise(c.xy * 40.)), .1, 0., .3);
}
