// Golems and titans on the skeleton of people. KIND 1 stone, 2 lava under a crust, 3 bronze, 4 rock that
// fell from the stars, 5 a titan with a mountain on its back. The head sits low between the shoulders.

uniform vec3 uRock, uCrust, uSeam, uEyeLight; // body, crust or ornaments, light in the cracks, eyes

const float ROCK = 60., EYE = 61., CRUST = 62., FLAME = 63., SHARD = 64., HEAD = 65.;

/** A limb with flat sides. */
float block(vec3 p, vec3 a, vec3 b, float r1, float r2) {
  vec3 pa = p - a, ba = b - a; float h = clamp(dot(pa, ba) / dot(ba, ba), 0., 1.); vec3 d = abs(pa - ba * h); d *= d;
#if KIND == 3
  return length(pa - ba * h) - mix(r1, r2, h);
#else
  return (sqrt(sqrt(dot(d, d))) - mix(r1, r2, h)) * .85;
#endif
}
float shard(vec3 p, vec3 a, vec3 b, float r) { return limb(p, a, b, r, .003); }
float rough(vec3 q) { return KIND == 3 ? 0. : .030 * (noise(q.xy * 8. + q.z * 6.) - .4); }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 q = chestOf(p), c = headOf(p) - vec3(0., -.10, .05), m = vec3(abs(c.x), c.yz), w = vec3(abs(q.x), q.yz);
  float chips = rough(q);
#if KIND == 3
  float trunk = join(egg(w - vec3(.075, .66, .02), vec3(.165, .145, .155)), egg(q - vec3(0., .47, .01), vec3(.175, .15, .15)), .07);
#else
  float trunk = join(box(q - vec3(0., .68, 0.), vec3(.235, .150, .155), .06), box(q - vec3(0., .47, 0.), vec3(.150, .10, .125), .05), .05);
#endif
  put(r, (trunk - chips) * .85, ROCK);
#if KIND == 3
  put(r, join(egg(c, vec3(.185, .185, .185)), egg(c - vec3(0., -.09, .05), vec3(.125, .10, .125)), .06), HEAD);
  put(r, egg(c - vec3(0., .175, -.01), vec3(.085, .075, .085)), CRUST);
  put(r, egg(m - vec3(.195, -.035, 0.), vec3(.030, .075, .040)), HEAD);
  vec3 k = q - vec3(0., .80, 0.); put(r, ring(k, .155, .026), CRUST);
  for (float i = -2.; i < 3.; i++) put(r, length(q - vec3(i * .062, .735 - .022 * (4. - i * i) * .5, .165 - .012 * i * i)) - .030, CRUST);
  put(r, skirt(p, .20, .165, .235, .014, 7.), FLAME);
  vec3 b = q - vec3(0., .455, 0.); put(r, (length(vec2(length(b.xz) - .165, b.y * .6)) - .026) * .9, CRUST); put(r, disc((q - vec3(0., .455, .175)).xzy, .050, .014) - .008, CRUST);
#else
  put(r, (box(c, vec3(.150, .125, .140), .045) - chips * .7) * .9, HEAD);
  put(r, box(c - vec3(0., .062, .115), vec3(.145, .026, .045), .02), HEAD + .01);
  put(r, box(m - vec3(.066, .008, .135), vec3(.042, KIND == 2 ? .026 : .020, .018), .012), EYE);
