// A worm that rises out of the sand with its mouth first, and sinks back when it dies.

#include animal

float sunk() { return .95 * uDead; }
float top() { return .80 + .02 * uBreath + .10 * max(-uStrike, 0.) - .24 * max(uStrike, 0.) - .08 * uHurt; }
vec2 spine(float y) { float u = clamp(y / top(), 0., 1.3); return vec2(.05 * sin(u * 5. + TURN) * u + .02 * uBreath * u, -.12 + (.20 + .38 * uStrike - .12 * uHurt) * u * u - .10 * sin(u * PI)); }
/** A point in the coordinates of the mouth; z points out of it. */
vec3 mouthOf(vec3 p) { vec2 s = spine(top()); vec3 c = p - vec3(s.x, top() + .02, s.y + .06); c.yz = turn(-.12 + .4 * max(uStrike, 0.)) * c.yz; return c; }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 g = p; p.y += sunk(); vec3 c = mouthOf(p); float i, y = clamp(p.y, -.2, top()), open = .55 + .45 * abs(uStrike) + .1 * uBreath; vec2 s = spine(y);
  float d = (length(vec3(p.x - s.x, p.y - y, p.z - s.y)) - .185 + .03 * y - .020 * abs(sin(y * 24.))) * .75; d = join(d, egg(c - vec3(0., 0., .01), vec3(.205, .200, .20)), .06);
  d = carve(d, egg(c - vec3(0., 0., .20), vec3(.135, .130, .19)), .02); put(r, max(d, -g.y), HIDE);
  float a = atan(c.x, c.y), each = PI / 2.5, t = mod(a + each * .5, each) - each * .5, l = length(c.xy); vec3 q = vec3(l * sin(t), l * cos(t), c.z); // five jaws around the mouth
  put(r, max(tail(q, vec3(0., .150, .10), vec3(0., .160 + .16 * open, .22), vec3(0., .08 + .20 * open, .40), .075, .006) * .8, -g.y), MARK);
  each = PI / 5.; t = mod(a, each) - each * .5; q = vec3(l * sin(t), l * cos(t), c.z); put(r, max(limb(q, vec3(0., .135, .15), vec3(0., .060, .17), .022, .003) * .8, -g.y), PALE);
  vec3 k = nth(vec3(abs(p.x - s.x), p.y, p.z - s.y), vec3(0., .26, -.16), vec3(0., .70, -.15) * vec3(1., top() / .8, 1.), 4., i); put(r, max(limb(k, vec3(0.), vec3(0., .05, -.09), .046, .004) * .8, -g.y), DARK);
  float h = .115 * smoothstep(.47, .20, length(g.xz + vec2(0., .10)) + .05 * sin(atan(g.x, g.z) * 5.)) + .015 * noise(g.xz * 9.); put(r, max(max(g.y - h, length(g.xz + vec2(0., .10)) - .45) * .6, -g.y), TAIL);
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  if (m > MARK + .5) return Paint(vec3(.88, .70, .42) * (.94 + .12 * noise(p.xz * 18.)), 0., 0., .1);
  p.y += sunk(); vec3 c = mouthOf(p);
  if (m < HIDE + .5) {
    if (c.z > .0 && length(c.xy) < .150) return Paint(mix(uDark * .6, uEyeLight, smoothstep(.02, .14, length(c.xy)) * .55), .3, .1, .2);
    vec3 k = mix(uHide * .74, uHide * 1.06, smoothstep(.2, .6, abs(sin(p.y * 24.)))); k = mix(k, uPale, smoothstep(.35, .75, n.z) * .75 * smoothstep(.86, .70, p.y)); return Paint(k, .35, 0., .2);
  }
  if (m < PALE + .5) return Paint(vec3(1., .97, .86), .4, .1, .2);
  if (m < DARK + .5) return Paint(uDark, .3, 0., .2);
  return Paint(mix(uMark, uPale, smoothstep(.24, .42, c.z)), .4, 0., .2);
}
