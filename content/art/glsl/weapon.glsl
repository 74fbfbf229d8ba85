// The weapon in the right hand. WEAPON 1 broad sabre, 2 flaming greatsword, 3 crystal staff, 4 taoist sword, 5 spiked
// club, 6 great axe, 7 spear, 8 hammer, 9 gnarled cane, 10 trident, 11 halberd, 12 crossbow, 13 parasol, 14 an iron
// ball on a chain, 15 bow, 16 a monk's staff with its rings, 17 fishing rod with a fish, 18 pinwheel, 19 a writing
// brush as long as a spear, 20 anchor, 21 scythe, 22 lantern on a pole, 23 a mallet of gold ingots. Coordinates start
// at the grip: x across the blade, y along it, z out of its flat side.

uniform vec3 uBlade, uEdge, uMetal, uWrap, uGem, uTassel;

const float BLADE = 40., GOLD = 41., WRAP = 42., TASSEL = 43., GEM = 44., FLAME = 45., WOOD = 46.;

float slab(vec3 q, float half_, float thick, float from, float to) {
  vec3 b = abs(q - vec3(0., (from + to) * .5, 0.)) - vec3(half_, (to - from) * .5, thick * (1.05 - clamp(abs(q.x) / max(half_, .01), 0., 1.)));
  return (length(max(b, 0.)) + min(max(b.x, max(b.y, b.z)), 0.)) * .72;
}

/** The position among the four vanes of a pinwheel. The vanes turn by half a circle while uPhase goes from 0 to 1. */
float vane(vec2 v) { return (atan(v.y, v.x) / PI + uPhase) * 2. + 4.; }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 q = gripOf(p);
  float far = limb(q, vec3(0., -.35, 0.), vec3(0., 1.1, 0.), .26, WEAPON == 13 ? .52 : WEAPON == 17 || WEAPON > 19 ? .62 : .26); if (far > .12) return vec2(far, BLADE);
#if WEAPON == 1
  vec3 b = q; b.x += .10 * pow(max(b.y - .08, 0.) / .7, 2.) - .012;
  float w = mix(.050, .088, smoothstep(.1, .62, b.y)) * sqrt(clamp((.86 - b.y) / .20, 0., 1.)) + .002;
  put(r, slab(b, w, .014, .07, .86), BLADE);
  put(r, egg(q - vec3(0., .075, 0.), vec3(.088, .024, .046)), GOLD);
  put(r, limb(q, vec3(0., -.13, 0.), vec3(0., .07, 0.), .021, .021), WRAP);
  put(r, length(vec2(length(q.xy - vec2(0., -.165)) - .034, q.z)) - .012, GOLD);
#elif WEAPON == 2
  float w = mix(.082, .066, smoothstep(.1, .8, q.y)) * clamp((1.02 - q.y) / .16, 0., 1.) + .002 + .010 * sin(q.y * 34.) * smoothstep(.12, .3, q.y);
  put(r, slab(q, w, .018, .08, 1.02), BLADE);
  put(r, egg(vec3(abs(q.x), q.y, q.z) - vec3(.075, .095, 0.), vec3(.075, .030, .035)), GOLD);
  put(r, length(q - vec3(0., .10, .0)) - .042, GEM);
  put(r, limb(q, vec3(0., -.16, 0.), vec3(0., .08, 0.), .023, .023), WRAP);
  put(r, length(q - vec3(0., -.18, 0.)) - .036, GOLD);
  for (float i = 0.; i < 5.; i++) {                                                                      // flames along the back
    float t = fract(i / 5. + uPhase), y = .22 + .16 * i, s = mod(i, 2.) * 2. - 1.; vec3 a = vec3(s * .050, y, 0.), e = a + vec3(s * (.075 + .025 * sin(uPhase * 6.28 + i * 2.)), .11, .0);
    put(r, limb(q, a, e, .034, .003), FLAME);
  }
