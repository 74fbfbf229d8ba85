// Large ornaments that make each boss different, on the skeleton of people. Each define adds one.
// Behind the back: PENNANTS of a general, FIRE a burning wheel, BLADES a wheel of swords, STARS of the Big Dipper, RIBS
// of a dragon, STOLE an immortal's scarf, DRUMS of thunder, HELM the wheel of a ship, MOON a moon (1) or yin and yang
// (2), RICHES a tree of coins, TAILS of a fox, STING and claws of a scorpion, CAPE with a high collar.
// Instead of legs: COILS of a snake, CRAWLS a scorpion. On the shoulders: SHARDS of crystal, TUSKS.
// On the head: BOARD of an emperor with its strings of pearls, FORTUNE the cap of the god of wealth, EARS of a fox,
// SPIKES of a crown, whose size is CROWNED.

uniform vec3 uSilk, uGilt, uAura, uShade; // cloth or fur, metal, shining parts, dark parts

const float SILK = 100., GILT = 101., AURA = 102., SHADE = 103., STONE = 104., PELT = 105., BLAZE = 106.;
const vec3 HUB = vec3(0., .86, -.27);
const vec2 DIPPER[7] = vec2[](vec2(-.78, .26), vec2(-.52, .50), vec2(-.20, .60), vec2(.12, .56), vec2(.18, .82), vec2(.62, .76), vec2(.62, .44));

/** Repeats a spoke n times around the middle: returns p in the coordinates of the nearest one, which points up. */
vec3 spoke(vec3 p, float n) { float each = 2. * PI / n, a = atan(p.x, p.y), b = a - each * round(a / each), l = length(p.xy); return vec3(l * sin(b), l * cos(b), p.z); }
/** A pointed crystal with four sides. */
float prism(vec3 p, vec3 a, vec3 b, float r) {
  vec3 pa = p - a, ba = b - a; float L = length(ba), h = dot(pa, ba) / L; vec3 d = pa - ba / L * h, s = normalize(cross(ba, vec3(0., .2, 1.))); float w = r * min(1., (L - h) / (L * .45));
  return max((abs(dot(d, s)) + length(d - s * dot(d, s))) * .75 - w * .75, -h) * .8;
}

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 q = chestOf(p), c = headOf(p), m = vec3(abs(c.x), c.yz), w = uSway * uHead, s = vec3(abs(q.x), q.yz), o = q - HUB; float beat = 2. * PI * uPhase;
  float far = length(q - vec3(0., .84, -.10)) - 1.02; if (far > .15) return vec2(far, SILK);
#ifdef PENNANTS
  for (float i = 0.; i < 2.; i++) {
    vec3 a = vec3(.045, .62, -.15), b = vec3(.27 + .27 * i, 1.52 - .26 * i, -.30), d = normalize(b - a); float L = length(b - a); put(r, limb(s, a, b + d * .05, .014, .010), GILT); put(r, limb(s, b + d * .04, b + d * .12, .028, .003), GILT);
    vec3 f = s - a, n = normalize(vec3(d.y, -d.x, 0.)); float u = dot(f, d) / L, v = dot(f, n); f.z -= d.z * u * L + .022 * sin(v * 22. - beat + i * 2.) * min(v * 8., 1.);
    put(r, max(max(max(.46 - u, u - .98) * L, max(-v, v - .34 * (u - .40) / .58)), abs(f.z) - .010) * .7, SILK + .01 * i);
  }
#endif
#ifdef FIRE
  put(r, length(vec2(length(o.xy) - .46, o.z)) - .030, GILT); vec3 f = spoke(o, 12.); f.x += .05 * sin(f.y * 18. - beat) * smoothstep(.46, .75, f.y); put(r, limb(f, vec3(0., .47, 0.), vec3(.035, .72, -.02), .068, .004) * .8, BLAZE);
#endif
#ifdef BLADES
  { vec3 f = spoke(o, 8.); float wide = .050 * clamp((.86 - f.y) / .16, 0., 1.) + .002; put(r, max(max(abs(f.x) - wide, max(.40 - f.y, f.y - .86)), abs(f.z) - .016 * (1.05 - abs(f.x) / .05)) * .7, STONE); put(r, box(f - vec3(0., .385, 0.), vec3(.080, .020, .028), .012), GILT); put(r, limb(f, vec3(0., .26, 0.), vec3(0., .37, 0.), .018, .018), SHADE); }
  put(r, length(vec2(length(o.xy) - .235, o.z)) - .014, AURA);
