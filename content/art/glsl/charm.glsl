// Ornaments that float around players on their portraits: JOB 2 crystals over the open hand, 3 talismans in a ring.

const float SHARD = 90., SLIP = 91.;

float shard(vec3 p, float size) { vec3 o = abs(p); return (o.x * 1.5 + o.y * .62 + o.z * 1.5 - size) * .5; }

/** A point in the coordinates of the paper talisman with the number `i`. */
vec3 slip(vec3 p, float i) {
  float a = 2.55 + i * .74; vec3 t = p - vec3(cos(a) * .66, .74 + .12 * sin(a * 2.), sin(a) * .50);
  t.xz = turn(a + 1.5708) * t.xz; t.yz = turn(.22) * t.yz; t.xy = turn(.16 * cos(i * 2.4)) * t.xy; return t;
}

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.);
#if JOB == 2
  vec3 h = uArms[5] + vec3(.02, .17, .04); float far = length(p - h) - .30; if (far > .1) return vec2(far, SHARD);
  put(r, shard(p - h, .085), SHARD);
  for (float i = 0.; i < 5.; i++) {
    float a = i * 1.2566 + .5; vec3 q = p - h - vec3(cos(a) * .165, .03 * sin(a * 2.), sin(a) * .165); q.xy = turn(.35 * cos(a)) * q.xy;
    put(r, shard(q, .030), SHARD);
  }
#elif JOB == 3
  for (float i = 0.; i < 6.; i++) { vec3 t = slip(p, i); t.z += .9 * t.y * t.y; put(r, box(t, vec3(.050, .105, .005), .004) * .8, SLIP); }
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  if (m == SHARD) return Paint(mix(vec3(.32, .72, 1.), vec3(.93, 1., 1.), smoothstep(-.3, .9, n.y + n.x * .4)), 1., .72, 0.);
  vec3 k = vec3(1., .86, .42);
#if JOB == 3
  float best = 9.; vec3 t = vec3(0.);
  for (float i = 0.; i < 6.; i++) { vec3 s = slip(p, i); float d = box(s, vec3(.05, .105, .02), 0.); if (d < best) { best = d; t = s; } }
  vec2 v = t.xy; float red = line(abs(v.x) - .041, .003) + line(abs(v.y) - .095, .003);                // a frame, and a sign in a single stroke
  red += line(v.x + .016 * sin(v.y * 60.), .0045) * step(abs(v.y), .072) + line(abs(v.y - .038), .0045) * step(abs(v.x), .026) + line(length(v + vec2(0., .036)) - .018, .004);
  k = mix(k, vec3(.82, .10, .08), clamp(red, 0., 1.));
#endif
  return Paint(k, 0., .45, .5);
}
