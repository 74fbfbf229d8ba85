// Effects: flat pictures of light and smoke. Each shape returns its brightness, and `ramp` turns that into colours, so
// that all effects match. One unit is 100 pixels, and y points up. FX is the number of the shape; from 30 on, another
// file defines draw().

uniform vec2 uCorner, uFeet; uniform float uPixel;
uniform float uT;                  // time from 0 to 1
uniform vec3 uDeep, uTint, uHot;   // colours from the faint rim to the bright middle
uniform float uSize, uTurns, uSeed;
uniform sampler2D uText; uniform vec2 uTextSize;
out vec4 o;

const float FLAT = .62;            // height of a circle on the ground, as a share of its width
#define TAU 6.2831853

float quick(float t) { t = clamp(t, 0., 1.); return 1. - (1. - t) * (1. - t) * (1. - t); }
float fade(float from) { return 1. - smoothstep(from, 1., uT); }
vec2 spot(float i) { return vec2(hash(vec2(i * 7.1 + uSeed, 3.3)), hash(vec2(2.7, i * 5.3 + uSeed))); }
vec3 ramp(float i) {
  vec3 c = mix(uDeep, uTint, smoothstep(.05, .38, i)); c = mix(c, uHot, smoothstep(.48, .88, i)); return mix(c, vec3(1.), smoothstep(.95, 1.45, i));
}
/** Rising noise that repeats without a jump when uT starts again. */
float rising(vec2 p, float speed) { return mix(clouds(p - vec2(0., uT * speed)), clouds(p - vec2(0., (uT - 1.) * speed)), uT); }

float sparks(vec2 v, float n, float reach, float gravity) {
  float s = 0.;
  for (float i = 0.; i < n; i++) {
    vec2 r = spot(i); float a = r.x * TAU, k = quick(uT) * reach * (.45 + .65 * r.y); vec2 at = vec2(cos(a), sin(a)) * k - vec2(0., gravity * uT * uT);
    vec2 d = v - at, along = normalize(vec2(cos(a), sin(a)) + vec2(0., -gravity * uT)); float l = length(vec2(dot(d, along) * .35, d.x * along.y - d.y * along.x));
    s += smoothstep(.035 * (1. - uT * .7), 0., l) * fade(.55);
  }
  return s;
}
float motes(vec2 v, float n, float wide, float tall) { // rising sparks; loops
  float s = 0.;
  for (float i = 0.; i < n; i++) { vec2 r = spot(i); float k = fract(uT + r.y); vec2 d = v - vec2((r.x - .5) * 2. * wide + .05 * sin(k * 9. + i), k * tall); s += smoothstep(.055, 0., abs(d.x) + abs(d.y) * .7) * sin(k * PI); }
  return s;
}
float loopRing(float r, float at, float w) { return smoothstep(w, 0., abs(r - at)); }

float flames(vec2 v, float wide, float tall) {
  float n = rising(vec2(v.x * 3.2 / max(wide, .3) + uSeed, v.y * 1.7), 3.), x = abs(v.x) / wide;
  float h = tall * (1. - x * x) * (.45 + .95 * n);
  return smoothstep(0., .55, (h - v.y) / tall) * smoothstep(-.16, .02, v.y + .10 * (1. - x)) * smoothstep(1., .75, x) * (1.05 - .35 * v.y / tall);
}
/** Lightning along x, from 0 to `far`. */
float lightning(vec2 v, float far, float width, float seed) {
  float k = floor(uT * 8.) * 3.7 + seed, x = v.x * 2.6;
  float y = (noise(vec2(x, k)) - .5) * .42 + (noise(vec2(x * 3.1, k + 9.)) - .5) * .20 + (noise(vec2(x * 8., k + 4.)) - .5) * .07; y *= smoothstep(0., .25, v.x) * smoothstep(far + .1, far - .25, v.x);
  float d = abs(v.y - y); return (smoothstep(width, 0., d) + .35 * smoothstep(width * 5., 0., d)) * smoothstep(-.02, .04, v.x) * smoothstep(far, far - .05, v.x);
}