#endif
#ifdef STARS
  { vec2 last = DIPPER[0]; for (int i = 0; i < 7; i++) { vec3 a = vec3(last, 0.), b = vec3(DIPPER[i], 0.), g = abs(o - b); if (i > 0) put(r, limb(o, a, b, .013, .013), GILT); put(r, min((g.x * 1.5 + g.y * .8 + g.z * 1.5 - .088) * .55, (g.x * .8 + g.y * 1.5 + g.z * 1.5 - .088) * .55), AURA); last = DIPPER[i]; } }
#endif
#ifdef RIBS
  for (float i = 0.; i < 4.; i++) put(r, tail(s, vec3(.03, .48 + .10 * i, -.17), vec3(.60 - .02 * i, .40 + .27 * i, -.48), vec3(.56 - .07 * i, .84 + .22 * i, -.02), .050, .006), SHADE);
  { float i; vec3 k = q - vec3(0., .46, -.20); i = clamp(round(k.y / .11), 0., 5.); k.y -= i * .11; put(r, egg(k, vec3(.070, .050, .060)), SHADE); put(r, limb(k, vec3(0.), vec3(0., .03, -.13), .034, .006), SHADE); }
#endif
#ifdef STOLE
  { vec3 k = q - vec3(0., .82, -.18); float l = length(k.xy), a = atan(k.x, k.y), w = .035 * sin(a * 3. - beat); put(r, max(max(abs(l - .63 - .03 * cos(a * 4. + beat)) - .013, abs(k.z - w) - .052), abs(a) - 2.05) * .7, SILK);
    vec3 e = vec3(.56, .53, -.18), z = vec3(.66, .24, -.16) + uSway * .6; put(r, tail(s, e, vec3(.47, .36, -.10), z, .038, .046), SILK); put(r, tail(s, z, vec3(.82, .14, -.20) + uSway * .8, vec3(.74, -.04, -.26) + uSway * 1.2, .046, .008), SILK + .01); }
#endif
#ifdef DRUMS
  put(r, length(vec2(length(o.xy) - .50, o.z)) - .020, GILT); { vec3 f = spoke(o, 8.) - vec3(0., .50, .01); put(r, disc(f.xzy, .125, .050) - .012, SILK); put(r, disc(f.xzy, .108, .068), PELT); put(r, length(vec2(length(f.xy) - .128, abs(f.z) - .030)) - .016, GILT); }
#endif
#ifdef HELM
  put(r, length(vec2(length(o.xy) - .45, o.z) * vec2(1., .8)) - .040, SHADE); { vec3 f = spoke(o, 8.); put(r, limb(f, vec3(0., .10, 0.), vec3(0., .56, 0.), .022, .022), SHADE); put(r, limb(f, vec3(0., .58, 0.), vec3(0., .70, 0.), .034, .022), SHADE + .01); put(r, length(f - vec3(0., .45, .035)) - .028, GILT); }
#endif
#ifdef MOON
  put(r, max(length(o.xy) - .54, abs(o.z + .06) - .012) * .9, AURA);
#endif
#ifdef RICHES
  put(r, tail(q, vec3(0., .45, -.20), vec3(-.04, .95, -.34), vec3(0., 1.50, -.30), .052, .026), SHADE);
  for (float i = 0.; i < 3.; i++) {
    vec3 a = vec3(0., .86 + .21 * i, -.31), b = vec3(.56 - .14 * i, 1.02 + .24 * i, -.26); put(r, tail(s, a, vec3(b.x * .5, a.y + .02, -.30), b, .028, .012), SHADE);
    for (float j = 0.; j < 2.; j++) { vec3 k = s - mix(a, b, 1. - .48 * j) - vec3(0., -.085 + .03 * j, .03); put(r, max(disc(k.xzy, .088, .016) - .006, .020 - max(abs(k.x), abs(k.y))), GILT); }
  }
  { vec3 k = q - vec3(0., 1.58, -.28); put(r, max(disc(k.xzy, .125, .018) - .006, .030 - max(abs(k.x), abs(k.y))), GILT); }
#endif
#ifdef TAILS
  for (float i = 0.; i < float(TAILS); i++) {
    float a = (i - float(TAILS - 1) * .5) * min(.50, 3.1 / float(TAILS)) + .05 * sin(beat + i); vec3 t = vec3(0., .42, -.14), d = vec3(sin(a), cos(a), -.25 - .05 * mod(i, 2.)), z = t + d * vec3(.74, .72, .7) + uSway * .5, e = z + vec3(d.x * .24, .12 + .20 * d.y, .07) + uSway * .4;
    put(r, join(tail(q, t, t + vec3(d.x * .34, d.y * .28 - .04, d.z * .9 - .06), z, .045, .105), limb(q, z, e, .105, .006), .06), PELT);
  }
