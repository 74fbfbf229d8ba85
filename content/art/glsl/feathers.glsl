// Wings with feathers in three rows. KIND 1 plain, 2 of a phoenix, 5 of a thunder roc, 7 holy, with a second pair
// below.

#if KIND == 5
  #define COUNT 8
#elif KIND == 7
  #define COUNT 9
#else
  #define COUNT 7
#endif

const float GOLD = 56., SPARK = 57.;

/** Lightning from a to b. It strikes four times in each beat of the wings. */
float strike(vec3 q, vec3 a, vec3 b, float seed) {
  float k = floor(uPhase * 4. + .01) * 3.1 + seed, d = 9.; vec3 from = a;
  for (float i = 1.; i < 6.; i++) { vec3 to = mix(a, b, i / 5.) + (i < 5. ? vec3(hash(vec2(i, k)) - .5, hash(vec2(k, i)) - .5, 0.) * .20 : vec3(0.)); d = min(d, limb(q, from, to, .016, .012)); from = to; }
  return d;
}

vec2 wing(vec3 q) {
  vec2 r = vec2(9., 8.);
  put(r, tail(q, vec3(0.), vec3(.16, .16, 0.), vec3(.30, .30, 0.), .045, .028), 52.);
  for (int row = 0; row < 3; row++) for (int i = 0; i < COUNT; i++) {
    float t = float(i) / float(COUNT - 1); if (row == 2 && i > COUNT - 3) break;
#if KIND == 5
    float L = mix(1.20, .42, pow(t, .75)) * (row == 0 ? 1. : row == 1 ? .62 : .36), a = mix(1.05, -1.15, t);
#elif KIND == 7
    float L = mix(1.28, .52, pow(t, .85)) * (row == 0 ? 1. : row == 1 ? .66 : .40), a = mix(1.32, -.62, t);
#else
    float L = mix(.88, .34, pow(t, .8)) * (row == 0 ? 1. : row == 1 ? .66 : .40), a = mix(1.18, -.95, t);
#endif
    vec3 f = q - vec3(mix(.20, .0, t), mix(.22, .0, t), 0.) * (row == 0 ? 1. : .9) - vec3(0., 0., float(row) * .022 - .007 * float(i)); f.xy = turn(a) * f.xy;
    float w = .050 + .022 * t, x = clamp(f.x / L, 0., 1.);
#if KIND == 2
    f.y += .05 * sin(f.x * 13. - uPhase * 6.28 + float(i)) * f.x; f.y -= .30 * f.x * f.x; w *= 1.05 * (1.25 - x * .7);
#elif KIND == 5
    f.y += .38 * f.x * f.x; w *= 1.45 * (1.15 - x * x * .90);
#elif KIND == 7
    f.y += .16 * f.x * f.x; w *= 1.12 * (.75 + .35 * x);
#else
    f.y += .26 * f.x * f.x; w *= .75 + .45 * x;
#endif
    put(r, egg(f - vec3(L * .52, 0., 0.), vec3(L * .52, w, .013)) * .62, 50. + float(row) + mod(float(i), 2.) * .6);
  }
#if KIND == 5
  put(r, strike(q, vec3(.10, .12, .06), vec3(.62, .92, .05), 1.), SPARK);
  put(r, strike(q, vec3(.14, .06, .06), vec3(1.00, .28, .05), 7.), SPARK);
#elif KIND == 7
  for (float i = 0.; i < 6.; i++) {                                                                   // the lower pair
    float t = i / 5., L = mix(.98, .52, t), a = mix(-.50, -1.35, t); vec3 f = q - vec3(.05, -.05, -.03 - .007 * i); f.xy = turn(a) * f.xy; f.y -= .20 * f.x * f.x;
    put(r, egg(f - vec3(L * .52, 0., 0.), vec3(L * .52, .062, .013)) * .62, 50. + mod(i, 2.) * .6);
  }
  put(r, tail(q - vec3(0., 0., .045), vec3(.02, .02, 0.), vec3(.10, .34, 0.), vec3(.34, .46, 0.), .030, .012), GOLD); // a gilded ridge with stones
  for (float i = 0.; i < 3.; i++) put(r, length(q - vec3(.045 + .085 * i, .10 + .145 * i - .02 * i * i, .075)) - .034 + .005 * i, SPARK);
#endif
  return r;
}

#if KIND == 7
/** A crown of rays behind the head. */
vec2 between(vec3 q) {
  q -= vec3(0., .40, -.25); float l = length(q.xy), a = atan(q.x, q.y), d = length(vec2(l - .43, q.z)) - .017; float k = floor(a / (PI / 8.) + .5), b = a - k * PI / 8.;
  vec3 f = vec3(l * sin(b), l * cos(b) - .48, q.z); float L = mod(k + 16., 2.) < .5 ? .17 : .09;
  return vec2(min(d, max(abs(f.x) + abs(f.z) - .026 * (1. - f.y / L), -f.y) * .7), SPARK + 1.);
}
#endif

Paint plumage(float m, vec3 q, vec3 n) {
  if (m > SPARK + .5) return Paint(vec3(1., .90, .52), 0., 1., 0.);
  if (m > SPARK - .5) return Paint(KIND == 5 ? vec3(.93, .86, 1.) : uTip, 1., KIND == 5 ? 1. : .5, 0.);
  if (m > GOLD - .5) return Paint(uEdge, 1., .15, 0.);
  float l = length(q), row = floor(m) - 50., t = smoothstep(.12, (row < .5 ? .92 : row < 1.5 ? .66 : .42) * (KIND > 2 ? 1.30 : 1.), l);
  vec3 k = mix(mix(uNear, uMid, smoothstep(.0, .55, t)), uTip, smoothstep(.5, 1., t));
  return Paint(k, 0., KIND == 2 ? .75 : KIND == 7 ? .45 : .18, .6);
}
