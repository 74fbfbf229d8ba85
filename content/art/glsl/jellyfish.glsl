// A floating jellyfish, charged with lightning. When it is dead, it lies flat and dark.

#include animal

float pulse() { return sin(TURN); }
vec3 bellOf(vec3 p) { p -= vec3(0., mix(.80 + .04 * sin(TURN - .8) - .08 * uHurt, .19, uDead), 0.); p.y *= 1. + .35 * uDead; p.yz = turn(-.10 + .25 * uStrike) * p.yz; return p; }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 b = bellOf(p); float wide = 1. + .07 * pulse() + .10 * max(uStrike, 0.), high = 1. - .06 * pulse(), a = atan(b.x, b.z);
  vec3 q = b / vec3(wide, high, wide); float dome = egg(q, vec3(.335, .285, .335)); dome = carve(dome, egg(q + vec3(0., .17, 0.), vec3(.300, .220, .300)), .02);
  put(r, max(dome, -.115 - .022 * abs(sin(a * 4.)) - q.y) * .8, HIDE); vec3 rim = q + vec3(0., .105 + .018 * abs(sin(a * 4.)), 0.); put(r, ring(rim, .300, .026) * .8, MARK);
  put(r, egg(b + vec3(0., .06, 0.), vec3(.150, .130, .150)), EYE);                                                                        // the light inside
  float low = 1. + 3.2 * uDead, each = PI / 4., t = mod(a + each * .5, each) - each * .5, i = floor((a + each * .5) / each), l = length(b.xz), down = clamp(-b.y * low, .08, .66 - .10 * mod(i, 2.));
  float out_ = .225 * wide + .05 * sin(down * 11. - TURN + i * 1.7) * smoothstep(.08, .3, down) + .28 * max(uStrike, 0.) * down + (.75 * uDead - .10) * down;
  vec3 s = vec3(l * cos(t) - out_, -b.y - down / low, l * sin(t) + .03 * sin(down * 9. + TURN + i)); put(r, (length(s) - mix(.032, .010, down / .66)) * mix(.6, .4, uDead), mod(i, 2.) > .5 ? MARK : TAIL);
  float d = clamp(-b.y, .05, .42 - .30 * uDead); vec2 v = vec2(.04 * sin(d * 13. + TURN), .04 * cos(d * 11. + TURN)); put(r, (length(vec3(b.x - v.x, -b.y - d, b.z - v.y)) - .062 + .10 * d - .014 * sin(d * 60.)) * .6, PALE);
  if (uDead < .3) for (float k = 0.; k < 3.; k++) { // sparks around the body
    float at = (mod(k, 2.) * 2. - 1.) * (1.75 + .35 * sin(k * 3. + floor(uWalk * 4. + .01) * 2.)); vec3 o = vec3(sin(at), .12 - .16 * k, cos(at)) * vec3(.43, 1., .43), u = vec3(.07 * cos(at), .10, -.07 * sin(at)); float big = 1. + .8 * max(uStrike, 0.); u *= big;
    put(r, min(limb(b, o + u, o + u * vec3(-.4, .1, -.4), .016, .020), min(limb(b, o + u * vec3(-.4, .1, -.4), o + u * vec3(.4, -.1, .4), .020, .020), limb(b, o + u * vec3(.4, -.1, .4), o - u, .020, .003))), GOLD);
  }
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 b = bellOf(p); float a = atan(b.x, b.z);
  if (m < HIDE + .5) {
    vec3 k = mix(uMark, uHide, smoothstep(-.10, .16, b.y)); k = mix(k, uPale, smoothstep(.75, .95, sin(a * 8.)) * smoothstep(.26, .10, b.y) * .7);
    vec2 e = vec2(abs(b.x) - .105, b.y - .035); if (b.z > 0.) { float l = length(e / vec2(.036, .050)); if (l < 1.3) k = uDark; if (l < 1. && uHurt < .5) return Paint(length(e - vec2(-.008, .018)) < .013 ? vec3(1.) : uEyeLight, 0., .9, 0.); }
    return Paint(k, .9, .35, .4);
  }
  if (m < PALE + .5) return Paint(uPale, .3, .4, .4);
  if (m < EYE + .5) return Paint(uEyeLight, 0., 1., 1.);
  if (m < MARK + .5) return Paint(uMark, .5, .4, .4);
  if (m < TAIL + .5) return Paint(mix(uHide, uPale, .35), .4, .4, .4);
  return Paint(vec3(1., .93, .40), 0., 1., 1.);
}