/** The eight trigrams between two rings. */
float bagua(vec2 g, float spin) {
  float r = length(g), a = atan(g.y, g.x) + spin, s = 0.;
  s += smoothstep(.022, .008, abs(r - 1.)) + .8 * smoothstep(.016, .006, abs(r - .93)) + .8 * smoothstep(.016, .006, abs(r - .60));
  float k = floor(a / TAU * 8. + .5), b = a - k * TAU / 8.; vec2 q = vec2(sin(b), cos(b)) * r; float bits = mod(k + 8., 8.);
  for (float i = 0.; i < 3.; i++) { float y = .69 + .075 * i, split = mod(floor(bits / exp2(i)), 2.); float bar = smoothstep(.024, .014, abs(q.y - y)) * smoothstep(.135, .120, abs(q.x)); if (split > .5) bar *= smoothstep(.012, .024, abs(q.x)); s += bar; }
  float c = a - spin * 2.5; vec2 p = vec2(cos(c), sin(c)) * r; float star = 9.;                                            // two triangles inside
  for (float i = 0.; i < 6.; i++) { float e = i * TAU / 6. + .52; star = min(star, abs(dot(p, vec2(cos(e), sin(e))) - .30) + step(.60, r)); }
  s += .7 * smoothstep(.016, .005, star);
  return s;
}

vec4 lit(float i) { return vec4(ramp(i), smoothstep(.02, .50, i)); }
vec4 over(vec4 top, vec4 under) { float a = top.a + under.a * (1. - top.a); return vec4((top.rgb * top.a + under.rgb * under.a * (1. - top.a)) / max(a, .001), a); }

