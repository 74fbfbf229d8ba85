// Wings of peach blossom: petals in rows along a branch, flowers on it, and some that drift away.

float flower(vec3 f, float size) {
  float a = atan(f.y, f.x), l = length(f.xy), rim = size * (.64 + .36 * sqrt(abs(cos(a * 2.5)))); vec2 s = vec2((l - rim) * .62, abs(f.z - .30 * l * l / size) - .014);
  return min(max(s.x, s.y), 0.) + length(max(s, 0.));
}
const vec4 FLOWERS[7] = vec4[7](vec4(.05, .12, .075, .115), vec4(.16, .40, .070, .125), vec4(.34, .62, .060, .130), vec4(.58, .80, .050, .115), vec4(.27, .17, .080, .090), vec4(.46, .42, .070, .085), vec4(.80, .86, .040, .080));

vec2 wing(vec3 q) {
  vec2 r = vec2(9., 8.);
  for (int row = 0; row < 2; row++) for (float i = 0.; i < 7.; i++) {
    float t = i / 6., L = (row == 0 ? .48 : .36) * mix(1.1, .80, t), a = mix(.95, -1.25, t); vec3 o = mix(vec3(.52, .66, 0.), vec3(.10, -.02, 0.), t) * (row == 0 ? 1. : .62); vec3 f = q - o - vec3(0., 0., float(row) * .028 - .008 * i);
    f.xy = turn(a) * f.xy; float x = clamp(f.x / L, 0., 1.);
    put(r, egg(f - vec3(L * .5, 0., 0.), vec3(L * .55, .125 * (.42 + .75 * x), .014)) * .55, 50. + float(row) + mod(i, 2.) * .6);
  }
  q.z = abs(q.z + .01);                                                                               // the branch is visible from both sides
  put(r, min(tail(q, vec3(0., 0., .03), vec3(.08, .42, .03), vec3(.40, .66, .03), .030, .018), limb(q, vec3(.38, .65, .03), vec3(.84, .90, .02), .018, .007)), 53.);
  put(r, min(limb(q, vec3(.10, .25, .03), vec3(.28, .17, .05), .016, .008), limb(q, vec3(.20, .48, .03), vec3(.48, .42, .04), .016, .008)), 53.);
  for (int i = 0; i < 7; i++) { vec4 e = FLOWERS[i]; vec3 f = q - e.xyz; f.xy = turn(float(i) * .9) * f.xy; put(r, flower(f, e.w), 54.); put(r, length(f - vec3(0., 0., .022)) - e.w * .22, 56.); }
  for (float i = 0.; i < 4.; i++) { float k = fract(uPhase + i * .25); vec3 f = q - vec3(.62 + .32 * sin(i * 2.1 + k * 1.5), .52 - k * .95 + .1 * i, .06); f.xy = turn(i + k * 6.28) * f.xy; put(r, egg(f, vec3(.046, .028, .012) * smoothstep(0., .2, k) * smoothstep(1., .8, k) + .002) * .7, 55.); }
  return r;
}

Paint plumage(float m, vec3 q, vec3 n) {
  if (m > 55.5) return Paint(uEdge, .3, .5, 0.);
  if (m > 54.5) return Paint(uMid, 0., .4, .8);
  if (m > 53.5) { float best = 9.; for (int i = 0; i < 7; i++) best = min(best, length(q.xy - FLOWERS[i].xy) / FLOWERS[i].w); return Paint(mix(uTip, mix(uNear, vec3(1.), .4), smoothstep(.15, .75, best)), 0., .38, .7); }
  if (m > 52.5) return Paint(vec3(.40, .22, .17), .2, 0., 0.);
  float row = floor(m) - 50., t = smoothstep(row < .5 ? .42 : .18, row < .5 ? 1.12 : .80, length(q));
  return Paint(mix(mix(uTip, uMid, smoothstep(0., .45, t)), uNear, smoothstep(.4, 1., t)), 0., .30, .8);
}