#elif WEAPON == 3
  put(r, limb(q, vec3(0., -.42, 0.), vec3(0., .56, 0.), .017, .021), WOOD);
  put(r, length(q - vec3(0., -.43, 0.)) - .027, GOLD);
  vec3 c = q - vec3(0., .74, 0.); vec3 o = abs(c); put(r, (o.x * 1.5 + o.y * .75 + o.z * 1.5 - .092) * .52, GEM);
  float moon = max(length(vec2(length(c.xy) - .135, c.z)) - .020, -(length(c.xy - vec2(0., .17)) - .10)); put(r, moon, GOLD);
  put(r, egg(q - vec3(0., .57, 0.), vec3(.042, .032, .042)), GOLD);
  vec3 e = vec3(abs(c.x), c.yz) - vec3(.175, -.055, 0.), f = abs(e); put(r, (f.x * 1.4 + f.y * .8 + f.z * 1.4 - .034) * .52, GEM);
#elif WEAPON == 5
  put(r, limb(q, vec3(0., -.10, 0.), vec3(0., .42, 0.), .022, .085), WOOD); put(r, length(q - vec3(0., -.12, 0.)) - .032, GOLD);
  for (float i = 0.; i < 6.; i++) { float a = i * 2.4, y = .20 + .042 * i; vec3 d = vec3(cos(a), .15, sin(a)); put(r, limb(q, vec3(0., y, 0.) + d * .05, vec3(0., y, 0.) + d * .125, .022, .003), GOLD); }
#elif WEAPON == 6
  put(r, limb(q, vec3(0., -.42, 0.), vec3(0., .74, 0.), .024, .026), WOOD); put(r, limb(q, vec3(0., .72, 0.), vec3(0., .92, 0.), .030, .004), GOLD);
  vec3 b = vec3(abs(q.x), q.y - .56, q.z); float edge = max(length(b.xy - vec2(.10, 0.)) - .195, -(length(vec2(b.x - .06, abs(b.y) - .20)) - .115)); put(r, max(edge, abs(b.z) - .030 * clamp((.30 - b.x) / .2, .1, 1.)) * .8, BLADE);
  put(r, disc((q - vec3(0., .56, 0.)).xzy, .055, .035) - .008, GEM); put(r, length(q - vec3(0., -.44, 0.)) - .042, GOLD);
#elif WEAPON == 7
  put(r, limb(q, vec3(0., -.42, 0.), vec3(0., .74, 0.), .015, .015), WOOD); put(r, slab(q, .042 * smoothstep(1.0, .82, q.y) + .003, .013, .75, 1.0), BLADE); put(r, egg(q - vec3(0., .74, 0.), vec3(.034, .026, .034)), GOLD); put(r, egg(q - vec3(0., .665, 0.), vec3(.052, .055, .052)), TASSEL);
#elif WEAPON == 8
  put(r, limb(q, vec3(0., -.10, 0.), vec3(0., .30, 0.), .020, .020), WOOD); put(r, box(q - vec3(0., .34, 0.), vec3(.135, .07, .07), .015), BLADE); put(r, box(q - vec3(0., .34, 0.), vec3(.030, .078, .078), .01), GOLD);
#elif WEAPON == 9
  put(r, limb(q, vec3(0., -.46, 0.), vec3(0., .34, 0.), .016, .022), WOOD); put(r, length(vec2(length(q.xy - vec2(.055, .38)) - .060, q.z)) - .024, WOOD); put(r, length(q - vec3(.055, .38, 0.)) - .028, GEM);
#elif WEAPON == 10
  vec3 b = vec3(abs(q.x), q.yz); put(r, limb(q, vec3(0., -.42, 0.), vec3(0., .64, 0.), .018, .018), WOOD);
  put(r, limb(q, vec3(0., .64, 0.), vec3(0., 1.02, 0.), .032, .004), BLADE); put(r, tail(b, vec3(0., .66, 0.), vec3(.19, .66, 0.), vec3(.135, .93, 0.), .026, .005), BLADE);
  put(r, egg(q - vec3(0., .64, 0.), vec3(.042, .036, .042)), GOLD); put(r, egg(q - vec3(0., .57, 0.), vec3(.046, .048, .046)), TASSEL);
