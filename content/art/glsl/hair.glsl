// Hair and hats. STYLE 1 a man's topknot with a golden crown, 2 a woman's buns and long hair,
// 3 and 4 the same under a bamboo hat, or with JUDGE under an official's cap. With HATLESS, another part draws the hat.

uniform vec3 uHair, uShine, uMetal, uSash, uGem;

const float HAIR = 20., GOLD = 21., RIBBON = 22., STRAW = 23., BUD = 24., LOOSE = 25., BONNET = 26.;
#define LONG (STYLE == 2 || STYLE == 4)
#define HAT (STYLE > 2)
/** The bamboo hat. It is steep and narrow, so that hair, neck and shoulders stay visible from above and behind. */
const float PEAK = .40, SLOPE = 1.08, BRIM = .355;

/** The height at which the fringe ends above the face: tips between soft arches. */
float fringe(float x) {
#if LONG
  float k = x * 11. + .5, f = abs(fract(k) - .5) * 2.;
  return .068 - 1.1 * x * x + .050 * (1. - pow(f, 1.4));
#else
  float d = abs(x + .045), f = abs(fract(d * 8.5 + .25) - .5) * 2.;                                          // parted, falling to both temples
  return .185 - .98 * d + .045 * (1. - f);
#endif
}

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.);
  vec3 c = headOf(p);
  float far = length(c - vec3(0., .05, -.05)) - .62;
  if (far > .15) return vec2(far, HAIR);
  float a = atan(c.x, c.z + .02);
  float cap = egg(c - vec3(0., .028, -.022), vec3(.296, .283, .292)) - .006 * sin(a * 13. + c.y * 5.) * smoothstep(.25, .02, c.y);
  float side = LONG ? .232 : .240;
  float open = max(max(abs(c.x) - side - .03 * smoothstep(0., -.2, c.y) - .25 * max(.12 - c.z, 0.), (c.y - fringe(c.x)) * .55), (LONG ? .045 : -.02) + .25 * max(c.y, 0.) - c.z);
  cap = carve(cap, open, .012);
  cap = max(cap, -(c.y + (LONG ? .22 : .17) + .05 * smoothstep(.1, -.2, c.z)));
  vec3 w = uSway * uHead; w.z = max(w.z, -.16);
#if LONG
  vec3 e = vec3(0., -.42, -.20) + w * 1.3, m = vec3(0., -.20, -.27) + w * .35;                            // long hair down the back
  vec3 s = vec3(c.x * .62, c.yz); float back = tail(s, vec3(0., -.02, -.16), m, e, .135, .055);
  back += .010 * sin(c.x * 62.) * smoothstep(-.05, -.3, c.y);
  put(r, join(cap, back * .85, .05), HAIR);
  for (float i = -1.; i < 2.; i += 2.) {
    vec3 t = vec3(i * .225, -.34, .085) + w * .7;                                                         // locks in front of the ears
    put(r, tail(c, vec3(i * .246, .03, .10), vec3(i * .285, -.16, .13), t, .044, .012), LOOSE);
  #if !HAT
    vec3 b = c - vec3(i * .092, .395, -.085); b.xy = turn(i * .48) * b.xy;                                 // two tall loops
    put(r, length(vec2(length(b.xy * vec2(1.75, .95)) - .088, b.z)) - .027, LOOSE);
    vec3 z = vec3(i * .33, -.10, -.13) + w * .9;
    put(r, tail(c, vec3(i * .09, .285, -.13), vec3(i * .36, .22, -.20), z, .012, .021), RIBBON);
    put(r, limb(c, vec3(i * .06, .30, -.05), vec3(i * .185, .335, -.045), .009, .011), GOLD);
    put(r, length(c - vec3(i * .195, .338, -.045)) - .021, BUD);
    put(r, limb(c, vec3(i * .195, .32, -.045), vec3(i * .20, .25, -.02) + w * .2, .006, .012), GOLD);
  #endif
  }
  #if !HAT
  vec3 t = c - vec3(0., .295, -.06); put(r, max(ring(t * vec3(1., .7, 1.), .072, .022), -.03 - t.y), GOLD);
  put(r, egg(t - vec3(0., .015, .085), vec3(.022, .030, .016)), BUD);
  vec3 f = c - vec3(-.215, .135, .145); float pet = length(f) - .030 - .014 * cos(atan(f.y, f.z - f.x) * 5.);   // a flower at the temple
  put(r, pet * .8, BUD); put(r, length(f - vec3(-.018, .008, .024)) - .016, GOLD);
  #endif
