// The frame of a card in the codex. A frame of GRADE 1 to 5 has as many stones, and is richer than the one
// before. With BOSS it has horns. All frames are equally high, so that the head is always at the same place.

#include ware

const vec2 WINDOW = vec2(.385, .385);
const float FINE = float(GRADE);

float pane(vec2 v, vec2 half_, float round_) { vec2 q = abs(v) - half_ + round_; return length(max(q, 0.)) + min(max(q.x, q.y), 0.) - round_; }
/** A rounded ledge along the rim of a pane. */
float ledge(vec3 p, vec2 half_, float round_, float thick) { return length(vec2(pane(p.xy, half_, round_), p.z)) - thick; }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 c = p - vec3(0., .025, 0.), m = vec3(abs(c.x), c.yz), k = vec3(abs(c.x), abs(c.y), c.z);
  put(r, max(max(pane(p.xy - vec2(0., -.020), vec2(.445, .470), .07), -pane(c.xy, WINDOW, .05)), abs(c.z) - .030), BODY);
  put(r, ledge(p - vec3(0., -.020, .02), vec2(.450, .475), .07, .026 + .002 * FINE), TRIM); put(r, ledge(c - vec3(0., 0., .03), WINDOW + .004, .05, .017), GRADE > 2 ? GOLD : TRIM);
  { float n = FINE - 1., x = clamp(round(p.x / .115 + n * .5), 0., n) - n * .5; put(r, stone(p - vec3(x * .115, -.430, .055), vec3(.046, .050, .035)), LIGHT); } // as many stones as its grade
  put(r, limb(p, vec3(0., .47, .02), vec3(0., .545, .02), .040, .016), TRIM); put(r, limb(p, vec3(0., -.49, .02), vec3(0., -.545, .02), .034, .016), TRIM);
#if GRADE > 1
  put(r, length(k - vec3(.420, .420, .035)) - .046, GRADE > 3 ? GOLD : TRIM);
#endif
#if GRADE > 2
  put(r, tail(k, vec3(.44, .42, .035), vec3(.475, .27, .04), vec3(.425, .17, .04), .030, .007), GOLD); put(r, tail(k, vec3(.42, .44, .035), vec3(.27, .475, .04), vec3(.17, .43, .04), .030, .007), GOLD);
#endif
#if GRADE > 3
  put(r, stone(k - vec3(.420, .420, .070), vec3(.034, .034, .030)), LIGHT); put(r, stone(m - vec3(.455, 0., .04), vec3(.028, .075, .030)), LIGHT);
#endif
#if GRADE > 4
  put(r, tail(m, vec3(.44, .10, .02), vec3(.53, .22, .02), vec3(.50, .40, .02), .034, .004), GOLD); put(r, tail(m, vec3(.44, -.10, .02), vec3(.53, -.22, .02), vec3(.50, -.38, .02), .034, .004), GOLD);
#endif
#ifdef BOSS
  put(r, tail(m, vec3(.07, .44, .05), vec3(.30, .40, .10), vec3(.31, .535, .08), .052, .006), DARK + .01); put(r, stone(p - vec3(0., .455, .075), vec3(.062, .072, .045)), LIGHT); put(r, length(vec2(length(p.xy - vec2(0., .455)) - .072, p.z - .05)) - .018, GOLD);
#else
  put(r, egg(p - vec3(0., .462, .045), vec3(.060, .034, .030)), TRIM);
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  if (m > DARK + .005 && m < GOLD - .5) return Paint(mix(vec3(1., .95, .82), uDark, smoothstep(.50, .42, p.y)), .6, 0., 0.);
  vec2 v = fract(p.xy * 13.) - .5; return ware(m, p, n, m < TRIM - .5 ? mix(.86, 1.12, smoothstep(.22, .10, abs(length(v) - .28))) : 1.);
}