#elif WEAPON == 11
  put(r, limb(q, vec3(0., -.42, 0.), vec3(0., .80, 0.), .017, .017), WOOD); put(r, slab(q, .040 * smoothstep(1.04, .86, q.y) + .003, .013, .78, 1.04), BLADE);
  vec3 b = q - vec3(.02, .72, 0.); b.y += .9 * b.x * b.x; put(r, box(b - vec3(.10, 0., 0.), vec3(.16, .044 * smoothstep(.30, .02, b.x) + .004, .012), .004) * .8, BLADE); put(r, box(q - vec3(.030, .62, 0.), vec3(.022, .085, .012), .004), BLADE);
  put(r, box(q - vec3(0., .70, 0.), vec3(.026, .050, .026), .01), GOLD); put(r, egg(q - vec3(0., .52, 0.), vec3(.046, .050, .046)), TASSEL);
#elif WEAPON == 12
  vec3 b = vec3(abs(q.x), q.yz); put(r, box(q - vec3(0., .12, 0.), vec3(.026, .27, .034), .012), WOOD); put(r, limb(q, vec3(0., -.13, -.01), vec3(0., -.19, -.10), .026, .022), WOOD);
  put(r, tail(b, vec3(0., .36, 0.), vec3(.18, .38, 0.), vec3(.30, .22, 0.), .030, .014), GOLD); put(r, limb(b, vec3(.30, .22, .015), vec3(0., .07, .040), .006, .006), TASSEL);
  put(r, limb(q, vec3(0., .05, .045), vec3(0., .46, .045), .011, .011), WRAP); put(r, limb(q, vec3(0., .44, .045), vec3(0., .53, .045), .028, .003), BLADE);
#elif WEAPON == 13
  put(r, limb(q, vec3(0., -.16, 0.), vec3(0., .74, 0.), .013, .013), WOOD); put(r, limb(q, vec3(0., .72, 0.), vec3(0., .80, 0.), .022, .008), GOLD);
  float l = length(q.xz), a = atan(q.x, q.z), s = q.y - .72 + .52 * l + .35 * l * l - .012 * cos(a * 12.); put(r, max((abs(s) - .009) * .72, l - .43 - .012 * cos(a * 12.)), BLADE);
  put(r, ring(q - vec3(0., .50, 0.), .030, .014), GOLD);
#elif WEAPON == 14
  for (float i = 0.; i < 6.; i++) { vec3 b = q - vec3(0., .05 + .062 * i, 0.); if (mod(i, 2.) > .5) b = b.zyx; put(r, length(vec2(length(b.xy * vec2(1.35, 1.)) - .036, b.z)) - .012, BLADE); }
  put(r, length(q - vec3(0., .52, 0.)) - .125, WOOD); vec3 b = abs(q - vec3(0., .52, 0.)); b = b.x > b.y ? b.yxz : b; b = b.z > b.y ? b.xzy : b; put(r, limb(b, vec3(0., .11, 0.), vec3(0., .185, 0.), .036, .004), BLADE);
#elif WEAPON == 15
  vec3 b = vec3(q.x, abs(q.y), q.z); put(r, tail(b, vec3(.02, 0., 0.), vec3(.15, .22, 0.), vec3(-.07, .50, 0.), .024, .012), WOOD); put(r, limb(b, vec3(-.07, .50, 0.), vec3(-.11, .55, 0.), .014, .010), GOLD);
  put(r, limb(b, vec3(-.07, .50, 0.), vec3(-.07, 0., 0.), .006, .006), TASSEL); put(r, limb(b, vec3(.02, 0., 0.), vec3(.045, .07, 0.), .031, .029), GOLD);
#elif WEAPON == 16
  put(r, limb(q, vec3(0., -.44, 0.), vec3(0., .62, 0.), .018, .018), WOOD); put(r, limb(q, vec3(0., .56, 0.), vec3(0., .66, 0.), .028, .024), GOLD);
  vec3 b = vec3(abs(q.x), q.yz); put(r, length(vec2(length((q.xy - vec2(0., .79)) * vec2(1.15, 1.)) - .125, q.z)) - .019, GOLD); put(r, limb(q, vec3(0., .90, 0.), vec3(0., 1.02, 0.), .030, .004), GOLD);
  put(r, length(vec2(length(b.xy - vec2(.115, .685)) - .042, b.z)) - .012, GEM); put(r, length(q - vec3(0., .78, 0.)) - .040, GEM);