#if FX >= 30
vec4 draw(vec2 v);
#else
vec4 draw(vec2 v) {
  vec2 g = vec2(v.x, v.y / FLAT); float r = length(v), i = 0.;
#if FX == 1                                    // the crescent of a blade, heading right; uTurns: how far it swings
  vec2 p = v * vec2(1., 1.22) + vec2(.12 * uSize, 0.); float R = uSize, a = atan(p.y, p.x), l = length(p), head = mix(uTurns, -uTurns, quick(uT * 1.9)), behind = a - head;
  float k = smoothstep(0., .10, behind) * smoothstep(2.7, .15, behind), w = .46 * R * k * smoothstep(uTurns + .15, uTurns - .7, a);
  i = smoothstep(R - w - .01, R - w * .15, l) * smoothstep(R + .02, R - .015, l) * k * (.62 + .75 * noise(vec2(l * 26. / R, a * 1.5 - uT * 5.))) * 1.35 * fade(.45);
  i += .9 * smoothstep(.022, 0., abs(l - R)) * k * fade(.35) + sparks(v - vec2(R * .5, 0.), 7., R * .9, .2) * step(.2, uT) * .8;
#elif FX == 2                                  // a crescent that flies on; loops
  vec2 p = (v + vec2(uSize * .55, 0.)) / uSize; float a = atan(p.y, p.x), l = length(p * vec2(1., .82)), w = .42 * cos(clamp(a * 1.35, -1.57, 1.57));
  i = smoothstep(1. - w, 1., l) * smoothstep(1.03, .985, l) * step(abs(a), 1.16) * (.8 + .7 * noise(vec2(a * 8., uT * 4.)));
  float lane = noise(vec2(v.y * 14., 3.)), run = rising(vec2(v.y * 9., v.x * 1.2), 2.); i += .75 * smoothstep(.45, .8, run) * smoothstep(-1.5, .2, v.x / uSize) * smoothstep(.42, .1, v.x / uSize) * smoothstep(.65, .1, abs(v.y) / uSize) * lane;
#elif FX == 3                                  // a charge: a bow wave and lines of speed
  vec2 p = v / uSize; float bow = p.x - .62 + 1.5 * p.y * p.y; i = smoothstep(-.34, 0., bow) * smoothstep(.03, -.01, bow) * smoothstep(.62, .3, abs(p.y)) * 1.1;
  float lane = hash(vec2(floor(p.y * 15.), uSeed)), x = fract(lane * 7. + uT * 2.) * 1.6 - 1.3; i += smoothstep(.42, .1, abs(fract(p.y * 15.) - .5)) * smoothstep(x - .5, x, p.x) * smoothstep(x + .03, x, p.x) * step(.35, lane) * smoothstep(.6, .3, abs(p.y)) * smoothstep(.5, .2, p.x);
  i *= fade(.6);
#elif FX == 4                                  // a hit: a star, a ring, sparks
  float L = uSize * quick(uT * 2.4), thin = fade(.15);
  for (float k = 0.; k < 5. + uTurns; k++) { vec2 e = spot(k + 20.); float a = (k + .55 * e.x) * TAU / (5. + uTurns), far = L * (.55 + .75 * e.y); vec2 d = vec2(cos(a), sin(a)); float x = dot(v, d), y = abs(dot(v, vec2(-d.y, d.x))); i = max(i, 1.5 * smoothstep(.085 * uSize * thin * (1. - x / far) + .004, 0., y) * step(0., x) * step(x, far)); }
  i = max(i, 1.6 * smoothstep(.36 * uSize * (1. - uT), 0., r) * step(uT, .9)) * smoothstep(1., .55, uT); i += .42 * loopRing(r, quick(uT) * uSize * .9, .10 * uSize) * fade(.1) + sparks(v, 9., uSize * 1.2, .25);
#elif FX == 5                                  // a bolt from the sky; uTurns: how many
  for (float b = 0.; b < uTurns; b++) { vec2 at = b < .5 ? vec2(0.) : (spot(b) - .5) * vec2(2.1, .9) * uSize; float t0 = b * .11, on = step(t0, uT) * smoothstep(t0 + .55, t0 + .2, uT); vec2 q = v - at;
    i += on * lightning(vec2(q.y, q.x), 3.0, .035, b * 5. + uSeed); i += on * .6 * lightning(vec2(q.y - .7, q.x - (q.y - .7) * .45), .9, .016, b + 11.); i += on * .5 * lightning(vec2(q.y - 1.2, q.x + (q.y - 1.2) * .5), .8, .014, b + 23.);
    vec2 e = vec2(q.x, q.y / FLAT); i += on * .95 * smoothstep(.42, 0., length(e)); i += smoothstep(t0, t0 + .05, uT) * .45 * loopRing(length(e), quick((uT - t0) * 1.4) * .75, .10) * fade(.25); }
  i += sparks(v - vec2(0., .08), 9., .7, .35) * step(.1, uT);
#elif FX == 6                                  // a bolt that flies to the right
  i = lightning(v + vec2(uSize, 0.), uSize * 1.9, .06, 1.) + .7 * lightning(v * vec2(1., -1.) + vec2(uSize * .9, .0), uSize * 1.75, .028, 7.) + 1.2 * smoothstep(.28, 0., length(v - vec2(uSize * .8, 0.))); 
#elif FX == 7                                  // fire on the ground; loops
  i = max(flames(v - vec2(0., .03), uSize, uSize * 1.55), max(.92 * flames(v - vec2(-uSize * .45, .12), uSize * .55, uSize * 1.1), .92 * flames(v - vec2(uSize * .45, .10), uSize * .55, uSize * 1.15)));
  i = i * .98 + .30 * smoothstep(uSize * 1.25, 0., length(g)) + .8 * motes(v, 7., uSize * .8, uSize * 2.1);
#elif FX == 8                                  // crystals burst from the ground and fall to dust
  float best = -1., tone = 0.;
  for (float k = 0.; k < 15.; k++) { vec2 s = spot(k); float a = k * 2.4, d = uSize * sqrt((k + .4) / 15.) ; vec2 at = vec2(cos(a) * d, sin(a) * d * FLAT), lean = vec2(cos(a) * .42, 1.); float t0 = .05 + .22 * d / uSize, grow = quick((uT - t0) * 5.), h = (.30 + .42 * s.x) * uSize * (1.2 - .4 * d / uSize) * grow; lean = normalize(lean);
    vec2 q = v - at; float y = dot(q, lean), x = dot(q, vec2(lean.y, -lean.x)), w = .085 * uSize * clamp((h - y) / (h * .45 + .001), 0., 1.); if (grow > 0. && y > -.02 && y < h && abs(x) < w && -at.y + 9. > best) { best = -at.y + 9.; tone = (x < -w * .1 ? .95 : .52) + .25 * smoothstep(.7, 1., y / h); } }
  i = tone * fade(.72) + .35 * smoothstep(uSize * 1.15, 0., length(g)) * fade(.5) + .8 * loopRing(length(g), quick(uT * 1.3) * uSize * 1.15, .12) * fade(.3) + sparks(v - vec2(0., .25), 14., uSize, .5);
#elif FX == 9                                  // fire falls from the sky; uTurns: how many
  for (float b = 0.; b < uTurns; b++) { vec2 at = b < .5 ? vec2(0.) : (spot(b + 1.) - .5) * vec2(2., 1.1) * uSize; float t0 = b * .09, t = (uT - t0) / .30; vec2 dir = normalize(vec2(.42, -1.)), q = v - (at - dir * 2.6 * (1. - t));
    if (t > -.1 && t < 1.) { float y = dot(q, -dir), x = q.x * dir.y - q.y * dir.x; float n = noise(vec2(x * 12., y * 5. + uT * 30.)); i = max(i, 1.5 * smoothstep(.26, .06, length(q)) + 1.1 * smoothstep(.25 * (1. - y / 1.3), 0., abs(x) + .05 * n) * step(0., y) * smoothstep(1.3, 0., y)); }
    float u = (uT - t0 - .30) / .48; if (u > 0. && u < 1.) { vec2 e = v - at; float l = length(e - vec2(0., .18 * u)), n = clouds(e * 5. + b - vec2(0., u * 2.)); i += 1.7 * smoothstep(0., .45, quick(u) * .62 * (.55 + .8 * n) - l) * (1. - u); i += .75 * loopRing(length(vec2(e.x, e.y / FLAT)), quick(u) * .85, .10) * (1. - u); } }
#elif FX == 10                                 // a paper charm that flies to the right; loops
  vec2 p = v; p.y += .02 * sin(uT * TAU + v.x * 4.); float n = rising(vec2(p.y * 8., -p.x * 1.3), 2.); i = 1.15 * smoothstep(.30, .0, abs(p.y) + .06 * n) * smoothstep(-1.25, .1, p.x) * smoothstep(.32, .1, p.x) * (.4 + .9 * n) + .8 * smoothstep(.42, .05, length(p * vec2(.85, 1.1)));
  vec2 b = abs(p) - vec2(.24, .115); float edge = max(b.x, b.y), k = abs(p.y) - .0; vec3 paper = vec3(1., .85, .36); vec2 w = vec2(p.x, p.y); float mark = min(abs(w.y) + step(.19, abs(w.x)), min(max(abs(abs(w.x - .07) - .03) , abs(w.y) - .06), min(abs(w.x + .06) + step(.07, abs(w.y)), abs(length(w - vec2(.07, 0.)) - .062)))); paper = mix(paper, vec3(.80, .10, .06), smoothstep(.018, .009, mark)); paper = mix(paper, vec3(.72, .36, .10), smoothstep(-.018, -.010, edge));
  return over(vec4(paper, smoothstep(.008, -.004, edge)), lit(i));
#elif FX == 11                                 // smoke that swells and thins
  float grow = quick(uT * 1.5); vec2 q = (v - vec2(0., .42 * uSize)) / uSize; float n = clouds(q * 3.4 + vec2(uSeed, -uT * 1.8)), m = clouds(q * 7. - vec2(uT, uT * 2.) + 5.), d = grow * (.55 + .75 * n) - length(q * vec2(.92, 1.15)) * (.95 + uT * .35);
  float a = smoothstep(0., .16, d) * (1. - smoothstep(.45, 1., uT + .35 * (1. - m))) * .88; vec3 c = mix(uDeep, uTint, smoothstep(.35, .6, m + q.y * .22)); c = mix(c, uHot, smoothstep(.58, .75, m + q.y * .25));
  vec4 s = vec4(c, a); for (float k = 0.; k < 7.; k++) { vec2 e = spot(k); float u = fract(e.y + uT * .9); vec2 b = q - vec2((e.x - .5) * 1.3, -.35 + u * 1.25); float w = .05 + .05 * e.x, l = length(b); s = over(vec4(uHot, (.85 * smoothstep(.018, .006, abs(l - w)) + .25 * step(l, w)) * fade(.6) * grow), s); }
  return s;
#elif FX == 12                                 // healing: light rises, petals turn
  float up = smoothstep(0., .2, uT) * fade(.65); i = .50 * smoothstep(.50, .1, abs(v.x)) * smoothstep(-.05, .10, v.y) * smoothstep(1.7, .1, v.y) * (.65 + .5 * noise(vec2(v.x * 11., v.y * 2. - uT * 6.)));
  i += .9 * loopRing(length(g), .62, .05) + .6 * loopRing(length(g), .15 + .65 * fract(uT * 2.), .07); float a = atan(g.y, g.x) + uT * 2.5; i += .9 * smoothstep(.05, 0., abs(length(g) - .40 - .14 * abs(cos(a * 4.)))); i = (i + 1.1 * motes(v, 16., .55, 1.6)) * up;
#elif FX == 13                                 // a circle of trigrams opens on the ground, with light above it
  float open = quick(uT * 2.), l = length(g) / uSize; i = bagua(g / (uSize * max(open, .05)), uT * uTurns) * fade(.72) * .8; i += .22 * smoothstep(1.05, .2, l) * open * fade(.6);
  float rim = sqrt(max(0., uSize * uSize - v.x * v.x)) * FLAT, tall = (.35 + .35 * sin(uT * PI)) * uSize, streak = .25 + .9 * noise(vec2(v.x * 16., uT * 3.));
  for (float k = -1.; k < 2.; k += 2.) { float y = v.y - k * rim; i += (k < 0. ? .42 : .30) * step(0., y) * smoothstep(tall * (.5 + .6 * streak), 0., y) * streak * step(abs(v.x), uSize) * sin(uT * PI); }
  i += motes(v, 12., uSize * .9, 1.4) * fade(.7) * open;
#elif FX == 14                                 // a bubble around a figure, which bursts unless STAYS is defined
  vec2 q = (v - vec2(0., .56)) / .78; float l = length(q); vec2 h = q / max(.3, sqrt(max(.05, 1. - l * l * .55))) * 3.6; h.y += uT * .0; vec2 c = vec2(h.x * 1.1547, h.y + h.x * .57735), f = fract(c) - .5; float cell = abs(fract(h.x) - .5) * .0 + max(abs(f.x), max(abs(f.y), abs(f.x - f.y)));
#ifdef STAYS
  float born = .5, passed = uT;
#else
  float born = quick(uT * 3.) * fade(.75), passed = uT * 1.5;
#endif
  float sweep = smoothstep(.28, 0., abs(q.y - 1.3 + 2.6 * fract(passed))); i = (smoothstep(.72, 1., l) * .85 + .10 + smoothstep(.42, .5, cell) * (.22 + .7 * sweep)) * step(l, 1.) + smoothstep(.05, 0., abs(l - 1.)) * .8; i += 1.1 * smoothstep(.16, .02, length((q - vec2(-.42, .52)) * mat2(.8, .6, -.6, .8) * vec2(1., 2.1))); i *= born;
#elif FX == 15                                 // a pillar of light with rising rings; with WORDS, the text uText above it
  float up = smoothstep(0., .12, uT) * fade(.70), w = uSize * (.55 + .25 * (1. - uT)); i = .75 * smoothstep(w, w * .25, abs(v.x)) * smoothstep(2.5, .3, v.y) * smoothstep(-.16, .02, v.y) * (.50 + .6 * noise(vec2(v.x * 15., v.y * 1.1 - uT * 8.))) * up;
  for (float k = 0.; k < 3.; k++) { float u = fract(uT * 1.1 + k * .33) , y = u * 1.5; float l = length(vec2(v.x, (v.y - y) / .34)); i += .9 * loopRing(l, uSize * (.92 - .25 * u), .055) * sin(u * PI) * up; }
  i += .9 * smoothstep(uSize * 1.3, 0., length(g)) * up * .6 + 1.2 * motes(v, 18., uSize, 2.1) * up;
#elif FX == 16                                 // fury: flames around the figure, and a ring that grows
  float up = smoothstep(0., .15, uT) * fade(.7); vec2 q = v - vec2(0., .02); float n = rising(vec2(q.x * 4., q.y * 1.5), 3.), x = abs(q.x) / uSize; i = smoothstep(.0, .4, 1.35 * (.45 + n * .9) * (1. - x * x * .75) - q.y * .80) * (1. - .68 * smoothstep(.62, .10, x) * smoothstep(.10, .45, q.y)) * smoothstep(1.08, .7, x) * smoothstep(-.02, .16, q.y + .30 * sqrt(max(0., 1. - x * x))) * up * .92;
  i += loopRing(length(g), quick(uT * 1.2) * uSize * 1.8, .16 * (1. - uT)) * fade(.3) + motes(v, 12., uSize * .95, 1.7) * up;
#elif FX == 17                                 // the strength of a beast: flames at both sides of a figure, and the marks of claws; loops
  float x = abs(v.x) / uSize, n = rising(vec2(v.x * 4.5, v.y * 1.6), 3.); i = smoothstep(.0, .75, .30 + 1.25 * n - abs(x - .95) * 1.5 - v.y * .60) * smoothstep(-.12, .1, v.y + .25 * (1. - x)) * smoothstep(1.55, 1.2, x) * .62;
  for (float k = 0.; k < 3.; k++) { float y = (v.y - .04 - .08 * k) / (1.15 - .22 * k), w = .11 * smoothstep(0., .45, y) * smoothstep(1., .5, y) + .001, lit_ = .62 + .38 * sin((uT - k / 3.) * TAU); i += 1.25 * lit_ * smoothstep(w, w * .25, abs(x - (.92 + .27 * k - 1.1 * (y - .42) * (y - .42)))) * step(0., y) * step(y, 1.); }
  i += .6 * loopRing(length(g), uSize * (.6 + .7 * uT), .07) * sin(uT * PI) + .9 * motes(v, 9., uSize * 1.2, 1.5) * smoothstep(.3, .7, x);
#elif FX == 19                                 // a ring under the chosen figure; loops
  float l = length(g) / uSize, a = atan(g.y, g.x), b = a + uT * TAU / 4.; i = .85 * smoothstep(.055, .02, abs(l - .84)) + .26 * smoothstep(.5, .84, l) * step(l, .84); float k = abs(mod(b, TAU / 4.) - TAU / 8.); i += 1.1 * smoothstep(.03, 0., k * l - (l - .90) * .9 - .0) * step(.88, l) * smoothstep(1.08, 1.03, l);
  i += .5 * smoothstep(.03, .01, abs(l - .70)) * step(.5, fract(b / TAU * 16.));
#elif FX == 20                                 // a gate of light to another place; loops
  vec2 q = (v - vec2(0., .82)) / vec2(.60, .86); float l = length(q), a = atan(q.y, q.x), swirl = rising(vec2(a / TAU * 6. + l * 2.2, 0.) , 0.) ; float arm = sin(a * 3. + l * 9. - uT * TAU), in_ = step(l, 1.);
  i = in_ * (.40 + .27 * arm * smoothstep(0., .4, l) + .60 * smoothstep(.45, 0., l) + .1 * swirl) + 1.05 * smoothstep(.10, .0, abs(l - 1.)) + .30 * smoothstep(.42, .0, l - 1.) * step(1., l);
  float b = a + uT * TAU / 8., k = abs(mod(b, TAU / 8.) - TAU / 16.); i += .9 * smoothstep(.055, .02, k) * smoothstep(.07, .03, abs(l - 1.16));
  i += .85 * bagua(g / .88, uT * TAU / 8.) * (v.y < .35 ? 1. : .0) * (1. - in_ * .7) + motes(v, 14., .8, 1.9);
#elif FX == 21                                 // glowing cracks in ground that keeps hurting players; loops
  float l = length(g) / uSize, n = rising(g * 3., 2.), pulse = .5 + .5 * sin(uT * TAU); i = .8 * smoothstep(.05, .015, abs(l - 1.)) + step(l, 1.) * (.22 + .16 * pulse) * smoothstep(.1, 1., l) + .8 * smoothstep(.06, 0., abs(l - uT)) * step(l, 1.); vec2 w = g / uSize; float c = abs(clouds(w * 2.4 + 3.) - .47); i += .85 * smoothstep(.030, .008, c) * step(l, .92);
#elif FX == 22                                 // a glint over something precious; loops
  float beam = smoothstep(.16, .0, abs(v.x)) * smoothstep(1.25, .0, v.y) * smoothstep(-.05, .08, v.y); i = beam * (.42 + .14 * sin(uT * TAU)) + .75 * smoothstep(.34, 0., length(g)) * (.7 + .3 * sin(uT * TAU)) + .7 * smoothstep(.05, .015, abs(length(g) - .36)); i += 1.2 * motes(v, 7., .28, 1.1);
  float tw = pow(abs(sin(uT * PI)), 3.); vec2 q = v - vec2(.12, .42); i += 1.3 * tw * smoothstep(.16, 0., abs(q.x) * 4. + abs(q.y)) + 1.3 * tw * smoothstep(.16, 0., abs(q.y) * 4. + abs(q.x));
#elif FX == 23                                 // blades that whirl around a figure; loops
  vec2 q = (v - vec2(0., .45)) / vec2(uSize, uSize * .52); float l = length(q), a = atan(q.y, q.x) + uT * TAU * uTurns; for (float k = 0.; k < 3.; k++) { float b = mod(a + k * TAU / 3., TAU) / TAU, R = 1. - .16 * k, w = .26 * (1. - b); i += smoothstep(R - w, R - w * .1, l) * smoothstep(R + .03, R, l) * smoothstep(1., .25, b) * (.7 + .6 * noise(vec2(l * 20., b * 9.))); }
  i *= smoothstep(0., .1, uT) * fade(.75) * 1.25; i += .6 * loopRing(length(g), quick(uT) * uSize * 1.25, .14) * fade(.3);
#elif FX == 24                                 // power that gathers before a spell
  vec2 q = v - vec2(0., .62); float l = length(q), a = atan(q.y, q.x); i = 1.3 * smoothstep(.26 * quick(uT * 2.), 0., l) * fade(.5) + .9 * loopRing(l, .58 * (1. - quick(uT * 1.3)) + .05, .05) * fade(.6); float ray = pow(abs(cos(a * 5. + uT * 4.)), 16.); i += .8 * ray * smoothstep(.55, .1, l) * sin(uT * PI); i += .9 * bagua(g / .62, uT * 3.) * fade(.5) * smoothstep(0., .2, uT);
#elif FX == 18                                 // words in a burst of light
  vec2 q = v - vec2(0., WORDS); float a = atan(q.y, q.x), open = quick(uT * 4.); i = .60 * smoothstep(1.5, .1, length(q * vec2(.62, 1.9))) * open * fade(.75) + .42 * pow(abs(cos(a * 7. + uT * .8)), 8.) * smoothstep(1.7, .2, length(q * vec2(.75, 1.5))) * open * fade(.7) + sparks(q * vec2(.6, 1.), 16., 1.1, .3);
#elif FX == 25                                 // a new tier: a pillar with rising rings, rays and falling sparks
  vec2 q = v + vec2(0., .86), f = vec2(q.x, q.y / FLAT); float up = smoothstep(0., .10, uT) * fade(.68), w = uSize * (.26 + .30 * smoothstep(0., .2, uT) - .22 * uT), a = atan(v.y, v.x);
  i = 1.05 * smoothstep(w, w * .15, abs(v.x)) * smoothstep(2.75, 1.2, q.y) * smoothstep(-.14, .05, q.y) * (.62 + .55 * noise(vec2(v.x * 13., q.y * 1.1 - uT * 9.))) * up;
  for (float k = 0.; k < 4.; k++) { float u = fract(uT * 1.15 + k * .25), y = u * 2.1; float l = length(vec2(v.x, (q.y - y) / .30)); i += (.85 * loopRing(l, uSize * (1.18 - .45 * u), .045) + .25 * loopRing(l, uSize * (1.18 - .45 * u), .16)) * sin(u * PI) * up; }
  i += .62 * bagua(f / (uSize * 1.12 * max(quick(uT * 2.6), .05)), uT * 1.6) * fade(.6) + .65 * smoothstep(uSize * 1.2, 0., length(f)) * up;
  i += .55 * pow(abs(cos(a * 7. + .4)), 10.) * smoothstep(1.45 * quick(uT * 3.), .1, r) * fade(.2) * smoothstep(0., .05, uT) + .9 * loopRing(r, quick(uT * 1.15) * 1.42, .10) * fade(.1) + 1.2 * motes(q, 20., uSize * 1.1, 2.6) * up + 1.1 * sparks(v, 22., 1.35, .55);
#elif FX == 26                                 // a step: a star flares up, and a ring grows
  float L = uSize * quick(uT * 2.8), thin = fade(.05), a = atan(v.y, v.x); vec2 d = abs(v), e = abs(mat2(.7071, .7071, -.7071, .7071) * v);
  i = 1.5 * smoothstep(.13 * thin, 0., pow(d.x, .55) * pow(d.y, .55) + .05 * r) * smoothstep(L, L * .3, r) + .8 * smoothstep(.07 * thin, 0., pow(e.x, .55) * pow(e.y, .55) + .06 * r) * smoothstep(L * .62, L * .15, r);
  i += 1.5 * smoothstep(.46 * uSize * (1. - uT * .9), 0., r) * fade(.25) + .95 * loopRing(r, quick(uT * 1.1) * uSize * .98, .085 * (1.2 - uT)) * fade(.15) + 1.3 * sparks(v * .8, 22., uSize * .85, .16) + .9 * pow(abs(cos(a * 8. + .3)), 16.) * smoothstep(1., .1, r / (L * (.15 + .95 * noise(vec2(a * 4.1 + 9., uSeed))) + .01)) * fade(0.);
#elif FX == 27                                 // successful forging: a flash, and sparks that fly up and fall
  vec2 f = vec2(v.x, (v.y + .25) / FLAT); float a = atan(v.y, v.x), L = uSize * quick(uT * 3.2);
  i = 1.6 * smoothstep(.52 * uSize * (1. - uT), 0., r) * fade(.2) + 1.2 * smoothstep(.10 * fade(.05), 0., pow(abs(v.x), .5) * pow(abs(v.y), .6) + .04 * r) * smoothstep(L, L * .3, r) + .85 * loopRing(length(f), quick(uT * 1.2) * uSize * 1.05, .09) * fade(.15);
  for (float k = 0.; k < 34.; k++) { vec2 s = spot(k); float b = PI * (.08 + .84 * fract(k * .618)), far = uSize * (.7 + 1.1 * s.x), t = uT * (.8 + .4 * s.y); vec2 at = vec2(cos(b) * far, sin(b) * far * 1.25) * quick(t) - vec2(0., 1.9 * uSize * t * t), way = normalize(vec2(cos(b), sin(b) * 1.25 - 3.2 * t)), d = v - at; i += 1.2 * smoothstep(.034 * (1.1 - uT), 0., length(vec2(dot(d, way) * .22, d.x * way.y - d.y * way.x))) * fade(.45); }
#elif FX == 29                                 // burning ground: thin flames over a faint glow, so that figures on it stay visible; loops
  float fire = 0., low = 0.;
  for (float k = -1.; k < 2.; k++) { vec2 q = v - vec2(k * .22, .045 * k * k - .03); float a = abs(q.x + .05 * q.y * sin(uT * TAU + k * 2.)) / (.20 - .03 * k * k);
    float n = rising(vec2(q.x * 9. + k * 5.3, q.y * 2.6), 3.), h = .62 * (1. - .25 * k * k) * (1. - a) * (.35 + 1.5 * smoothstep(.25, .80, n)); fire = max(fire, smoothstep(0., .24, h - q.y) * smoothstep(-.12, .10, q.y + .06 * (1. - a))); }
  i = .62 * fire + .22 * smoothstep(.48, .0, length(g)) + .6 * motes(v, 4., .35, .75);
#elif FX == 28                                 // frenzy, while it lasts: flames at both sides, which leave the face visible; loops
  float x = abs(v.x) / uSize, n = rising(vec2(v.x * 4.5, v.y * 1.6), 3.), low = smoothstep(.45, .0, v.y); i = smoothstep(.0, .75, .22 + 1.25 * n - abs(x - .85) * 1.7 - v.y * .66) * smoothstep(-.12, .1, v.y + .25 * (1. - x)) * smoothstep(1.3, 1., x) * .72;
  i += .45 * low * smoothstep(.2, .9, n) * smoothstep(1.05, .6, length(g) / uSize) + .7 * loopRing(length(g), uSize * (.55 + .5 * uT), .06) * sin(uT * PI) + .9 * motes(v, 9., uSize, 1.5) * smoothstep(.25, .6, x);
#endif
  return lit(i);
}
#endif

