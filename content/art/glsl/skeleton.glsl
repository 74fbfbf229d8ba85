// The skeleton that all people share. Its inputs come from `bones()` in skeleton.ts.

uniform vec3 uWaist, uHeadAt, uArms[6], uLegs[6]; // uArms: shoulder, elbow, hand; uLegs: hip, knee, ankle; first the right ones, then the left ones
uniform mat3 uSpine, uHead, uGrip;                // the axes of uGrip: across the blade, along it, out of its flat side
uniform vec3 uSway;                               // the direction in which loose cloth and hair drift
uniform float uStride, uToes[2], uFlap, uPhase, uEyes;

vec3 chestOf(vec3 p) { return (p - uWaist) * uSpine + vec3(0., .46, 0.); }
vec3 headOf(vec3 p) { return (p - uHeadAt) * uHead; }
vec3 gripOf(vec3 p) { return (p - uArms[2]) * uGrip; }

/** A skirt from the waist to `hem`, widening from r0 to r1, with n folds. */
float skirt(vec3 p, float hem, float r0, float r1, float folds, float n) {
  float h = clamp((uWaist.y - p.y) / (uWaist.y - hem), 0., 1.2);
  vec2 s = p.xz - uWaist.xz - uSway.xz * h * h;
  s.y = s.y / (.88 + uStride * h * .55);
  float a = atan(s.x, s.y), r = mix(r0, r1, pow(h, .85)) + folds * h * h * sin(a * n + uPhase * 2. * PI);
  float d = (length(s) - r) * .78;
  d = max(d, p.y - uWaist.y - .03);
  return carve(d, p.y - hem - .012 * sin(a * 5. + uPhase * 2. * PI), .02);
}

#ifdef COVER
/** A slim body that fits into every dress. It hides the parts of other layers, such as wings, that are behind the player. */
float cover(vec3 p) {
  vec3 q = chestOf(p), c = headOf(p);
  float face = join(egg(c, vec3(.262, .245, .25)), egg(c - vec3(0., -.145, .085), vec3(.116, .113, .138)), .13);
  float nape = egg(c - vec3(0., -.23, .02), vec3(.22, .095, .10)); // so that no hair shows between chin and shoulders
  float d = min(egg(q - vec3(0., .62, 0.), vec3(.13, .15, .09)), min(face, nape));
  d = min(d, skirt(p, COVER, .10, COVER < .2 ? .22 : .19, 0., 1.));
  for (int i = 0; i < 6; i += 3) {
    d = min(d, min(limb(p, uArms[i], uArms[i + 1], .05, .05), limb(p, uArms[i + 1], uArms[i + 2], .05, .052)));
    d = min(d, min(limb(p, uLegs[i], uLegs[i + 1], .05, .045), limb(p, uLegs[i + 1], uLegs[i + 2], .045, .05)));
  }
  d = min(d, limb(p, uHeadAt - uHead[1] * .2, uWaist + uSpine[1] * .26, .06, .09));
#ifdef COVER_HAIR
  d = min(d, min(egg(c - vec3(0., .03, -.02), vec3(.29, .275, .285)), limb(c, vec3(0., -.1, -.12), vec3(0., -.32, -.17), .2, .12)));
#endif
  return d;
}
#endif