#endif
#ifdef STING
  vec3 last = vec3(0., .44, -.12);
  for (float i = 1.; i < 8.; i++) { float t = i / 7.; vec3 next = vec3(.03 * sin(beat + i), .42 + 1.16 * sin(t * 1.9), -.12 - .56 * sin(t * 2.75) + .06 * t) + uSway * t * .6; put(r, limb(q, last, next, .100 - .006 * i, .074 - .004 * i), SILK + mod(i, 2.) * .01); last = next; }
  put(r, egg(q - last - vec3(0., .0, .06), vec3(.092, .092, .115)), AURA); put(r, tail(q, last + vec3(0., .04, .12), last + vec3(0., .05, .29), last + vec3(0., -.16, .33), .046, .003), SHADE);
  put(r, tail(s, vec3(.10, .58, -.10), vec3(.46, .50, -.12), vec3(.50, .76, .06), .052, .058), SHADE); { vec3 k = s - vec3(.52, .86, .10); put(r, egg(k, vec3(.100, .130, .075)), SILK); put(r, tail(k, vec3(.045, .07, 0.), vec3(.14, .20, .02), vec3(.02, .34, .05), .050, .004), AURA); put(r, tail(k, vec3(-.05, .07, 0.), vec3(-.13, .16, .02), vec3(-.05, .28, .05), .040, .004), AURA); }
#endif
#ifdef COILS
  { vec3 last = uWaist + vec3(0., -.03, 0.); float above = p.y - last.y - .14; if (above > .15) put(r, above, SILK); else
    for (float i = 1.; i < 31.; i++) {
      float t = i / 30., a = 2.2 + t * 11.5, R = .34 * smoothstep(0., .62, t) + .07 * t, thin = .128 - .115 * smoothstep(.55, 1.03, t); vec3 foot = vec3(sin(a) * R, mix(uWaist.y, .115, smoothstep(0., .58, t)) + .22 * smoothstep(.82, 1., t), cos(a) * R);
      vec3 next = foot + vec3(uWaist.x, 0., uWaist.z) * (1. - t) + uSway * .4 * smoothstep(.8, 1., t); put(r, limb(p, last, next, thin, thin), SILK + .01 * step(4., mod(i, 5.))); last = next;
    } }
#endif
#ifdef CRAWLS
  { vec3 b = p - vec3(uWaist.x, uWaist.y - .46, uWaist.z), f = vec3(abs(b.x), b.yz); float go = smoothstep(.030, .052, -uSway.z); put(r, join(egg(b - vec3(0., .31, .02), vec3(.185, .135, .21)), egg(b - vec3(0., .34, -.36), vec3(.245, .175, .30)), .09), SILK);
    for (float i = 0.; i < 4.; i++) put(r, max(ring((b - vec3(0., .34, -.14 - .14 * i)).xzy * vec3(1., 1., .72), .235 - .02 * abs(i - 1.4), .030), .30 - b.y), SILK + .01);
    for (float j = -1.; j < 2.; j += 2.) for (float i = 0.; i < 4.; i++) { float t = beat + i * 1.9 + (j > 0. ? PI : 0.), aim = mix(.62, -.95, i / 3.); vec3 d = vec3(j * cos(aim), 0., sin(aim)), a = vec3(0., .31, -.12) + d * .15, z = d * .66 + vec3(0., .03 + .10 * max(0., cos(t)) * go - uWaist.y + .46, -.12 + .08 * sin(t) * go), k = mix(a, z, .46) + vec3(0., .25, 0.); put(r, limb(b, a, k, .048, .038), SHADE); put(r, limb(b, k, z, .042, .008), GILT); }
    vec3 last = vec3(0., .40, -.58); for (float i = 1.; i < 8.; i++) { float t = i / 7.; vec3 next = vec3(.03 * sin(beat + i) * go, .40 + 1.24 * sin(t * 1.85), -.58 - .36 * sin(t * 2.7) + .40 * t * t) + uSway * t * .5; put(r, limb(b, last, next, .112 - .006 * i, .084 - .005 * i), SILK + mod(i, 2.) * .01); last = next; }
    put(r, egg(b - last - vec3(0., .01, .06), vec3(.100, .100, .125)), AURA); put(r, tail(b, last + vec3(0., .05, .13), last + vec3(0., .05, .32), last + vec3(0., -.17, .36), .050, .003), SHADE);
    put(r, tail(f, vec3(.13, .30, .14), vec3(.42, .36, .22), vec3(.36, .25, .44), .052, .056), SHADE); vec3 k = f - vec3(.35, .25, .53); put(r, egg(k, vec3(.105, .075, .135)), SILK); put(r, tail(k, vec3(.045, 0., .08), vec3(.10, 0., .24), vec3(-.02, -.01, .32), .046, .005), GILT); put(r, tail(k, vec3(-.05, 0., .08), vec3(-.11, 0., .19), vec3(-.07, -.01, .28), .040, .005), GILT); }