#endif
  for (int i = 0; i < 6; i += 3) {
    float s = i == 0 ? -1. : 1.; vec3 a = uArms[i] + vec3(s * .095, .0, 0.), e = uArms[i + 1] + vec3(s * .135, 0., 0.), h = uArms[i + 2] + vec3(s * .12, -.03, .02);
    put(r, block(p, a, e, .080, .075) - chips, ROCK); put(r, block(p, mix(e, h, .2), h, .085, .125) - chips, ROCK + .01);
    put(r, (egg(p - a - vec3(s * .02, .045, 0.), vec3(.150, .125, .145) * (KIND == 3 ? .86 : 1.)) - chips) * .85, KIND == 3 ? CRUST : ROCK + .02);
    vec3 l = uLegs[i] + vec3(s * .045, 0., 0.), f = uLegs[i + 2] + vec3(s * .055, .03, 0.);
    put(r, block(p, l, f, .095, .100) - chips, ROCK);
    put(r, max(block(p, f + vec3(0., -.02, 0.), f + vec3(0., -.03, .075), .105, .085), .004 - p.y + f.y - .085), ROCK + .01);
#if KIND == 5
    put(r, (block(p, h + vec3(0., .03, 0.), h + vec3(0., -.06, .03), .165, .175) - chips) * .9, ROCK + .02); for (float k = -1.; k < 2.; k++) put(r, block(p, h + vec3(k * .105, -.08, .13), h + vec3(k * .10, -.17, .10), .062, .056), ROCK + .01);
#elif KIND == 1
    put(r, (egg(p - a - vec3(s * .01, .115, -.01), vec3(.135, .075, .130)) - .020 * sin(p.x * 60.) * sin(p.z * 55.)) * .7, CRUST); put(r, shard(p, a + vec3(s * .05, .12, -.03), a + vec3(s * .15, .30, -.07), .070), SHARD);
#elif KIND == 2
    for (float k = 0.; k < 3.; k++) { float t = fract(uPhase + k * .37 + (s > 0. ? .2 : 0.)); vec3 o = a + vec3(s * .03 + (k - 1.) * .07, .09, -.02); put(r, limb(p, o, o + vec3(.04 * sin(t * 6.28), .12 + .09 * sin(t * 3.14), -.03) + uSway * .5, .050, .004), FLAME); }
#elif KIND == 4
    put(r, shard(p, a + vec3(0., .08, 0.), a + vec3(s * .11, .36, -.04), .075), SHARD); put(r, shard(p, a + vec3(s * .07, .06, .02), a + vec3(s * .28, .20, .02), .055), SHARD); put(r, shard(p, a + vec3(-s * .02, .07, -.08), a + vec3(s * .0, .26, -.20), .055), SHARD);
#endif
  }
#if KIND == 5
  put(r, (join(limb(q, vec3(0., .62, -.16), vec3(-.03, 1.48, -.36), .36, .05), join(limb(w, vec3(.18, .66, -.14), vec3(.40, 1.16, -.26), .25, .04), limb(q, vec3(0., .55, -.20), vec3(0., .80, -.62), .30, .10), .06), .05) - chips * 1.6) * .7, CRUST);
  for (float i = 0.; i < 4.; i++) { vec3 o = vec3(.17 + .12 * mod(i, 2.), 1.14 - .17 * i + .06 * mod(i, 2.), -.24 + .05 * i); put(r, limb(w, o, o + vec3(.02, .20, 0.), .068, .004) * .9, FLAME); }
  put(r, tail(m, vec3(.11, .09, .02), vec3(.38, .04, .10), vec3(.40, .40, .24), .078, .008), SHARD); put(r, tail(m, vec3(.075, -.11, .12), vec3(.11, -.10, .24), vec3(.125, .05, .25), .034, .005), SHARD); put(r, box(c - vec3(0., -.125, .085), vec3(.130, .050, .105), .03), HEAD + .01);
#endif
#if KIND == 4
  put(r, shard(c, vec3(0., .09, -.02), vec3(0., .30, -.06), .055), SHARD);
  for (float i = 0.; i < 6.; i++) { float a = i * 1.047 + uPhase * 1.047; vec3 g = abs(p - uWaist - vec3(cos(a) * .44, .06 + .05 * sin(a * 2.), sin(a) * .44)); put(r, (g.x * 1.4 + g.y * .8 + g.z * 1.4 - .062) * .5, SHARD); }
#elif KIND == 2
  for (float k = -1.; k < 2.; k++) { vec3 o = vec3(k * .07, .09, -.02); put(r, limb(c, o, o + vec3(k * .04, .17 - .05 * abs(k) + .03 * sin(uPhase * 6.28 + k), -.03), .055, .004), FLAME); }
#endif
  return r;
}

/** A point on the surface in two coordinates, for patterns: as seen along the axis that the normal is closest to. */
vec2 flat_(vec3 q, vec3 n) { n = abs(n); return n.y > .7 ? q.xz : n.x > n.z ? q.zy : q.xy; }

