// The face of all people, and the pattern along their hems.

uniform vec3 uSkin, uBrow, uIris;

float face(vec3 c) {
  float d = egg(c - vec3(0., .01, 0.), vec3(.266, .246, .256));
  d = join(d, egg(c - vec3(0., -.145, .085), vec3(.118, .115, .140)), .13);                              // cheeks and chin
  d = join(d, egg(vec3(abs(c.x), c.yz) - vec3(.272, -.035, -.02), vec3(.03, .055, .04)), .02);        // ears
  return join(d, egg(c - vec3(0., -.075, .262), vec3(.012, .014, .018)), .03);                        // nose
}

vec3 features(vec3 c) {
  vec3 k = uSkin; float s = sign(c.x);
  vec2 v = vec2(abs(c.x), c.y);
#ifndef BALD
  k = mix(k, uSkin * vec3(.88, .70, .72), .7 * smoothstep(.045, .10, c.y + .25 * c.x * c.x));           // the shadow of the fringe
#endif
  k = mix(k, vec3(1., .52, .50), (SEX == 1 ? .22 : .42) * smoothstep(.052, .0, length((v - vec2(.158, -.118)) * vec2(1., 1.5))));
  vec2 e = v - vec2(.108, -.040); float open = SEX == 1 ? .062 : .072, wide = .050;
  float lid = length(e / vec2(wide, open)) - 1.;
  vec3 ink = vec3(.13, .06, .09);
  if (uEyes > .5) {                                                                                  // squeezed in pain
    float d = abs(e.y + .012 - (.5 - abs(e.x) / wide) * (uEyes > 1.5 ? -.02 : .03)); if (abs(e.x) < wide * 1.05) k = mix(k, ink, smoothstep(.011, .006, d));
  } else {
#ifdef GAZE
    if (lid < 0.) k = mix(uIris, vec3(1.), .5 * smoothstep(.03, -.04, e.y));                           // eyes without a pupil
#else
    if (lid < 0.) {
      k = vec3(1., .985, .98) * mix(.80, 1., smoothstep(.05, .01, e.y));
      vec2 i = e - vec2(-.004, .002); float a = length(i / vec2(.038, open * .9));
      if (a < 1.) {
        k = mix(uIris * 1.45 + .12, uIris * .42, smoothstep(-.045, .03, i.y)); k = mix(k, uIris * .25, smoothstep(.78, .95, a));
        k = mix(k, vec3(.05, .03, .07), smoothstep(1.1, .85, length(i / vec2(.017, .028))));
      }
      k = mix(k, vec3(1.), smoothstep(1.1, .85, length((vec2(c.x - s * .108, e.y) - vec2(-.014, .026)) / vec2(.014, .017))));
      k = mix(k, vec3(1.), .8 * smoothstep(1.1, .8, length((vec2(c.x - s * .108, e.y) - vec2(.016, -.030)) / vec2(.008, .009))));
    }
#endif
    float lash = length((e + vec2(0., .010)) / vec2(wide + .007, open + .020)) - 1.;                     // the upper lid, thicker at its outer end
    if (lid > -.12 && lash < 0. && e.y > .012 - (SEX == 1 ? .0 : .018) * step(0., e.x)) k = ink;
    if (SEX == 0 && length((e - vec2(.056, .022 + .5 * (e.x - .056))) / vec2(.020, .008)) < 1.) k = ink;
    if (abs(lid + .02) < .09 && e.y < -.03) k = mix(k, ink, .45);
  }
  float brow = abs(e.y - (SEX == 1 ? .098 : .106) - (SEX == 1 ? .16 : -.06) * e.x + 2.2 * e.x * e.x);
  if (abs(e.x + .002) < .044) k = mix(k, uBrow, smoothstep(.012, .007, brow + .05 * max(e.x, 0.)));
  float smile = uEyes > .5 ? length(vec2(c.x, c.y + .158) / vec2(.020, .016)) - .6 : abs(c.y + .160 - 5. * c.x * c.x) / .011 - .4 + step(.030, v.x) * 9.;
  k = mix(k, vec3(.66, .22, .24), smoothstep(.55, .1, smile));
  return k;
}

/** The meander pattern along hems: 1 on its line. */
float fret(float along, float up) {
  vec2 f = vec2(fract(along), up); float a = 0.;
  a = max(a, step(f.y, .16)); a = max(a, step(.84, f.y)); a = max(a, step(f.x, .14));
  a = max(a, step(abs(f.y - .5), .09) * step(.3, f.x) * step(f.x, .8)); a = max(a, step(abs(f.x - .72), .07) * step(.45, f.y) * step(f.y, .9));
  return a;
}