#endif
#ifdef CAPE
  { float h = clamp((.80 - q.y) / .70, 0., 1.2); vec2 v = q.xz - uSway.xz * h * h * 1.2; float a = atan(v.x, v.y), R = mix(.155, .40, pow(h, .8)) + .020 * h * sin(a * 9. + beat); put(r, max(max(abs(length(v) - R) - .012, v.y + .10 - .30 * abs(v.x)), max(.10 + .02 * sin(a * 9.) - p.y, q.y - .80)) * .65, SILK);
    float k = clamp((q.y - .76) / .34, 0., 1.); a = atan(q.x, -q.z); put(r, max(max(abs(length(q.xz) - .17 - .20 * k) - .014, q.z - .06), max(.74 - q.y, q.y - 1.04 - .10 * abs(sin(a * 2.5)))) * .7, SILK + .01); }
#endif
#ifdef SHARDS
  put(r, prism(s, vec3(.17, .72, -.06), vec3(.42, 1.22, -.14), .085), STONE); put(r, prism(s, vec3(.19, .70, -.02), vec3(.60, .92, -.02), .072), STONE + .01); put(r, prism(s, vec3(.08, .72, -.14), vec3(.20, 1.50, -.34), .090), STONE + .01); put(r, prism(s, vec3(.10, .62, -.14), vec3(.46, .66, -.40), .070), STONE);
#endif
#ifdef TUSKS
  for (float i = 0.; i < 2.; i++) put(r, tail(s, vec3(.16, .73, -.02 - .08 * i), vec3(.50 - .04 * i, .58 + .22 * i, .02 - .20 * i), vec3(.66 - .10 * i, .96 + .30 * i, .12 - .22 * i), .078, .006), SHADE);
#endif
#ifdef BOARD
  { vec3 b = c - vec3(0., .375, -.06); b.yz = turn(-.16) * b.yz; put(r, box(b, vec3(.190, .024, .265), .008), SHADE); put(r, box(b, vec3(.202, .012, .277), .004), GILT); put(r, max(egg(c - vec3(0., .12, -.02), vec3(.292, .235, .292)), .125 - c.y), SHADE + .01); put(r, ring(c - vec3(0., .130, -.02), .286, .022), GILT); put(r, limb(c, vec3(-.33, .20, -.04), vec3(.33, .20, -.04), .014, .014), GILT);
    float x = clamp(round(b.x / .080), -2., 2.) * .080; vec3 f = vec3(b.x - x, b.y, abs(b.z) - .262); f.y += .105; float y = clamp(round(f.y / .050), -1., 1.) * .050; put(r, length(f - vec3(0., y, 0.)) - .024, AURA); }
#endif
#ifdef FORTUNE
  #ifdef HEAD
  c -= vec3(0., .075, -.06); c.yz = turn(-.16) * c.yz; m = vec3(abs(c.x), c.yz);
  #endif
  put(r, max(egg(c - vec3(0., .09, -.02), vec3(.305, .235, .305)), .105 - c.y), SILK); put(r, box(c - vec3(0., .335, -.09), vec3(.170, .090, .120), .06), SILK); put(r, ring(c - vec3(0., .115, -.02), .300, .024), GILT);
  { vec3 k = m - vec3(.42, .22, -.13); put(r, limb(m, vec3(.22, .22, -.13), vec3(.34, .22, -.13), .016, .016), GILT); float l = length(k.xy * vec2(.62, 1.)); put(r, length(vec2(l - .066, k.z)) - .018, GILT); put(r, max(l - .064, abs(k.z) - .010), SILK); }
  { vec3 k = c - vec3(0., .225, .285); k.y -= 2.4 * k.x * k.x; put(r, egg(k, vec3(.120, .036, .050)), GILT); put(r, egg(k - vec3(0., .030, 0.), vec3(.052, .045, .045)), GILT); }