Paint paint(float m, vec3 p, vec3 n) {
  vec3 q = chestOf(p), c = headOf(p) - vec3(0., -.10, .05); vec2 v = flat_(q, n);
  if (m > EYE - .5 && m < EYE + .5) return Paint(uEyeLight, .3, 1., 1.);
#if KIND == 5
  if (m > CRUST - .5 && m < CRUST + .5) { float snow = smoothstep(1.10, 1.22, q.y + .16 * (noise(q.xy * 11.) - .5)), green = smoothstep(.25, .75, n.y + noise(v * 9.) * .6); return Paint(mix(mix(uRock * mix(.6, 1.05, noise(v * 13.)), uCrust, green * .75), vec3(.96, .98, 1.), snow), 0., 0., .1); }
  if (m > SHARD - .5 && m < SHARD + .5) return Paint(mix(vec3(.93, .86, .70), uRock * .6, smoothstep(.34, .12, length(c))), .5, 0., 0.);
  if (m > FLAME - .5 && m < FLAME + .5) return Paint(uCrust * mix(.45, .95, smoothstep(-.4, .8, n.y)), 0., 0., .2);
#endif
  if (m > SHARD - .5 && m < SHARD + .5) return Paint(mix(uSeam, vec3(1.), .7 * smoothstep(-.2, .9, n.y + n.x * .5)), 1., .55, 0.);
  if (m > FLAME - .5 && m < FLAME + .5) {
#if KIND == 3
    return Paint(uSeam * (abs(abs(p.y - .23) - .012) < .006 ? 1.6 : 1.), .1, 0., 0.);
#else
    return Paint(mix(uEyeLight, uSeam, smoothstep(-.3, .8, n.y)), 0., 1., 1.);
#endif
  }
#if KIND == 3
  vec3 k = m > CRUST - .5 && m < CRUST + .5 ? uCrust : uRock; k *= .90 + .16 * noise(v * 14.); k = mix(k, vec3(.20, .62, .50), .55 * smoothstep(.62, .78, clouds(v * 6. + 3.)) * smoothstep(.3, -.4, n.y));
  if (m > HEAD - .5 && c.z > .04) {                                                                   // a stern face, cast with the head
    vec2 e = vec2(abs(c.x), c.y) - vec2(.075, .010); e = mat2(.94, -.34, .34, .94) * e;
    if (length(e / vec2(.046, .026)) < 1.) k = uEyeLight; else if (length(e / vec2(.060, .040)) < 1.) k = uRock * .28;
    if (abs(e.y - .052) < .013 && abs(e.x) < .062) k = uRock * .25;
    if (abs(c.y + .112 - 1.6 * c.x * c.x * -1.) < .011 && abs(c.x) < .068) k = uRock * .25;
  }
  return Paint(k, 1., 0., 0.);
#else
  float grain = noise(v * 16.), crack = abs(clouds(v * (KIND == 2 ? 3.4 : 5.5) + 9.) - .48); if (m > HEAD - .5) crack = KIND == 2 ? 1. : crack;
  vec3 k = uRock * (.80 + .34 * grain) * mix(.85, 1.18, smoothstep(-.3, .9, n.y)); float glow = 0.;
  if (m > CRUST - .5 && m < CRUST + .5) return Paint(mix(uCrust * .8, mix(uCrust, vec3(1.), .35), smoothstep(-.2, .9, n.y)), .5, .10, 0.);
  #if KIND == 1
  k *= mix(.50, 1., smoothstep(.006, .026, crack)); k = mix(k, uCrust, .45 * smoothstep(.55, .85, n.y) * smoothstep(.35, .6, grain));
  vec2 g = q.xy - vec2(0., .665);                                                                       // the magic sign on its chest
  float rune = min(abs(length(g) - .078), min(abs(g.x) + step(.078, abs(g.y)), abs(abs(g.y) - .030) + step(.050, abs(g.x)))); if (q.z > .1 && n.z > .4 && m < ROCK + .005 && rune < .0115) { k = uSeam; glow = 1.; }
  #elif KIND == 2
  float heat = smoothstep(.052, .012, crack); k = mix(k, mix(uSeam, uEyeLight, smoothstep(.5, 1., heat)), heat); glow = heat;
  #elif KIND == 5
  float seam = smoothstep(.040, .010, crack); k = mix(k, uSeam, seam); glow = seam; k = mix(k, uCrust, .6 * smoothstep(.55, .85, n.y) * smoothstep(.35, .6, grain));
  #else
  vec2 s = fract(v * 9.) - .5; float star = smoothstep(.16, .05, abs(s.x) * abs(s.y) * 40. + length(s)) * step(.62, hash(floor(v * 9.))); float vein = smoothstep(.030, .010, crack);
  k = mix(k, uCrust, vein); k = mix(k, vec3(1., .97, .85), star); glow = max(vein * .7, star);
  #endif
  return Paint(k, .12, glow, 0.);
#endif
}