#elif WEAPON == 17
  put(r, limb(q, vec3(0., -.24, 0.), vec3(0., 1.02, 0.), .019, .008), WOOD); put(r, limb(q, vec3(0., -.10, 0.), vec3(0., .06, 0.), .026, .024), GOLD);
  vec3 a = uArms[2] + uGrip[1] * 1.02, z = a + vec3(0., -.36, 0.) + uSway * .5, f = p - z + vec3(0., .10, 0.); put(r, limb(p, a, z, .005, .005), TASSEL);
  put(r, egg(f, vec3(.058, .105, .034)), BLADE); put(r, limb(vec3(abs(f.x), f.yz), vec3(0., -.09, 0.), vec3(.052, -.155, 0.), .014, .020), BLADE); put(r, length(vec3(abs(f.z) - .026, f.x - .012, f.y - .058)) - .013, WRAP);
#elif WEAPON == 18
  put(r, limb(q, vec3(0., -.12, 0.), vec3(0., .44, 0.), .014, .014), WOOD);
  vec3 b = q - vec3(0., .44, .045); put(r, max(length(b.xy) - .085 - .125 * fract(vane(b.xy)), abs(b.z) - .014) * .6, BLADE); put(r, length(b - vec3(0., 0., .018)) - .032, GEM);
#elif WEAPON == 19
  put(r, limb(q, vec3(0., -.40, 0.), vec3(0., .54, 0.), .024, .030), WOOD); put(r, length(q - vec3(0., -.42, 0.)) - .040, GOLD); put(r, limb(q, vec3(0., .50, 0.), vec3(0., .62, 0.), .046, .060), GOLD); put(r, length(vec2(length(q.xy - vec2(0., -.49)) - .036, q.z)) - .010, TASSEL);
  put(r, join(egg(q - vec3(0., .71, 0.), vec3(.082, .13, .082)), limb(q, vec3(0., .74, 0.), vec3(.02, 1.0, 0.), .070, .004), .05), BLADE);
#elif WEAPON == 20
  vec3 b = vec3(abs(q.x), q.yz); put(r, limb(q, vec3(0., -.30, 0.), vec3(0., .82, 0.), .030, .036), BLADE); put(r, length(vec2(length(q.xy - vec2(0., -.38)) - .072, q.z)) - .020, GOLD); put(r, limb(b, vec3(0., -.16, 0.), vec3(.16, -.16, 0.), .026, .026), WOOD);
  put(r, tail(b, vec3(0., .88, 0.), vec3(.24, .84, 0.), vec3(.30, .56, 0.), .052, .030), BLADE); put(r, max(limb(b, vec3(.31, .62, 0.), vec3(.28, .44, 0.), .085, .004), abs(q.z) - .034) * .9, BLADE);
#elif WEAPON == 21
  put(r, limb(q, vec3(0., -.44, 0.), vec3(0., .86, 0.), .018, .020), WOOD); put(r, egg(q - vec3(0., .84, 0.), vec3(.045, .055, .045)), GOLD);
  vec3 b = q - vec3(0., .86, 0.); b.y += 1.15 * b.x * b.x - .10 * b.x; float w = .085 * sqrt(clamp((.50 - b.x) / .50, 0., 1.)); put(r, max(max(abs(b.y) - w, abs(b.z) - .014), -b.x) * .6, BLADE); put(r, egg(q - vec3(0., .70, 0.), vec3(.044, .050, .044)), TASSEL);
#elif WEAPON == 22
  put(r, limb(q, vec3(0., -.42, 0.), vec3(0., .78, 0.), .017, .017), WOOD); put(r, tail(q, vec3(0., .78, 0.), vec3(.02, .92, 0.), vec3(.17, .90, 0.), .017, .012), GOLD);
  vec3 a = uArms[2] + uGrip * vec3(.17, .90, 0.), l = p - a - vec3(0., -.22, 0.) - uSway * .3; put(r, limb(p, a, a + vec3(0., -.10, 0.), .008, .008), TASSEL); put(r, egg(l, vec3(.150, .125, .150)) - .006 * abs(sin(atan(l.x, l.z) * 6.)), GEM); put(r, max(disc(vec3(l.x, abs(l.y) - .118, l.z), .070, .016) - .006, -9.), GOLD); put(r, limb(l, vec3(0., -.13, 0.), vec3(0., -.27, 0.) + uSway * .5, .018, .034), TASSEL);