#endif
#ifdef EARS
  { vec3 e = m - vec3(.165, .235, -.03); e.xy = turn(-.34) * e.xy; float d = max(limb(e, vec3(0.), vec3(0., .27, -.02), .098, .006), max(-.03 - e.y, abs(e.z) - .042)); put(r, carve(d, limb(e, vec3(0., .02, .055), vec3(0., .18, .035), .056, .010), .01), PELT); put(r, limb(e, vec3(0., .02, .012), vec3(0., .17, 0.), .045, .006), AURA + .01); }
#endif
#ifdef SPIKES
  #ifdef CROWNED
  c = (c - vec3(0., -.10, .05)) / CROWNED; r.x /= CROWNED;
  #endif
  { vec3 k = c - vec3(0., .165, -.02); float a = atan(k.x, k.z), each = 2. * PI / 9.; a -= each * round(a / each); vec3 f = vec3(length(k.xz) * sin(a), k.y, length(k.xz) * cos(a)); put(r, ring(k, .272, .030), GILT); put(r, prism(f, vec3(0., .0, .272), vec3(0., .30, .330), .046), STONE); }
  #ifdef CROWNED
  r.x *= CROWNED;
  #endif
#endif
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 q = chestOf(p), c = headOf(p), o = q - HUB; vec2 s = vec2(abs(q.x), q.y);
  if (m < SILK + .5) {
    vec3 k = uSilk * (m > SILK + .005 ? .82 : 1.);
#ifdef CAPE
    float hem = p.y - .10; if (m < SILK + .005 && hem < .09) k = hem > .065 || hem < .018 ? uGilt : mix(uSilk, uGilt, step(.5, fract(atan(q.x, q.z) * 5.)) * .6); if (q.z > -.30 && n.z > .2 && q.y < .8) k *= .62;
#endif
#if defined(STING) || defined(COILS) || defined(CRAWLS)
    return Paint(k, .75, 0., .1);
#endif
    return Paint(k, .08, 0., .15);
  }
  if (m < GILT + .5) return Paint(uGilt, 1., .06, 0.);
  if (m < AURA + .5) {
#if defined(MOON) && MOON == 2
    if (m < AURA + .005 && length(o.xy) > .20 && abs(o.z + .06) < .03) { vec2 v = o.xy / .50; float l = length(v); bool dark = v.x > 0.; if (length(v - vec2(0., .5)) < .5) dark = true; if (length(v + vec2(0., .5)) < .5) dark = false; if (length(abs(v) - vec2(0., .5)) < .15) dark = v.y < 0.; return Paint(l > 1. ? uGilt : dark ? uShade : uAura, 0., .5, 1.); }
#elif defined(MOON)
    if (m < AURA + .005 && length(o.xy) > .20 && abs(o.z + .06) < .03) { float l = length(o.xy), mare = smoothstep(.50, .66, clouds(o.xy * 5. + 3.)); return Paint(mix(mix(uAura, uSilk, mare * .45), vec3(1.), smoothstep(.46, .52, l) * .6), 0., .85, 1.); }
#endif
    return Paint(m > AURA + .005 ? uAura * .9 : uAura, .8, .35, .3);
  }
  if (m < SHADE + .5) return Paint(uShade * (m > SHADE + .005 ? 1.3 : 1.) * mix(.82, 1.08, noise(q.xy * 22.)), .25, 0., .1);
  if (m < STONE + .5) { vec3 k = mix(uAura, vec3(1.), .55 * smoothstep(-.1, .9, n.y + .6 * n.x)); if (m > STONE + .005) k = mix(k, uShade, .22); return Paint(k, 1., .42, 0.); }
  if (m < PELT + .5) {
#ifdef DRUMS
    vec3 f = spoke(o, 8.) - vec3(0., .50, 0.); float l = length(f.xy); return Paint(mix(vec3(.97, .90, .74), uAura, smoothstep(.012, .006, abs(l - .062)) + smoothstep(.030, .022, l)), .1, .15, .4);
#else
    float l = length(q - vec3(0., .42, -.14)); vec3 k = mix(uSilk, uAura, smoothstep(.60, .78, l + .02 * sin(q.x * 70.))); return Paint(length(c) < .50 && c.y > .15 ? uSilk : k, 0., .08, .45);
#endif
  }
  return Paint(mix(vec3(1., .95, .62), uAura, smoothstep(.45, .66, length(o.xy))), 0., 1., 1.);
}
