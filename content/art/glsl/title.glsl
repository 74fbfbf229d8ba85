// A title above a player's head, in brush letters. RANK 0 only the letters, 1 on a band, 2 with wings, 3 in flames.

uniform vec2 uCorner, uFeet; uniform float uPixel;
uniform float uT;                  // time from 0 to 1, which repeats
uniform vec3 uDeep, uTint, uHot;   // band, edge, letters
uniform sampler2D uText; uniform vec2 uTextSize;
out vec4 o;

const float AT = -.06, WIDE = .50; // height of the text, and half of its greatest width
#define TAU 6.2831853

vec4 over(vec4 top, vec4 under) { float a = top.a + under.a * (1. - top.a); return vec4((top.rgb * top.a + under.rgb * under.a * (1. - top.a)) / max(a, .001), a); }
float rising(vec2 p, float speed) { return mix(clouds(p - vec2(0., uT * speed)), clouds(p - vec2(0., (uT - 1.) * speed)), uT); }
vec4 ink(vec3 c, float d) { return vec4(c, smoothstep(.007, -.004, d)); }

vec4 draw(vec2 v) {
  vec2 q = v - vec2(0., AT), m = vec2(abs(q.x), q.y); vec4 s = vec4(0.);
#if RANK == 3
  float heat = rising(vec2(q.x * 6., q.y * 4.5), 2.) * 1.7 + .25 - smoothstep(-.05, .30, q.y) * 1.35 - smoothstep(.28, .60, m.x) * 1.2; heat *= smoothstep(-.14, -.02, q.y);
  s = vec4(mix(uDeep, mix(uTint, uHot, smoothstep(.45, .8, heat)), smoothstep(.12, .45, heat)), smoothstep(.08, .4, heat) * .85);
#endif
#if RANK >= 2
  for (float i = 0.; i < 4.; i++) {                                                                  // feathers on both sides
    vec2 f = m - vec2(WIDE - .02, -.05 + i * .035); f = turn(.32 + i * .22) * f; float L = .26 - i * .035, d = (length((f - vec2(L * .5, 0.)) / vec2(L * .55, .030)) - 1.) * .03;
    s = over(ink(mix(uTint, uHot, .25 + .5 * smoothstep(0., L, f.x)), d), over(ink(uDeep * .35, d - .010), s));
  }
#endif
#if RANK >= 1
  float wave = .012 * sin(q.x * 7. + uT * TAU), y = q.y - wave, h = .118 - .035 * smoothstep(WIDE * .6, WIDE, m.x);
  float band = max(abs(y) - h, m.x - WIDE - .05 + .5 * abs(y) * step(RANK < 2 ? 0. : 1., 1.));
  vec3 k = mix(uDeep * .55, uDeep, smoothstep(-h, h, y)); k = mix(k, uTint, smoothstep(.018, .008, abs(abs(y) - h + .022)));
  s = over(vec4(k, smoothstep(.006, -.004, band) * .92), over(ink(uDeep * .25, band - .010), s));
  vec2 g = vec2(q.x, y - h); float gem = abs(g.x) + abs(g.y) - .036; s = over(ink(mix(uTint, uHot, step(g.x, 0.)), gem), over(ink(uDeep * .25, gem - .010), s));
#else
  float curl = abs(length(m - vec2(WIDE - .02, -.01)) - .045 - .01 * sin(atan(q.y, m.x) * 2.)) - .008; s = ink(uTint * .9, max(curl, .0 - m.x + WIDE - .05));
#endif
  vec2 t = q / uTextSize + .5; vec4 w = t == clamp(t, 0., 1.) ? texture(uText, vec2(t.x, 1. - t.y)) : vec4(0.);
  vec3 letters = mix(uTint, uHot, smoothstep(.30, .62, t.y)); float shine = smoothstep(.07, 0., abs(t.x + t.y * .25 - uT * 2.4 + .5));
  return over(vec4(mix(uDeep * .22, letters + shine * .7, w.r), w.g), s);
}

void main() {
  vec2 v = ((gl_FragCoord.xy - uCorner) - uFeet) * uPixel; vec4 s = vec4(0.);
  for (int y = 0; y < 2; y++) for (int x = 0; x < 2; x++) { vec4 d = draw(v + (vec2(x, y) - .5) * .5 * uPixel); s += vec4(d.rgb * d.a, d.a); }
  o = s.a > 0. ? vec4(s.rgb / s.a, s.a / 4.) : vec4(0.);
}