#elif WEAPON == 23
  put(r, limb(q, vec3(0., -.30, 0.), vec3(0., .56, 0.), .026, .026), WOOD); vec3 b = q - vec3(0., .66, 0.); b.y -= 1.9 * b.x * b.x; put(r, egg(b, vec3(.270, .105, .150)) * .8, GOLD); put(r, egg(b - vec3(0., .09, 0.), vec3(.125, .120, .115)), GOLD); put(r, length(q - vec3(0., -.32, 0.)) - .040, GEM);
#else
  float w = .031 * smoothstep(.88, .74, q.y) + .003; put(r, slab(q, w, .012, .07, .88), BLADE);
  vec3 g = q - vec3(0., .078, 0.); g.y -= 2.5 * g.x * g.x; put(r, box(g, vec3(.082, .018, .028), .012), GOLD);
  put(r, length(q - vec3(0., .082, .026)) - .020, GEM);
  put(r, limb(q, vec3(0., -.12, 0.), vec3(0., .07, 0.), .018, .018), WRAP);
  put(r, length(q - vec3(0., -.135, 0.)) - .027, GOLD);
#endif
#if WEAPON == 1 || WEAPON == 4
  vec3 a = uArms[2] - uGrip[1] * .16, d = a + vec3(0., -.09, 0.) + uSway * .5, z = d + vec3(0., -.10, 0.) + uSway * .8;
  put(r, limb(p, a, d, .008, .008), TASSEL); put(r, limb(p, d, z, .014, .028), TASSEL);
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 q = gripOf(p);
  if (m == BLADE) {
#if WEAPON == 13
    float l = length(q.xz), a = atan(q.x, q.z); vec3 k = mix(uBlade, uEdge, max(line(l - .37, .016), line(l - .19, .010))); k *= mix(.72, 1., smoothstep(.03, .12, abs(sin(a * 6.)))); vec2 f = vec2(sin(a * 3.), l - .285); if (length(f * vec2(.06, 1.)) < .030) k = uEdge;
    return Paint(k, .1, .05, .4);
#elif WEAPON == 18
    float v = vane(q.xy - vec2(0., .44)); return Paint((mod(floor(v), 2.) < .5 ? uBlade : uEdge) * mix(.80, 1.05, fract(v)), .1, .1, .3);
#elif WEAPON == 19
    return Paint(mix(uEdge, uBlade, smoothstep(.66, .78, q.y + .02 * sin(atan(q.x, q.z) * 9.))) * mix(.8, 1.05, step(.4, fract(atan(q.x, q.z) * 3.))), .25, .1, .2);
#elif WEAPON == 2
    float heat = smoothstep(.065, .0, abs(q.x)) ; vec3 k = mix(uEdge, uBlade, heat); float rune = abs(abs(q.x) - .014 - .010 * sin(q.y * 40.)); k = mix(k, vec3(1., .9, .5), smoothstep(.009, .003, rune) * step(.16, q.y));
    return Paint(k, .5, .55, 0.);
#else
    float w = abs(q.x + (WEAPON == 1 ? .10 * pow(max(q.y - .08, 0.) / .7, 2.) - .012 : 0.)); vec3 k = mix(uBlade, uEdge, WEAPON == 1 ? smoothstep(.022, .030, (q.x + .10 * pow(max(q.y - .08, 0.) / .7, 2.) - .012)) : smoothstep(.008, .013, w));
    return Paint(k, .9, .25, 0.);
#endif
  }
  if (m == GOLD) return Paint(uMetal, 1., 0., 0.);
  if (m == WRAP) return Paint(uWrap * mix(.7, 1.1, step(.5, fract(q.y * 30.))), 0., 0., 0.);
  if (m == TASSEL) return Paint(uTassel, 0., 0., .3);
  if (m == GEM) return Paint(mix(uGem, vec3(1.), .5 * smoothstep(.2, .9, n.y) + .25 * step(0., q.x)), 1., .65, 0.);
  if (m == FLAME) return Paint(mix(vec3(1., .85, .35), vec3(1., .34, .08), smoothstep(.05, .13, abs(q.x))), 0., 1., 0.);
  return Paint(uWrap, .3, 0., 0.);
}
