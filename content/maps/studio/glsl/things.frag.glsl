// The materials of things. Their patterns are measured in pixels, by `vUv`.
in vec3 vPoint;
in vec3 vNormal;
in vec2 vUv;
in vec3 vColor;
flat in float vMaterial;
flat in vec4 vOwn;
uniform float uMirror;
layout(location = 0) out vec4 oColor; // colour, light of its own
layout(location = 1) out vec4 oNormal; // normal, kind of surface: .1 solid, .5 translucent, 1 shining
float leafEdge(vec2 u) { return abs(u.y) - .5 * (1. - u.x * u.x) * (1.2 - .3 * u.x); }
void main() {
  if (uMirror > 0. && vPoint.z < WATER) discard;
  int m = int(vMaterial);
  vec3 k = vColor, n = normalize(vNormal);
  vec2 u = vUv;
  float h = 0., glow = 0., soft = .1, seed = vOwn.w * 91.;
  if (m == LEAF) {
    float e = leafEdge(u);
    if (e > 0.) discard;
    k *= mix(.93, 1.08, smoothstep(.0, .2, abs(u.y))) * mix(vec3(.80, .90, .84), vec3(1.08, 1.05, .98), vOwn.z);
    soft = .5;
  } else if (m == BLADE) {
    k *= meadowTone(vOwn.xy) * 2.05;
    soft = .5;
  } else if (m == PETAL) {
    soft = .5;
  } else {
    if (dot(n, vec3(0., KZ, KY)) < 0. && uMirror == 0.) n = -n;
    float wear = fbm(u / 31. + seed);
    if (m == TILES) { // round tiles in columns, each row over the one below it
      float c = fract(u.x / 15.) - .5, r = fract(u.y / 19.);
      float roll = sqrt(max(0., 1. - pow(abs(c) / .36, 2.)));
      h = roll * 4.6 + r * 1.4 * step(.02, roll);
      vec2 id = vec2(floor(u.x / 15.), floor(u.y / 19.));
      k *= (.82 + .3 * hash(id + seed)) * mix(.58, 1.06, smoothstep(0., .55, roll)) * mix(.72, 1., smoothstep(.0, .16, r));
      k *= .9 + .22 * wear;
    } else if (m == WOOD) {
      float grain = fbm2(vec2(u.x / 60., u.y / 3.) + seed);
      k *= .8 + .36 * grain;
      h = grain * 1.2;
    } else if (m == PLANKS) {
      float c = fract(u.y / 17.);
      float grain = fbm2(vec2(u.x / 50., u.y / 3.) + floor(u.y / 17.) * 7.);
      k *= (.78 + .3 * grain) * (.88 + .24 * hash(vec2(floor(u.y / 17.), floor(u.x / 130. + hash(vec2(floor(u.y / 17.), 4.)) * 3.))));
      float gap = smoothstep(.0, .09, min(c, 1. - c));
      k *= mix(.42, 1., gap);
      h = gap * 2. + grain;
    } else if (m == PLASTER) {
      k *= mix(.93, 1.04, wear) * mix(.74, 1., smoothstep(0., 46., u.y + 26. * (wear - .5)));
      k = mix(k, vec3(.52, .50, .44), smoothstep(.66, .78, fbm(u / 44. + 3. + seed)) * .35);
    } else if (m == BLOCKS) { // cut stones laid in bonds
      float row = floor(u.y / 23.);
      vec2 c = vec2(u.x / 46. + row * .5, u.y / 23.), f = fract(c), id = floor(c);
      vec2 b = min(f, 1. - f) * vec2(46., 23.);
      float e = smoothstep(.4, 3.4, min(b.x, b.y));
      k *= (.80 + .30 * hash(id + 2. + seed)) * (.84 + .30 * fbm(u / 13.)) * mix(.56, 1., e);
      h = e * 2.6 + fbm2(u / 6.) * .8;
      k = mix(k, vec3(.36, .44, .24), smoothstep(.58, .74, fbm(u / 50. + seed)) * .45 * smoothstep(90., 10., u.y));
    } else if (m == STONE || m == ROCK) {
      vec3 p = vPoint;
      float a = fbm(vec2(p.x + p.y * .6, p.z * 2.1 + p.y * .3) / 34. + seed), b = fbm(p.xy / 9. + p.z / 11.);
      k *= (.70 + .42 * a) * (.86 + .28 * b);
      h = a * 9. + b * 2.6;
      if (m == ROCK) {
        float moss = smoothstep(.45, .95, n.z + (fbm(p.xy / 26. + 7.) - .5) * 1.1);
        k = mix(k, mix(MOSS, MOSS * 1.5, b), moss * .62);
      } else h *= .4;
    } else if (m == LATTICE) { // paper windows behind a wooden grid
      vec2 c = abs(fract(u / 15.) - .5);
      float bar = smoothstep(.36, .42, max(c.x, c.y));
      float diag = smoothstep(.07, .02, abs(abs(c.x - c.y)));
      bar = max(bar, diag * .8);
      k = mix(vec3(.96, .84, .58), k, bar);
      glow = (1. - bar) * .16;
      h = bar * 2.;
    } else if (m == DOOR) {
      float mid = smoothstep(1.6, .6, abs(u.x));
      vec2 c = fract(vec2(abs(u.x) / 15., u.y / 21.)) - .5;
      float stud = smoothstep(.26, .16, length(c * vec2(15., 21.)) / 15.);
      k = mix(k * (.86 + .2 * wear), vec3(.86, .66, .26), stud);
      k *= mix(1., .3, mid);
      h = stud * 3.;
    } else if (m == CLOTH) {
      k *= .9 + .16 * fbm2(u / 5.);
      h = sin(u.x / 7.) * 1.4;
      soft = .35;
    } else if (m == STRIPES) {
      k = mix(k, vec3(.86, .80, .67), step(.5, fract(u.x / 44.)));
      k *= (.90 + .12 * fbm2(u / 5.)) * mix(.80, 1., fbm(u / 40. + seed));
      h = sin(u.x / 7. + sin(u.y / 26.)) * 1.1;
      soft = .35;
    } else if (m == GOLD) {
      soft = 1.;
      k *= .9 + .2 * wear;
    } else if (m == GLOW) {
      k *= mix(.62, 1., pow(abs(sin(u.x * .42)), .6)); // ribs
      glow = .8;
    } else if (m == CRYSTAL) {
      k *= .75 + .5 * fbm2(vec2(u.x / 9., u.y / 40.));
      k *= .62 + .5 * clamp(n.z * .6 - n.x * .5 + .3, 0., 1.);
      glow = .38;
      soft = 1.;
    } else if (m == BARK) {
      float g = fbm2(vec2(u.x / 5., u.y / 26.) + seed);
      k *= .66 + .6 * g;
      h = g * 4.;
    } else if (m == STRAW) {
      float g = fbm2(vec2(u.x / 2.2, u.y / 40.) + seed);
      k *= .74 + .46 * g;
      h = g * 3.;
    } else k *= .94 + .12 * wear;
    if (h != 0.) n = bump(vPoint, n, h);
  }
  // snow, dust or ash on everything that faces up
  if (m != BLADE && m != GLOW && m != CRYSTAL)
    k = mix(k, FALLEN, COVERED * smoothstep(.15, .75, n.z + (fbm(vPoint.xy / 22. + vPoint.z / 30.) - .5) * .7));
  oColor = vec4(clamp(k, 0., 1.), glow);
  oNormal = vec4(n * .5 + .5, soft);
}
