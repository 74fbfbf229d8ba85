// Wings of heavenly fire: flames that bend upward, hotter ones in front of them, and embers above.

vec2 wing(vec3 q) {
  vec2 r = vec2(9., 8.); float w = uPhase * 2. * PI;
  for (int row = 0; row < 3; row++) for (float i = 0.; i < 8.; i++) {
    float t = i / 7., L = mix(1.26, .62, t) * (row == 0 ? 1. : row == 1 ? .70 : .44) * (1. + .10 * sin(w + i * 2.3)), a = mix(1.02, -.98, t); if (row == 2 && i > 5.) break;
    vec3 f = q - vec3(.02, .02, float(row) * .030 - .006 * i); f.xy = turn(a) * f.xy; f.y -= (.22 + .42 * t) * f.x * f.x; f.y += .085 * sin(f.x * 10. - w + i * 1.7) * f.x; float x = clamp(f.x / L, 0., 1.);
    put(r, egg(f - vec3(L * .48, 0., 0.), vec3(L * .52, .118 * (1.15 - .95 * x), .014)) * .50, 50. + float(row));
  }
  for (float i = 0.; i < 7.; i++) { float k = fract(uPhase + i * .143), a = mix(1.3, .0, i / 6.), far = .62 + .50 * k; put(r, length(q - vec3(cos(a) * far, sin(a) * far + .12 * k, .05)) - .030 * sin(k * PI) - .002, 53.); }
  return r;
}

Paint plumage(float m, vec3 q, vec3 n) {
  if (m > 52.5) return Paint(uEdge, 0., 1., 0.);
  float row = floor(m) - 50., l = length(q) / (row < .5 ? 1.14 : row < 1.5 ? .84 : .56), lick = noise(q.xy * 9. + vec2(0., 3.)) * .22;
  float t = l + lick - .1; vec3 k = mix(uNear, uMid, smoothstep(.20, .62, t)); k = mix(k, uTip, smoothstep(.60, 1.02, t));
  if (row > .5) k = mix(k, uNear, .20 * row);
  return Paint(k, 0., .92, 1.);
}
