// A war horse in armour under its rider, on the skeleton of people. The legs of the skeleton move those of the horse.

uniform vec3 uCoat, uMane, uBard, uRein; // coat, mane and tail, armour, rims of the armour

const float COAT = 120., MANES = 121., BARD = 122., REIN = 123., HOOF = 124., BEAM = 125.;
const float BACK = .33;

vec3 muzzleOf(vec3 p) { vec3 c = p - vec3(uWaist.x * .5, .72 + (uWaist.y - .46) * .6, .52 + uWaist.z); c.yz = turn(.10) * c.yz; return c; }

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 b = p - vec3(0., (uWaist.y - .46) * .7, uWaist.z * .6), c = muzzleOf(p), m = vec3(abs(c.x), c.yz), s = vec3(abs(b.x), b.yz); float beat = 2. * PI * uPhase;
  put(r, join(join(egg(b - vec3(0., BACK, .14), vec3(.180, .170, .19)), egg(b - vec3(0., BACK, -.26), vec3(.175, .170, .20)), .14), limb(b, vec3(0., .38, .22), vec3(0., .68, .42), .135, .100), .09), COAT);
  put(r, max(egg(b - vec3(0., BACK + .01, .18), vec3(.205, .195, .185)), .27 - b.y + .02 * sin(b.z * 40.)), BARD); put(r, max(egg(b - vec3(0., BACK + .01, -.30), vec3(.200, .195, .21)), .25 - b.y + .02 * sin(b.z * 40.)), BARD);
  put(r, join(egg(c, vec3(.098, .110, .120)), limb(c, vec3(0., -.02, .04), vec3(0., -.115, .245), .088, .062), .05), COAT + .01); put(r, max(join(egg(c - vec3(0., .02, 0.), vec3(.104, .112, .126)), limb(c, vec3(0., .0, .04), vec3(0., -.085, .215), .092, .060), .05), .015 - c.y - .42 * c.z), BARD + .01);
  put(r, limb(c, vec3(0., .08, .08), vec3(0., .27, .20), .030, .003), REIN); put(r, limb(m, vec3(.060, .09, -.04), vec3(.085, .21, -.05), .036, .005), COAT + .01); put(r, egg(m - vec3(.086, .015, .055), vec3(.024, .026, .030)), BEAM);
  for (float i = 0.; i < 5.; i++) { vec3 a = mix(vec3(0., .84, .40), vec3(0., .50, .16), i / 4.), f = vec3(.02 * sin(beat + i), .10 + .03 * sin(beat * 2. + i), -.15) + uSway; put(r, limb(b, a, a + f, .062, .006), MANES); }
  { vec3 a = vec3(0., .42, -.44), k = a + vec3(0., .04, -.17) + uSway * .4, z = k + vec3(.03 * sin(beat), -.24, -.12) + uSway; put(r, join(limb(b, a, k, .045, .075), limb(b, k, z, .075, .006), .04), MANES); }
  for (float i = 0.; i < 4.; i++) {
    float side = mod(i, 2.) * 2. - 1., rear = step(1.5, i); int f = (side < 0.) == (rear < .5) ? 2 : 5; vec3 t = vec3(side * .115, BACK - .05, mix(.19, -.32, rear)), h = vec3(side * .115, uLegs[f].y - .01, t.z + uLegs[f].z * .85), k = mix(t, h, .5) + vec3(0., 0., mix(.035, -.045, rear));
    put(r, join(limb(p, t, k, .078, .046), limb(p, k, h, .044, .040), .03), COAT); put(r, max(limb(p, h, h + vec3(0., -.03, .015), .044, .056), -p.y + .002 + min(h.y - .045, 0.)), HOOF);
  }
  put(r, limb(s, vec3(.17, .40, .06), vec3(.235, .22, .12), .066, .056), HOOF + .01); put(r, egg(s - vec3(.240, .165, .155), vec3(.052, .045, .085)), HOOF + .01); // the rider's legs
  put(r, limb(s, vec3(.095, .64, .68), vec3(.16, .56, .18), .009, .009), REIN);
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  if (m < COAT + .5) return Paint(uCoat * mix(.85, 1.12, noise(p.xy * 22. + p.z * 17.)), .25, 0., .2);
  if (m < MANES + .5) return Paint(mix(uMane, vec3(1., .93, .50), smoothstep(.55, .95, noise(p.yz * 16. + uPhase * 4.)) * .7), 0., .9, .6);
  if (m < BARD + .5) { float row = abs(fract((m > BARD + .005 ? p.z * 9. : p.y * 15.)) - .5); return Paint(row > .41 ? uRein : uBard * mix(.7, 1.1, smoothstep(.0, .4, row)), .85, 0., 0.); }
  if (m < REIN + .5) return Paint(uRein, 1., 0., 0.);
  if (m < HOOF + .5) return Paint(m > HOOF + .005 ? uBard * .7 : vec3(.12, .10, .13), .4, 0., 0.);
  return Paint(uMane, .5, 1., .5);
}
