// Wings on a back: their roots and how they beat. Another file defines their shape:
//   vec2 wing(vec3 q)                         distance and material (from 50); q starts at the root, x points outward
//   Paint plumage(float m, vec3 q, vec3 n)    the look of its materials
//   vec2 between(vec3 q)                      if BETWEEN is defined: ornaments behind the back; x points to the left

#ifndef REACH
  #define REACH .80
#endif

uniform vec3 uNear, uMid, uTip, uEdge;

vec2 wing(vec3 q);
vec2 between(vec3 q);
Paint plumage(float m, vec3 q, vec3 n);

/** A point seen from the root of the nearest wing. The roots are at the shoulder blades, so the back stays visible. */
vec3 rootOf(vec3 p) { vec3 q = chestOf(p); q.x = abs(q.x); return q - vec3(.150, .70, -.13); }
vec3 spread(vec3 q) { q.xz = turn(-.5 - uFlap) * q.xz; q.xy = turn(-.12 + uFlap * .35) * q.xy; return q; }

vec2 map(vec3 p) {
  vec3 q = rootOf(p); float far = length(q - vec3(.30, .18, -.25)) - REACH; if (far > .15) return vec2(far, 50.);
  vec2 r = wing(spread(q));
#ifdef BETWEEN
  vec2 b = between(chestOf(p) - vec3(0., .70, -.13)); if (b.x < r.x) r = b;
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) { return plumage(m, spread(rootOf(p)), n); }
