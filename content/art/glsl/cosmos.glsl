// Wings of the night sky: curved blades with burning edges, full of stars, and rings of light behind the back.

/** A blade in the shape of a scythe, from 0 to L along x. */
float scythe(vec3 f, float L, float w) {
  f.y += .42 * f.x * f.x / L; float x = clamp(f.x / L, 0., 1.);
  return egg(f - vec3(L * .5, 0., 0.), vec3(L * .5, w * (.55 + 1.5 * x * (1. - x * .75)), .014)) * .55;
}

const float COUNT = 5.;
/** A point in the coordinates of the blade i, and the length of that blade. */
vec4 blade(vec3 q, float i) {
  float t = i / (COUNT - 1.); vec3 f = q - vec3(.07 - .02 * i, .07 - .03 * i, -.014 * i); f.xy = turn(mix(1.30, -.80, t)) * f.xy; return vec4(f, mix(1.50, .76, t) * (i == 1. ? .96 : 1.));
}
const float WIDE = .125;

vec2 wing(vec3 q) {
  vec2 r = vec2(9., 8.);
  for (float i = 0.; i < COUNT; i++) { vec4 f = blade(q, i); put(r, scythe(f.xyz, f.w, WIDE), 50. + mod(i, 2.) * .6); }
  for (float i = 0.; i < 4.; i++) {                                                                   // stars between the tips
    float a = mix(.82, -.75, i / 3.), far = mix(1.28, .80, i / 3.); vec3 f = abs(q - vec3(cos(a) * far, sin(a) * far, .05)); float s = .066 + .024 * sin((uPhase + i * .37) * 2. * PI);
    put(r, (pow(pow(f.x, .62) + pow(f.y, .62), 1. / .62) + f.z * 1.5 - s) * .34, 55.);
  }
  return r;
}

vec2 between(vec3 q) {
  vec2 r = vec2(9., 8.); q.z += .16; q.y -= .16;
  float R = length(q.xy); put(r, length(vec2(R - .62, q.z)) - .016, 56.); put(r, length(vec2(R - .55, q.z)) - .007, 57.);
  for (float i = 0.; i < 4.; i++) { float a = (uPhase + i) * PI / 2.; put(r, length(q - vec3(cos(a), sin(a), 0.) * .62) - .042, 58.); }
  return r;
}

Paint plumage(float m, vec3 q, vec3 n) {
  if (m > 57.5) return Paint(vec3(1., .98, .86), 0., 1., 0.);
  if (m > 55.5) return Paint(m > 56.5 ? mix(uMid, vec3(1.), .45) : uEdge, 0., 1., 0.);
  if (m > 54.5) return Paint(vec3(1., .97, .84), 0., 1., 0.);
  float l = length(q), best = 9.;
  for (float i = 0.; i < COUNT; i++) {                                                                // the distance to the edge of the nearest blade
    vec4 f = blade(q, i); if (abs(f.z) > .022) continue;
    f.y += .42 * f.x * f.x / f.w; float x = clamp(f.x / f.w, 0., 1.), w = WIDE * (.55 + 1.5 * x * (1. - x * .75)) * sqrt(max(0., 1. - pow(2. * x - 1., 2.))); if (abs(f.y) < w + .004) best = min(best, w - f.y);
  }
  float mist = .62 * noise(q.xy * 5. + 2.) + .33 * noise(q.xy * 10. + 7.); vec3 k = mix(uNear, uMid, smoothstep(.32, .62, mist + .22 * (l - .5))); k = mix(k, uTip, smoothstep(.55, .80, mist + .12 * sin(l * 6.)));
  vec2 g = q.xy * 17., c = floor(g); float s = hash(c); k = mix(k, vec3(1.), step(.82, s) * smoothstep(.30, .08, length(fract(g) - .3 - .4 * vec2(hash(c + 3.), hash(c + 7.)))));
  float edge = smoothstep(.030, .012, best) * smoothstep(.25, .50, l); k = mix(k, uEdge, edge);
  return Paint(k, .3, .50 + .5 * edge, .5);
}
