// The hare of the moon. It faces +z and hops.

uniform vec3 uHide, uPale, uDark, uEyeLight, uMark;
uniform float uWalk, uMove, uStrike, uHurt, uBreath; // as in animal.glsl

const float HIDE = 70., PALE = 71., DARK = 72., MARK = 74., GOLD = 76.;
#define TURN (2. * PI * uWalk)

float hop() { return .13 * max(0., sin(TURN)) * uMove - .04 * uHurt; }
vec3 head() { return vec3(0., .47 + .015 * uBreath + hop() + .03 * cos(TURN) * uMove, .20 + .14 * uStrike); }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); float up = hop(); vec3 h = head(), c = p - h, m = vec3(abs(c.x), c.yz), b = p - vec3(0., up, 0.), a = vec3(abs(b.x), b.yz);
  b.yz = turn(.25 * cos(TURN) * uMove) * (b.yz - vec2(.24, 0.)) + vec2(.24, 0.);
  float body_ = join(egg(b - vec3(0., .24, -.10), vec3(.165, .175, .20)), egg(b - vec3(0., .25, .08), vec3(.125, .145, .13)), .10);
  put(r, body_, HIDE); put(r, egg(b - vec3(0., .20, .12), vec3(.10, .12, .10)), PALE);
  float d = join(egg(c, vec3(.205, .180, .180)), egg(m - vec3(.085, -.055, .085), vec3(.095, .075, .08)), .05); put(r, d, HIDE);
  put(r, egg(c - vec3(0., -.015, .182), vec3(.022, .016, .016)), MARK);
  vec3 e = m - vec3(.085, .14, -.04); e.yz = turn(.35 * uMove * cos(TURN) + .25 - .3 * uHurt) * e.yz; e.xy = turn(-.16) * e.xy;
  put(r, join(limb(e, vec3(0.), vec3(0., .20, 0.), .042, .060), limb(e, vec3(0., .20, 0.), vec3(0., .34, 0.), .060, .012), .02), HIDE);
  put(r, limb(e, vec3(0., .06, .030), vec3(0., .27, .026), .026, .020), MARK);
  put(r, (length(b - vec3(0., .27, -.31)) - .075 - .006 * sin(b.x * 80.) * sin(b.y * 80.)) * .9, PALE);
  for (float z = -1.; z < 2.; z += 2.) { float w = TURN + (z > 0. ? 0. : 2.), reach = .10 * sin(w) * uMove; vec3 f = a - vec3(z > 0. ? .075 : .115, .045 + .02 * max(0., cos(w)) * uMove, (z > 0. ? .15 : -.08) + reach + (z > 0. ? .08 * uStrike : 0.)); put(r, max(egg(f, vec3(.050, .042, z > 0. ? .065 : .105)), -p.y + .002), PALE); }
  vec3 n = b - vec3(0., .355, .135); n.y += n.z * .5; put(r, ring(n, .105, .022), GOLD); put(r, length(b - vec3(0., .30, .245)) - .030, GOLD);
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 c = p - head(); vec2 s = vec2(abs(c.x), c.y);
  if (m == HIDE) {
    vec3 k = mix(uHide * .92, uHide, smoothstep(-.5, .4, n.y));
    if (c.z > .05 && abs(c.y) < .2) {
      vec2 e = s - vec2(.095, .020); float l = length(e / vec2(.034, .046));
      if (l < 1.) { k = mix(uEyeLight, uEyeLight * .35, smoothstep(-.03, .03, e.y)); k = mix(k, vec3(1.), smoothstep(1., .7, length((e - vec2(-.008, .018)) / vec2(.013, .015)))); }
      else if (l < 1.25) k = uDark;
      k = mix(k, uMark, .5 * smoothstep(.05, 0., length((s - vec2(.145, -.050)) * vec2(1., 1.5))));
    }
    return Paint(k, 0., 0., .6);
  }
  if (m == PALE) return Paint(uPale, 0., 0., .6);
  if (m == MARK) return Paint(uMark, 0., 0., .5);
  if (m == GOLD) return Paint(vec3(.96, .75, .31), 1., .1, 0.);
  return Paint(uDark, 0., 0., 0.);
}
