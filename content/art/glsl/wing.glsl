// Wings on the back. KIND 1 feathers, 2 phoenix fire.

uniform vec3 uNear, uMid, uTip;

vec2 map(vec3 p) {
  vec2 r = vec2(9., 8.); vec3 q = chestOf(p); float side = sign(q.x); q.x = abs(q.x);
  q -= vec3(.045, .70, -.13); float far = length(q - vec3(.30, .18, -.25)) - .80; if (far > .15) return vec2(far, 50.);
  q.xz = turn(-.5 - uFlap) * q.xz; q.xy = turn(-.12 + uFlap * .35) * q.xy;
  put(r, tail(q, vec3(0.), vec3(.16, .16, 0.), vec3(.30, .30, 0.), .045, .028), 52.);
  for (int row = 0; row < 3; row++) for (int i = 0; i < 7; i++) {
    float t = float(i) / 6.; if (row == 2 && i > 4) break;
    float L = mix(.88, .34, pow(t, .8)) * (row == 0 ? 1. : row == 1 ? .66 : .40), a = mix(1.18, -.95, t);
    vec3 f = q - vec3(mix(.20, .0, t), mix(.22, .0, t), 0.) * (row == 0 ? 1. : .9) - vec3(0., 0., float(row) * .022 - .007 * float(i)); f.xy = turn(a) * f.xy;
#if KIND == 2
    f.y += .05 * sin(f.x * 13. - uPhase * 6.28 + float(i)) * f.x; f.y -= .30 * f.x * f.x;
#else
    f.y += .26 * f.x * f.x;
#endif
    float w = .050 + .022 * t; float x = clamp(f.x / L, 0., 1.);
    float d = egg(f - vec3(L * .52, 0., 0.), vec3(L * .52, KIND == 2 ? w * 1.05 * (1.25 - x * .7) : w * (.75 + .45 * x), .013)) * .62;
    put(r, d, 50. + float(row) + (mod(float(i), 2.) * .6 + float(i) * .0));
  }
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 q = chestOf(p); q.x = abs(q.x); float l = length(q - vec3(.045, .70, -.13));
  float row = floor(m) - 50.; float t = smoothstep(.12, row < .5 ? .92 : row < 1.5 ? .66 : .42, l);
  vec3 k = mix(mix(uNear, uMid, smoothstep(.0, .55, t)), uTip, smoothstep(.5, 1., t));
  return Paint(k, 0., KIND == 2 ? .75 : .18, .6);
}
