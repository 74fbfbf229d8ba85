// Wings of ink: brush strokes that hang from a black dragon, whose head is at the tip.

const vec3 BODY[6] = vec3[6](vec3(.0, .0, .02), vec3(.06, .26, .03), vec3(.20, .50, .03), vec3(.42, .66, .03), vec3(.66, .68, .03), vec3(.86, .62, .03));

vec2 wing(vec3 q) {
  vec2 r = vec2(9., 8.);
  for (float i = 0.; i < 7.; i++) {                                                                   // the strokes
    float t = i / 6., L = mix(.92, .66, t) * (1. + .14 * sin(i * 2.4)); vec3 o = mix(vec3(.72, .64, 0.), vec3(.03, .10, 0.), t); o.y += .22 * sin(t * PI) ; vec3 f = q - o - vec3(0., 0., -.012 * i);
    f.xy = turn(mix(-.50, -1.12, t)) * f.xy; f.y += .05 * sin(f.x * 6. - uPhase * 2. * PI + i) * f.x + .34 * f.x * f.x; float x = clamp(f.x / L, 0., 1.);
    put(r, egg(f - vec3(L * .46, 0., 0.), vec3(L * .54, .098 * (1.05 - .75 * x), .012)) * .58, 50. + mod(i, 2.) * .6);
  }
  float d = 9., b = 9.;
  for (int i = 0; i < 5; i++) { d = min(d, limb(q, BODY[i], BODY[i + 1], .078 - .006 * float(i), .072 - .006 * float(i))); vec3 m = mix(BODY[i], BODY[i + 1], .5), e = BODY[i + 1] - BODY[i], up = normalize(vec3(-e.y, e.x, 0.)); b = min(b, limb(q, m + up * .04, m + up * .135 - e * .40, .030, .003)); }
  put(r, d, 53.); put(r, b, 54.);                                                                     // the crest on the dragon's back
  vec3 h = q - vec3(.95, .595, .04); h.xy = turn(-.30) * h.xy; h /= 1.45;                                          // the head, looking outward
  put(r, join(egg(h, vec3(.105, .075, .070)), egg(h - vec3(.115, -.014, 0.), vec3(.085, .042, .046)), .05) * 1.4, 53.);
  put(r, limb(h, vec3(.04, -.055, 0.), vec3(.165, -.085, 0.), .026, .014) * 1.4, 53.6);
  h.z = abs(h.z); put(r, tail(h, vec3(-.03, .05, .03), vec3(-.13, .09, .05), vec3(-.19, .18, .06), .020, .004) * 1.4, 54.); put(r, (length(h - vec3(.045, .030, .056)) - .024) * 1.4, 55.);
  return r;
}

Paint plumage(float m, vec3 q, vec3 n) {
  if (m > 54.5) return Paint(vec3(1., .30, .16), 0., 1., 0.);
  if (m > 53.8) return Paint(uEdge, .9, .15, 0.);
  if (m > 52.5) { float s = abs(fract(length(q) * 16. + .25 * sin(q.y * 60.)) - .5); return Paint(mix(uNear, uMid, .55 * smoothstep(.32, .46, s)), .9, 0., 0.); }
  float t = smoothstep(.08, .78, .68 * (1. - pow(1. - min(q.x / .6, 1.), 2.2)) - q.y), dry = noise(vec2((q.x * .72 + q.y * .70) * 38., (q.x * .70 - q.y * .72) * 3.)); // a brush that runs dry
  vec3 k = mix(uNear, uMid, smoothstep(.20, .85, t) * smoothstep(.25, .75, dry + t * .25)); k = mix(k, uTip, smoothstep(.70, 1., t) * smoothstep(.35, .8, dry + t * .15));
  return Paint(k, 0., .15, .7);
}
