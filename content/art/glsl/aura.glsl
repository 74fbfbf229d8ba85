// The light behind a portrait. JOB 1 flames, 2 a ring of ice and stars, 3 the wheel of yin and yang.

uniform vec2 uCorner, uFeet; uniform float uPixel;
uniform vec3 uDeep, uTint, uHot;
out vec4 o;

float star(vec2 v, float size) { v = abs(v) / size; return smoothstep(1., 0., v.x + v.y) * .6 + smoothstep(1., 0., sqrt(v.x) + sqrt(v.y)); }

void main() {
  vec2 v = (gl_FragCoord.xy - uCorner - uFeet) * uPixel - vec2(0., .72); float r = length(v), a = atan(v.y, v.x), s = 0.;
  float halo = .62 * smoothstep(.80, .05, r);
#if JOB == 1
  vec2 u = v / max(r, .01); float n = clouds(u * 1.9 + 7. + mat2(.6, .8, -.8, .6) * v * 1.6), lick = clouds(u * 4.3 + 3. - r * u * 2.2);
  float tongue = .44 + .34 * n + .16 * lick;                                                             // flames all around
  s += smoothstep(tongue, tongue - .22, r) * smoothstep(.10, .50, r) * (.35 + .60 * n + .35 * lick);
  vec2 e = v - vec2(.07, -.05); float arc = length(e) - .60, w = .085 * smoothstep(-2.0, .2, a) * smoothstep(2.6, .9, a);
  s += 1.2 * smoothstep(w, w * .25, abs(arc)) * step(.004, w);                                           // the sweep of a blade
#elif JOB == 2
  float ring_ = abs(r - .60); s += smoothstep(.016, .004, ring_) + .6 * smoothstep(.010, .003, abs(r - .555)) + .35 * smoothstep(.08, 0., ring_);
  float k = fract(a * 24. / (2. * PI)) - .5; s += .7 * smoothstep(.12, .05, abs(k)) * smoothstep(.010, .002, abs(r - .578) - .012);
  for (float i = 0.; i < 6.; i++) { float b = i * PI / 3. + .26; vec2 d = v - .60 * vec2(cos(b), sin(b)); s += smoothstep(.040, .032, abs(length(d) - .045) + .028) + star(d, .075); }
  float six = 9.; for (float i = 0.; i < 6.; i++) { float b = i * PI / 3. + PI / 2.; six = min(six, abs(dot(v, vec2(cos(b), sin(b))) - .277)); } s += .45 * smoothstep(.007, .002, six) * step(r, .555);
#else
  float l = r / .60; s += smoothstep(.014, .004, abs(r - .60)) + .6 * smoothstep(.009, .003, abs(r - .44));
  vec2 y = vec2(cos(.5) * v.x + sin(.5) * v.y, cos(.5) * v.y - sin(.5) * v.x) / .42;
  bool lit = y.x > 0.; if (length(y - vec2(0., .5)) < .5) lit = true; if (length(y + vec2(0., .5)) < .5) lit = false;
  if (length(y - vec2(0., .5)) < .15) lit = false; if (length(y + vec2(0., .5)) < .15) lit = true;
  if (length(y) < 1.) s += lit ? .42 : .10;
  float b8 = a - floor(a / (PI / 4.) + .5) * PI / 4.; vec2 q = r * vec2(sin(b8), cos(b8)); float sign_ = floor(a / (PI / 4.) + .5) + 8.;  // the eight trigrams
  for (float i = 0.; i < 3.; i++) { float bar = smoothstep(.0125, .0085, abs(q.y - .478 - .037 * i)) * smoothstep(.078, .072, abs(q.x)); if (mod(floor(sign_ / exp2(i)), 2.) > .5) bar *= smoothstep(.008, .014, abs(q.x)); s += bar * .85; }
#endif
  for (float i = 0.; i < 26.; i++) {                                                                     // sparks, embers, snow
    vec2 h = vec2(hash(vec2(i, 1.7)), hash(vec2(4.1, i))); float b = h.x * 2. * PI, far = .42 + .42 * h.y; s += star(v - far * vec2(cos(b), sin(b) * .95), .018 + .032 * h.x * h.y);
  }
  vec3 c = mix(uDeep, uTint, smoothstep(.05, .5, s + halo * .7)); c = mix(c, uHot, smoothstep(.5, 1.25, s));
  o = vec4(c, clamp(halo * .75 + s * .85, 0., .96) * smoothstep(.90, .78, r));
}
