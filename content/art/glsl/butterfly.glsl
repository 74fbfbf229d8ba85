// Wings of a butterfly carved from jade: two lobes, a tail, gilded veins.

float lobe(vec2 v, vec2 at, float a, vec2 r) { v = turn(a) * (v - at); return egg(vec3(v, 0.), vec3(r, 1.)); }
/** The distances to the upper wing, which covers the lower one, and to the lower wing. */
vec2 lobes(vec2 v) {
  float up = join(lobe(v, vec2(.42, .38), .78, vec2(.50, .27)), lobe(v, vec2(.74, .74), .45, vec2(.27, .19)), .16);
  float low = join(lobe(v, vec2(.38, -.16), -.45, vec2(.38, .24)), limb(vec3(v, 0.), vec3(.50, -.30, 0.), vec3(.66, -.68, 0.), .060, .026), .12);
  return vec2(up, join(low, length(v - vec2(.67, -.72)) - .050, .05));
}
float sheet(float d, float z) { vec2 w = vec2(d, abs(z) - .010); return min(max(w.x, w.y), 0.) + length(max(w, 0.)); }

vec2 wing(vec3 q) {
  vec2 r = vec2(9., 8.), v = lobes(q.xy); float bow = .16 * q.x * q.x;
  put(r, sheet(v.x, q.z - .02 + bow) * .8, 51.);
  put(r, sheet(v.y, q.z + .02 + bow) * .8, 50.);
  return r;
}

Paint plumage(float m, vec3 q, vec3 n) {
  vec2 v = q.xy; bool upper = m > 50.5; float d = upper ? lobes(v).x : lobes(v).y, a = atan(v.y, v.x), l = length(v), in_ = -d;
  vec3 k = mix(uNear, uMid, smoothstep(.10, .55, l)); k = mix(k, uTip, smoothstep(.16, .05, in_));
  float rays = upper ? 7. : 6., vein = abs(fract(a * rays + .18 * sin(l * 7.)) - .5) * l / rays;
  k = mix(k, uEdge, smoothstep(.011, .005, vein) * smoothstep(.10, .22, l) * .85);                     // veins
  k = mix(k, uEdge, smoothstep(.009, .004, abs(in_ - .085)) + smoothstep(.020, .012, in_));             // gilded borders
  float bead = length(vec2((fract(a * rays * 1.5) - .5) * l / (rays * 1.5), in_ - .050)); k = mix(k, vec3(.96, 1., .88), smoothstep(.020, .013, bead));
  vec2 eye = upper ? v - vec2(.70, .70) : v - vec2(.46, -.18); float e = length(eye) / (upper ? .100 : .085);
  if (e < 1.) k = e > .80 ? uEdge : e > .48 ? uTip * .75 : e > .22 ? vec3(.55, 1., .86) : vec3(1.);
  return Paint(k, .7, .42, .5);
}