void main() {
  vec2 v = ((gl_FragCoord.xy - uCorner) - uFeet) * uPixel;
  vec4 s = vec4(0.); float n = 0.;
  for (int y = 0; y < 2; y++) for (int x = 0; x < 2; x++) { vec4 d = draw(v + (vec2(x, y) - .5) * .5 * uPixel); s += vec4(d.rgb * d.a, d.a); }
  o = s.a > 0. ? vec4(s.rgb / s.a, s.a / 4.) : vec4(0.);
#if FX >= 25
  o.a = floor(o.a * 32. + .5) / 32.;             // fewer steps of opacity: the file has a third of the size, and nobody sees it
#endif
#ifdef WORDS
  float grow = 1. + .9 * pow(max(0., 1. - uT * 5.), 2.), show = smoothstep(0., .10, uT) * (1. - smoothstep(.82, 1., uT));
  vec2 t = (v - vec2(0., WORDS)) / (uTextSize * grow) + .5; vec4 w = t == clamp(t, 0., 1.) ? texture(uText, vec2(t.x, 1. - t.y)) : vec4(0.);
  vec3 gold = mix(vec3(1., .66, .16), vec3(1., .96, .72), smoothstep(.30, .68, t.y)); float shine = smoothstep(.10, 0., abs(t.x + t.y * .25 - uT * 2.2 + .3));
  o = over(vec4(mix(vec3(.36, .07, .03), gold + shine * .6, w.r), w.g * show), o);
#endif
}