#else
  for (float i = -1.; i < 2.; i += 2.) put(r, tail(c, vec3(i * .262, .05, .07), vec3(i * .292, -.08, .085), vec3(i * .262, -.21, .10) + w * .3, .036, .008), LOOSE);
  cap = join(cap, tail(c, vec3(0., -.06, -.22), vec3(.0, -.17, -.26), vec3(.02, -.25, -.24) + w * .4, .10, .02), .06);
  put(r, cap, HAIR);
  #if !HAT
  vec3 k = c - vec3(0., .315, -.06);
  put(r, egg(k - vec3(0., .055, 0.), vec3(.066, .070, .066)), LOOSE);                                     // topknot in its crown
  put(r, max(ring(k * vec3(1., .6, 1.), .062, .020), -.03 - k.y), GOLD);
  put(r, limb(k, vec3(-.145, .035, .0), vec3(.145, .025, .0), .010, .013), GOLD);
  put(r, length(k - vec3(0., .035, .078)) - .020, BUD);
  vec3 z = vec3(0., .08, -.33) + w * .9, y = vec3(.03, -.20, -.40) + w * 1.8;                              // the hair that hangs from the topknot
  put(r, tail(c, vec3(0., .36, -.09), vec3(0., .37, -.28), z, .040, .052), LOOSE); put(r, limb(c, z, y, .052, .010), LOOSE);
  #endif
#endif
#ifdef BEARD
  put(r, join(egg(c - vec3(0., -.20, .17), vec3(.115, .085, .07)), limb(c, vec3(0., -.22, .19), vec3(0., -.24 - BEARD, .15) + w * .3, .075, .012), .05), LOOSE);
  put(r, limb(vec3(abs(c.x), c.yz), vec3(.012, -.128, .268), vec3(.095, -.165, .225), .020, .006), LOOSE);
#endif
#ifdef JUDGE
  put(r, max(egg(c - vec3(0., .10, -.02), vec3(.315, .215, .315)), .115 + .06 * smoothstep(.1, -.2, c.z) * -1. - c.y), BONNET); put(r, box(c - vec3(0., .345, -.10), vec3(.185, .115, .130), .07), BONNET);
  vec3 v = vec3(abs(c.x), c.yz) - vec3(.30, .19, -.16); put(r, limb(v, vec3(-.08, 0., 0.), vec3(.14, .02, 0.), .014, .014), GOLD); put(r, egg(v - vec3(.26, .025, 0.), vec3(.150, .062, .022)), BONNET);
  put(r, box(c - vec3(0., .215, .275), vec3(.052, .046, .030), .02), GOLD); put(r, length(c - vec3(0., .215, .305)) - .026, BUD); put(r, ring(c - vec3(0., .132, -.02), .308, .014), GOLD);
#elif HAT && !defined(HATLESS)
  vec3 h = c - vec3(0., .17, -.015); float l = length(h.xz), cone = max((h.y + l * SLOPE - PEAK) * .82, -(h.y + l * SLOPE - PEAK + .03) * .82);
  put(r, max(cone, l - BRIM), STRAW);
  put(r, length(h - vec3(0., PEAK, 0.)) - .028, RIBBON);
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 c = headOf(p);
  if (m == HAIR || m == LOOSE) {
    vec3 o = normalize(c - vec3(0., -.02, -.02)); float a = atan(c.x, c.z);
    float band = abs(o.y - .56 - .035 * sin(a * 13.) - .02 * sin(a * 31.));
    vec3 k = mix(uHair * .82, uHair * 1.18, smoothstep(-.3, .3, c.y));
    k *= 1. + .13 * sin(a * 26. + c.y * 9.) * smoothstep(.3, .12, c.y);
    if (m == HAIR) k = mix(k, uShine, smoothstep(.085, .03, band) * .85); else k = mix(k, uShine, .25 * smoothstep(.5, .9, n.y));
    return Paint(k, .12, 0., .25);
  }
  if (m == GOLD) return Paint(uMetal, 1., 0., 0.);
  if (m == RIBBON) return Paint(uSash, 0., 0., .2);
  if (m == BUD) return Paint(uGem, .6, .3, .3);
  if (m == BONNET) return Paint(vec3(.13, .11, .16), .5, 0., 0.);
  vec3 h = c - vec3(0., .17, -.015); float l = length(h.xz), a = atan(h.x, h.z);
  vec3 k = mix(vec3(.86, .70, .40), vec3(.70, .50, .26), step(.5, fract(l * 26. + .5 * step(.5, fract(a * 6.4)))) * .6 + .25 * step(.86, fract(a * 6.4)));
  if (abs(l - BRIM + .025) < .018) k = uSash; if (h.y + l * SLOPE < PEAK - .02) k *= .45;
  return Paint(k, 0., 0., .2);
}
