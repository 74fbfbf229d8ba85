// The common parts of animals: colours and materials, inputs for their moves, eyes,
// and a helper for things in rows, such as spines.

uniform vec3 uHide, uPale, uDark, uEyeLight, uMark;
uniform float uWalk, uMove, uStrike, uHurt, uDead, uBreath; // uWalk: the cycle of steps, from 0 to 1; uMove: how much it moves; uStrike: from -1 (drawn back) to 1 (striking)

const float HIDE = 70., PALE = 71., DARK = 72., EYE = 73., MARK = 74., TAIL = 75., GOLD = 76.;
#define TURN (2. * PI * uWalk)

/** Paints the eyes of a face over the colour `k`: slanted and bright if `fierce`, or else round and gentle. */
vec3 look(vec3 k, vec3 c, bool fierce) {
  vec2 s = vec2(abs(c.x), c.y); if (c.z < .02) return k;
  vec2 e = s - (fierce ? vec2(.088, .018) : vec2(.094, -.002)); if (fierce) e = mat2(.90, -.42, .42, .90) * e;
  if (uHurt > .5) return abs(e.y + .4 * abs(e.x) - .012) < .011 && abs(e.x) < .05 ? uDark : k;
  float l = length(e / (fierce ? vec2(.056, .036) : vec2(.046, .058)));
  if (l < 1.28) k = uDark;
  if (l < 1.) { k = fierce ? uEyeLight : mix(uEyeLight, uEyeLight * .3, smoothstep(-.04, .03, e.y)); if (length(e / (fierce ? vec2(.012, .030) : vec2(.020, .034))) < 1.) k = uDark * .6; if (length(vec2(c.x - sign(c.x) * .09 + .014, e.y - .020)) < (fierce ? .010 : .016)) k = vec3(1.); }
  return k;
}

/** Repeats a thing n times from a to b. Returns p as seen from the nearest one, whose number is `i`. */
vec3 nth(vec3 p, vec3 a, vec3 b, float n, out float i) { vec3 d = (b - a) / n; i = clamp(round(dot(p - a, d) / dot(d, d)), 0., n); return p - a - d * i; }
float gem(vec3 p, vec3 r) { p = abs(p) / r; return (p.x + p.y + p.z - 1.) * min(r.x, r.z) * .6; }
