// Footprints of players: FX 30 petals, 31 frost, 32 embers, 33 stars, 34 a lotus.

vec4 soft(vec3 c, float a) { return vec4(c, clamp(a, 0., 1.)); }

/** A petal of length L in the direction `d`. */
vec4 petal(vec2 v, vec2 d, float L, float w, float bright) {
  vec2 e = normalize(d); float x = dot(v, e) / L, y = dot(v, vec2(-e.y, e.x)), wide = w * pow(max(0., sin(clamp(x, 0., 1.) * PI)), .7) * (.75 + .5 * x), edge = abs(y) - wide;
  vec3 c = mix(uHot, uTint, smoothstep(.25, 1., x)) * bright; c = mix(c, uDeep, .55 * smoothstep(-.022, -.004, edge) + .25 * smoothstep(.010, .003, abs(y)) * (1. - x));
  return soft(c, smoothstep(.006, -.006, edge) * step(0., x) * step(x, 1.));
}
float flake(vec2 v, float size) { // six arms with side twigs
  float l = length(v) / size, a = atan(v.y, v.x), b = abs(mod(a, TAU / 6.) - TAU / 12.); vec2 q = vec2(cos(TAU / 12. - b), sin(TAU / 12. - b)) * l;
  float s = smoothstep(.085, .030, q.y) * step(q.x, 1.); for (float k = 0.; k < 2.; k++) { vec2 t = q - vec2(.42 + .27 * k, 0.); s = max(s, smoothstep(.07, .02, abs(t.y - t.x * 1.3)) * step(0., t.x) * step(t.x, .17)); }
  return s * smoothstep(1.05, .9, l);
}
float twinkle(vec2 v, float size) { v = abs(v) / size; return smoothstep(1., 0., sqrt(v.x) + sqrt(v.y)) * 2.2 + .6 * smoothstep(.5, 0., length(v)); }

vec4 draw(vec2 v) {
  vec2 g = vec2(v.x, v.y / FLAT); float i = 0.; vec4 o = vec4(0.);
#if FX == 30
  o = lit(.30 * smoothstep(uSize * 1.05, 0., length(g)) * smoothstep(0., .2, uT) * fade(.5));
  for (float k = 0.; k < 8.; k++) {
    vec2 s = spot(k); float t0 = .05 + .22 * s.x, fall = clamp((uT - t0) / .42, 0., 1.), a = k * 2.4; vec2 at = vec2(cos(a), sin(a) * FLAT) * uSize * (.25 + .75 * sqrt(s.y)); at += vec2(.10 * sin(fall * 7. + k) * (1. - fall), (1. - fall) * uSize * 1.35);
    float b = a + fall * (4. + 3. * s.y), flat_ = mix(.35 + .65 * abs(cos(fall * 9. + k)), FLAT, fall); vec2 q = v - at; q.y /= flat_; vec4 p = petal(q + vec2(cos(b), sin(b)) * .055, vec2(cos(b), sin(b)), .125, .042, 1.);
    p.a *= smoothstep(0., .12, uT - t0 + .05) * (1. - smoothstep(.72 + .12 * s.x, 1., uT)); o = over(p, o);
  }
  return o;
#elif FX == 31
  float open = quick(uT * 2.4); i = .42 * smoothstep(uSize * 1.05, 0., length(g)) * open * fade(.35) + 1.05 * flake(mat2(.966, .259, -.259, .966) * g, uSize * open * .95 + .01) * fade(.55);
  for (float k = 0.; k < 6.; k++) { vec2 s = spot(k); float u = fract(uT * 1.1 + s.x); vec2 at = vec2((s.y - .5) * uSize * 2.1 + .05 * sin(u * 7. + k), uSize * 1.45 * (1. - u)); i += .9 * flake(v - at, .060 + .03 * s.x) * sin(u * PI) * fade(.6) + .5 * smoothstep(.028, 0., length(v - at)) * sin(u * PI) * fade(.6); }
#elif FX == 32
  float live = smoothstep(0., .12, uT) * fade(.42); i = .36 * smoothstep(uSize * 1.05, 0., length(g)) * fade(.3) + .45 * smoothstep(.05, .0, abs(length(g) - uSize * (.45 + .45 * quick(uT)))) * fade(.2);
  i += .66 * flames(v - vec2(0., .01), uSize * .72, uSize * (.25 + 1.35 * live)) * live + .36 * flames(v - vec2(-uSize * .42, .05), uSize * .36, uSize * (.1 + .9 * live)) * live + .36 * flames(v - vec2(uSize * .42, .04), uSize * .36, uSize * (.1 + 1. * live)) * live + motes(v, 6., uSize * .8, uSize * 1.55) * fade(.6) * .9;
#elif FX == 33
  float open = quick(uT * 2.2), l = length(g) / uSize, a = atan(g.y, g.x) + .4 - uT * .7;                       // a star of eight points lies on the ground
  for (float k = 0.; k < 2.; k++) { float b = a + k * TAU / 8., c = mod(b + TAU / 8., TAU / 4.) - TAU / 8.; vec2 q = vec2(cos(c), sin(c)) * l; float far = (k < .5 ? 1. : .58) * open, w = (k < .5 ? .15 : .13) * (1. - q.x / far); i = max(i, (q.y > 0. ? 1.05 : .55) * smoothstep(.02, -.02, abs(q.y) - w) * step(q.x, far)); }
  i = (i + .36 * smoothstep(.9, .1, l) + .75 * smoothstep(.055, .015, abs(l - .72 * open)) * step(i, .3)) * fade(.5);
  for (float k = 0.; k < 8.; k++) { float e = fract(k * .618 + .2), u = clamp(uT * 1.5 - fract(k * .37) * .45, 0., 1.); vec2 at = vec2((e - .5) * uSize * 2., (.05 + 1.35 * u) * uSize); i += 1.1 * twinkle(v - at, (.085 + .07 * fract(k * .73)) * sin(u * PI) + .001); }
#else
  float open = quick(uT * 1.9), live = fade(.62), grow = .25 + .75 * open; o = lit((.50 * smoothstep(uSize * 1.12, 0., length(g)) + .7 * smoothstep(.05, .01, abs(length(g) - uSize * 1.02 * quick(uT * 1.2)))) * live);
  for (float row = 0.; row < 2.; row++) for (float half_ = 0.; half_ < 2.; half_++) for (float k = 0.; k < 8.; k++) { // the petals at the back first
    float a = (k + .5 * row) * TAU / 8. + .2; if ((sin(a) > 0.) != (half_ < .5)) continue;
    float L = uSize * grow * (row < .5 ? .88 : .58), rise = mix(1., row < .5 ? .20 : .52, open); vec2 d = vec2(cos(a) * (1. - rise * .55), sin(a) * FLAT * (1. - rise * .4) + rise * .75);
    vec4 p = petal(v - vec2(cos(a), sin(a) * FLAT) * .03, d, L * length(d), uSize * .20 * grow, half_ < .5 ? .90 : 1.); p.a *= live; o = over(p, o);
  }
  o = over(soft(vec3(1., .86, .36), smoothstep(.075, .055, length((v - vec2(0., uSize * .20)) * vec2(1., 1.5))) * open * live), o);
  for (float k = 0.; k < 6.; k++) { float u = clamp(uT * 1.4 - fract(k * .37) * .4, 0., 1.); i += twinkle(v - vec2((fract(k * .618) - .5) * uSize * 1.9, (.2 + 1.25 * u) * uSize), .10 * sin(u * PI) + .001); }
  return over(soft(vec3(1., .95, .72), i), o);
#endif
  return lit(i);
}
