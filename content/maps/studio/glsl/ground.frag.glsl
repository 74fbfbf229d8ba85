// The ground of maps: meadows, paths, paving, shores and cliffs.
in vec3 vPoint;
in vec3 vNormal;
uniform sampler2D uLaid; // distance to the border of the paving
uniform sampler2D uPaving; // the style of the paving
uniform float uMirror;
uniform int uMood;
layout(location = 0) out vec4 oColor;
layout(location = 1) out vec4 oNormal;

vec3 meadow(vec2 p, out float h) {
  vec3 k = meadowTone(p);
  float s = 0.;
  for (int L = 0; L < 2; L++) { // short strokes of grass
    float size = 10. + float(L) * 4.;
    vec2 q = p * vec2(1., .72) / size + float(L) * 31., g = floor(q);
    for (int y = 0; y < 2; y++) for (int x = -1; x < 2; x++) {
      vec2 c = g + vec2(x, y), r = hash2(c);
      vec2 d = q - c - r;
      d.x += d.y * (r.x - .5) * 1.4;
      s = max(s, smoothstep(.14, .0, abs(d.x)) * smoothstep(-1., -.1, d.y) * step(d.y, 0.) * (.4 + .6 * r.y));
    }
  }
  h = s * 1.5 * GRASS + (1. - GRASS) * fbm(p / 24.) * 6.;
  return k * (.99 + (.30 * s - .15) * GRASS) * (.93 + .14 * noise(p / 5.));
}
vec3 dirt(vec2 p, out float h) {
  float n = fbm(p / 80.), m = fbm(p / 9.);
  vec3 k = mix(DIRT_LOW, DIRT_HIGH, n) * (.86 + .24 * m);
  h = m * 5.;
  vec2 c = cobble(p / 15.);
  float on = step(mix(1.02, .78, smoothstep(.42, .62, fbm2(p / 90. + 7.))), c.y) * smoothstep(.10, .30, c.x);
  k = mix(k, PEBBLE * (.8 + .3 * c.y) * (.9 + .2 * m), on * .85);
  h += on * 3.;
  float rut = smoothstep(.5, .62, fbm(p / vec2(46., 30.) + 9.));
  return mix(k, k * vec3(.86, .84, .80), rut);
}
vec3 sand(vec2 p, out float h) {
  float n = fbm(p / 50.), m = noise(p / 3.);
  h = sin((p.y + 16. * fbm(p / 60.)) / 4.) * .8;
  return mix(SAND_LOW, SAND_HIGH, n) * (.94 + .09 * m);
}
// Cut stones: colour by `id`, edges by the distance `d` to the next joint.
vec3 slab(vec2 p, vec2 id, float d, vec3 a, vec3 b, out float h) {
  float r = hash(id + 2.), n = fbm(p / 19. + r * 40.);
  vec3 k = mix(a, b, r) * (.82 + .32 * n);
  k *= mix(.9, 1.03, smoothstep(.3, .5, fbm2(p / 7. + 4.)));
  float crack = abs(fbm(p / 46. + r * 9.) - .5);
  if (r > .62) k *= mix(.66, 1., smoothstep(.0, .012, crack));
  float e = smoothstep(.5, 4.5, d);
  h = e * 4. + n * 1.6 + r * 1.;
  vec3 joint = mix(vec3(.26, .27, .22), vec3(.33, .42, .21), smoothstep(.42, .62, fbm2(p / 60.)));
  return mix(joint, k, smoothstep(.4, 1.8, d));
}
vec3 bricks(vec2 p, vec2 size, vec3 a, vec3 b, out float h) {
  float row = floor(p.y / size.y);
  vec2 c = vec2(p.x / size.x + row * .5, p.y / size.y), f = fract(c);
  vec2 d = min(f, 1. - f) * size;
  return slab(p, floor(c), min(d.x, d.y), a, b, h);
}
vec3 paving(int style, vec2 p, out float h) {
  if (style == SLABS) return bricks(p, vec2(74., 50.), vec3(.50, .515, .50), vec3(.66, .645, .59), h);
  if (style == BRICKS) { // bricks of two by one, laid at right angles to each other
    vec2 q = p / 30.;
    vec2 g = floor(q);
    float s = mod(g.x + g.y * 3., 4.);
    bool lying = s < 2.;
    vec2 o = lying ? vec2(g.x - s, g.y) : vec2(g.x, g.y);
    vec2 f = q - o, d;
    if (lying) d = min(f, vec2(2., 1.) - f) * 30.;
    else {
      float t = mod(g.x + g.y * 3., 4.) == 2. ? 0. : 1.;
      o.y -= t; f = q - o; d = min(f, vec2(1., 2.) - f) * 30.;
      d.y = max(d.y, 0.);
    }
    return slab(p, o, min(d.x, d.y), vec3(.50, .435, .37), vec3(.63, .545, .45), h);
  }
  if (style == PLAZA) {
    vec2 q = vec2(p.x + p.y, p.y - p.x) * .7071, f = fract(q / 92.), id = floor(q / 92.);
    vec2 e = min(f, 1. - f) * 92.;
    float d = min(e.x, e.y);
    vec2 c = abs(f - .5) * 92.;
    float inner = abs(max(c.x, c.y) - 27.);
    bool dark = mod(id.x + id.y, 2.) < .5;
    vec3 k = slab(p, id, min(d, inner + .9), dark ? vec3(.45, .485, .49) : vec3(.66, .645, .59), dark ? vec3(.52, .55, .54) : vec3(.75, .725, .66), h);
    float flower = length(c) - 12. - 4. * cos(atan(c.y, c.x) * 4.);
    k = mix(k, k * vec3(.78, .80, .80), smoothstep(1.4, .0, abs(flower)));
    return k;
  }
  if (style == MARBLE) {
    vec2 f = fract(p / 108.), id = floor(p / 108.), e = min(f, 1. - f) * 108.;
    vec2 c = abs(f - .5) * 108.;
    float d = min(e.x, e.y), diamond = abs(c.x + c.y - 44.);
    vec3 k = slab(p, id, min(d, diamond + 1.), vec3(.74, .79, .80), vec3(.86, .875, .85), h);
    float vein = abs(fbm(p / 60. + hash(id) * 30.) - .5);
    k = mix(k, vec3(.60, .70, .73), smoothstep(.03, .0, vein) * .5);
    if (c.x + c.y < 42.) k = mix(k, k * vec3(.66, .86, .83), .75);
    k = mix(k, vec3(.86, .72, .38), smoothstep(2.6, 1.6, diamond) * .75);
    return k;
  }
  if (style == PLANKED) {
    float row = floor(p.x / 26.);
    vec2 f = vec2(fract(p.x / 26.), fract(p.y / 190. + hash(vec2(row, 3.)) * 5.));
    float d = min(min(f.x, 1. - f.x) * 26., min(f.y, 1. - f.y) * 190.), g = fbm2(vec2(p.x / 3., p.y / 60.) + row * 7.);
    h = smoothstep(.3, 2.5, d) * 3. + g;
    return mix(vec3(.16, .12, .09), mix(vec3(.43, .31, .20), vec3(.60, .45, .30), g) * (.86 + .25 * hash(vec2(row, 9.))), smoothstep(.3, 1.6, d));
  }
  // field stones
  vec2 c = cobble(p / 36.);
  return slab(p, vec2(c.y * 99., 1.), c.x * 20., vec3(.50, .50, .47), vec3(.67, .645, .58), h);
}
vec3 cliff(vec3 p, out float h) {
  vec2 q = vec2(p.x + p.y * .6, p.z * 1.1);
  q += (vec2(fbm(q / 60.), fbm(q / 60. + 9.)) - .5) * 44.;
  vec2 big = cobble(q / vec2(92., 58.)), small = cobble(q / vec2(34., 25.) + 7.);
  float a = fbm(q / 26.), ledge = fract(p.z / 44. + fbm(q / 90.) * 1.4);
  h = smoothstep(.0, .22, big.x) * 9. + smoothstep(.0, .25, small.x) * 3. + a * 7. + smoothstep(0., .2, ledge) * 4.;
  vec3 warm = uMood == DAY ? mix(CLIFF_LOW, CLIFF_HIGH, big.y) : CLIFF_LOW;
  vec3 k = warm * (.66 + .26 * big.y + .16 * small.y) * (.72 + .42 * a);
  k *= mix(.50, 1., smoothstep(.0, .14, big.x)) * mix(.78, 1., smoothstep(.0, .16, small.x));
  if (uMood == DAY) k = mix(k, CLIFF_GROWTH * (.7 + .6 * a), smoothstep(.56, .72, fbm(q / 46. + 30.)) * .55);
  return k;
}
vec3 caveFloor(vec2 p, out float h) {
  vec2 c = cobble(p / 74. + (fbm(p / 50.) - .5) * 1.2);
  float n = fbm(p / 16.), e = smoothstep(.02, .16, c.x);
  h = n * 5. + e * 5. + c.y * 3.;
  vec3 k = mix(FLOOR_LOW, FLOOR_HIGH, c.y * .6 + n * .5) * (.74 + .4 * n);
  k = mix(k * .5, k, e);
  return mix(k, FLOOR_GROWTH * (.7 + .5 * n), smoothstep(.58, .74, fbm(p / 120. + 3.)) * .55);
}
void main() {
  if (uMood == SKY && vPoint.z < -400.) { oColor = vec4(0.); oNormal = vec4(.5, .5, 1., GROUND); return; } // hidden by the clouds
  if (uMirror > 0. && (vPoint.z < WATER || vNormal.z > .6)) discard; // flat ground isn't reflected
  vec2 p = vPoint.xy, t = (p - uGround.xy) / uGround.zw;
  vec4 near = naturalAt(p);
  float laid = texture(uLaid, t).r;
  int style = laid < 0. ? int(texture(uPaving, t).r * 255. + .5) : 0;
  vec3 n = normalize(vNormal);
  float rough = (fbm(p / 62.) - .5) * 58. + (fbm(p / 14. + 3.) - .5) * 20.;
  float h, h2, steep = smoothstep(.80, .62, n.z + (fbm(vPoint.xy / 30. + vPoint.z / 20.) - .5) * .16);
  vec3 k = uMood == CAVE ? caveFloor(p, h) : meadow(p, h);
  float bare = smoothstep(4., -6., near.x + rough * .8);
  float fringe = smoothstep(26., 2., near.x + rough * .8) * (1. - bare);
  if (near.w < 200. && uMood == DAY) { // fallen leaves
    vec2 q = p / 16., g = floor(q), r = hash2(g + 7.);
    vec2 d = (fract(q) - .25 - r * .5) * vec2(1., 1.3);
    d = vec2(d.x * cos(r.x * 6.) - d.y * sin(r.x * 6.), d.x * sin(r.x * 6.) + d.y * cos(r.x * 6.));
    float leaf = smoothstep(.05, -.02, length(d * vec2(1., 2.)) - .27) * step(hash(g), smoothstep(180., -160., near.w + (fbm2(p / 70.) - .5) * 300.) * .38);
    k = mix(k, mix(vec3(.80, .33, .13), vec3(.92, .68, .24), r.y) * (.8 + .3 * noise(p / 3.)), leaf);
    h += leaf * 1.2;
  }
  if (near.x < 70.) {
    vec3 d = uMood == CAVE ? caveFloor(p * 1.7 + 50., h2) * 1.32 : dirt(p, h2);
    k = mix(k, mix(k * vec3(.80, .78, .66), d * .9, .35), fringe);
    k = mix(k, d, bare);
    h = mix(h, h2, bare);
  }
  if (near.z < 60.) {
    float on = smoothstep(5., -5., near.z + rough * .9);
    k = mix(k, sand(p, h2), on);
    h = mix(h, h2, on);
  }
  if (near.y < 90. && uMood != SKY && laid > 45.) { // a wet shore, sand first, then mud
    float d = near.y + rough * .35 + (fbm2(p / 160. + 5.) - .42) * 60.;
    float wet = near.y + rough * .35;
    vec3 s = uMood == CAVE ? caveFloor(p, h2) * .7 : sand(p, h2);
    float on = smoothstep(30., 18., d);
    k = mix(k * mix(1., .8, smoothstep(52., 30., d)), s, on);
    k = mix(k, s * vec3(.58, .56, .50), smoothstep(9., -8., wet));
    h = mix(h, h2, on);
  }
  if (style > 0 || laid > -8.) {
    float d = -laid; // the distance from the border, inside the paving
    if (style > 0) {
      vec3 s = paving(style, p, h2);
      if (style == PLAZA || style == MARBLE) { // a dark band between lines of brass, along the border
        float band = abs(d - 46.);
        s = mix(s, (style == PLAZA ? vec3(.37, .42, .44) : vec3(.42, .62, .62)) * (.8 + .4 * fbm(p / 14.)), smoothstep(13., 12., band));
        s = mix(s, vec3(.74, .60, .33), smoothstep(1.8, .8, abs(band - 13.)));
      }
      float curb = smoothstep(15., 13.6, d);
      float along = fbm2(p / 11.);
      vec3 rim = CURB * (.82 + .3 * along);
      s = mix(s, s * .55, smoothstep(17., 14., d));
      s = mix(s, rim, curb);
      h2 = mix(h2, 8., curb);
      // grass grows over the rim here and there
      float over = uMood == DAY && style != PLANKED ? smoothstep(.60, .74, fbm(p / 40. + 70.)) * smoothstep(44., 4., d + rough * .5) : 0.;
      k = mix(s, k * .92, over * .85);
      h = mix(h2, h, over);
    } else k *= mix(.62, 1., smoothstep(0., 11., laid));
  }
  vec3 face = cliff(vPoint, h2);
  if (WALLED > 0. || uMood == DAY && vPoint.z < 3. && laid < 45.) { // quays are built of blocks
    float a = floor(atan(n.y, n.x) * 1.2732 + .5) * .7854;
    float along = WALLED > 0. ? dot(vPoint.xy, vec2(-sin(a), cos(a))) : vPoint.x + vPoint.y;
    face = bricks(vec2(along, vPoint.z * 1.1 + 8.), vec2(58., 22.), vec3(.44, .45, .42), vec3(.60, .59, .53), h2);
  }
  if (vPoint.z < WATER + 4. && style == 0) face *= vec3(.7, .74, .66);
  k = mix(k, face, steep);
  h = mix(h, h2, steep);
  oColor = vec4(clamp(k, 0., 1.), 0.);
  oNormal = vec4(bump(vPoint, n, h) * .5 + .5, GROUND);
}
