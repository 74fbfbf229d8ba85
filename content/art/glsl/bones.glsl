// Wings of a dragon long dead: bones, torn skin between them, cold fire in the joints.

const vec2 WRIST = vec2(.20, .40);
const float ANGLES[5] = float[5](1.22, .52, -.16, -.86, -1.62), LENGTHS[5] = float[5](.76, .94, .92, .74, .50);

/** The reach of the torn skin from the wrist in the direction `a`, and the distance to the nearest finger (0 on it). */
vec2 hide(float a) {
  for (int i = 0; i < 4; i++) if (a <= ANGLES[i] && a >= ANGLES[i + 1]) {
    float u = (ANGLES[i] - a) / (ANGLES[i] - ANGLES[i + 1]); return vec2(mix(LENGTHS[i], LENGTHS[i + 1], u) * (.96 - .34 * sin(u * PI)), min(u, 1. - u));
  }
  return vec2(0.);
}

#ifndef SPAN
  #define SPAN 1.28
#endif
const float SIZE = SPAN;

vec2 wing(vec3 q) {
  q /= SIZE; vec2 r = vec2(9., 8.); vec3 w = vec3(WRIST, 0.); vec2 v = q.xy - WRIST; float a = atan(v.y, v.x), l = length(v); q.z += .14 * q.x * q.x;
  put(r, limb(q, vec3(0.), w, .040, .030), 53.); put(r, length(q - w) - .052, 55.);
  for (int i = 0; i < 4; i++) {
    vec2 d = vec2(cos(ANGLES[i]), sin(ANGLES[i])); vec3 tip = w + vec3(d * LENGTHS[i], 0.), knee = mix(w, tip, .48) + vec3(-d.y, d.x, 0.) * .045;
    put(r, min(limb(q, w, knee, .026, .018), limb(q, knee, tip, .020, .006)), 53.); put(r, length(q - knee) - .030, 55.);
    put(r, limb(q, knee, knee + vec3(-d.y * .13 + d.x * .03, d.x * .13 + d.y * .03, 0.), .018, .003), 53.); // thorns
  }
  put(r, tail(q, w, w + vec3(-.06, .20, .02), w + vec3(.06, .30, .03), .034, .004), 53.);                // the claw of the thumb
  float far = hide(a).x, torn = far - .10 * clouds(v * 9. + 3.); vec2 s = vec2((l - torn) * .55, abs(q.z) - .007);
  put(r, (min(max(s.x, s.y), 0.) + length(max(s, 0.))) * .8, 50.);
  return r * vec2(SIZE, 1.);
}

Paint plumage(float m, vec3 q, vec3 n) {
  q /= SIZE;
  if (m > 54.5) return Paint(uEdge, 0., 1., 0.);
  vec2 v = q.xy - WRIST; float l = length(v);
  if (m > 52.5) return Paint(mix(uNear, uNear * vec3(.52, .72, .70), smoothstep(.55, 1., l)), .35, .12, 0.);
  vec2 h = hide(atan(v.y, v.x)); float t = l / max(h.x, .01), flame = clouds(v * 6. + 9.);
  vec3 k = mix(uMid, uTip, smoothstep(.15, .8, t)); float cold = smoothstep(.74, 1.02, t + .30 * (flame - .5));
  k = mix(k, uEdge, cold * .85); k = mix(k, uEdge * .7, .45 * smoothstep(.030, .010, abs(flame - .47)) * smoothstep(.1, .4, t));
  return Paint(k, .1, .25 + .65 * cold, .4);
}
