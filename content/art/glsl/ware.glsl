// The common parts of icons: four colours, of which one shines, gold, and cut stones.

uniform vec3 uBody, uTrim, uLight, uDark;

const float BODY = 100., TRIM = 110., LIGHT = 120., DARK = 130., GOLD = 140.;

/** A cut stone: a ball with flat faces. */
float stone(vec3 p, vec3 r) {
  vec3 q = abs(p / r); float d = max(max(q.x + q.y * .45, q.y + q.x * .45), max(q.z + .55 * max(q.x, q.y), (q.x + q.y) * .80)) - 1.;
  return d * min(r.x, min(r.y, r.z)) * .62;
}

/** The look of a material. LIGHT glows; LIGHT + .01 is cloth or feathers of the same colour, which don't. */
Paint ware(float m, vec3 p, vec3 n, float grain) {
  if (m < TRIM - .5) return Paint(uBody * grain, .6, 0., 0.);
  if (m < LIGHT - .5) return Paint(uTrim, 1., .05, 0.);
  if (m < LIGHT + .005) { float t = dot(n, vec3(-.50, .66, .56)); return Paint(mix(uLight * mix(vec3(.40), vec3(.80), uLight), mix(uLight, vec3(1.), .62), smoothstep(.15, 1.25, t)), .9, .52, .2); }
  if (m < DARK - .5) return Paint(uLight * mix(.75, 1.05, smoothstep(-.5, .7, n.y)), .2, .1, .3);
  if (m < GOLD - .5) return Paint(uDark * grain, .25, 0., 0.);
  return Paint(mix(vec3(.96, .62, .12), vec3(1., .86, .36), smoothstep(-.2, .8, n.y)), 1., .12, 0.);
}
