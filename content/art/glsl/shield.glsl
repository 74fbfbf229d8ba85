// A round shield on the left forearm.

uniform vec3 uFace, uRim, uMetal, uGem;

vec3 shieldOf(vec3 p) {
  vec3 out_ = normalize(uSpine * vec3(.75, .05, .66)), up = normalize(uSpine[1] - out_ * dot(uSpine[1], out_)), x = cross(up, out_);
  vec3 q = p - mix(uArms[4], uArms[5], .75) - out_ * .085; return vec3(dot(q, x), dot(q, up), dot(q, out_));
}

vec2 map(vec3 p) {
  vec2 r = vec2(9., 0.); vec3 q = shieldOf(p); float l = length(q.xy);
  if (length(q) > .5) return vec2(length(q) - .35, 91.);
  put(r, max(abs(length(q + vec3(0., 0., .36)) - .40) - .014, l - .215) * .9, 91.);
  put(r, length(vec2(l - .215, q.z + .022)) - .022, 92.);
  put(r, egg(q - vec3(0., 0., .045), vec3(.062, .062, .034)), 93.);
  for (float i = 0.; i < 8.; i++) { float a = i * PI / 4.; put(r, length(q - vec3(cos(a) * .168, sin(a) * .168, .012)) - .015, 92.); }
  return r;
}

Paint paint(float m, vec3 p, vec3 n) {
  vec3 q = shieldOf(p); float l = length(q.xy), a = atan(q.y, q.x);
  if (m < 91.5) { vec3 k = uFace; if (abs(l - .128) < .010) k = uMetal; else if (l < .118) k = mix(uFace * 1.25, uMetal, step(.35, cos(a * 8.) - (l - .07) * 14.)); return Paint(q.z < -.02 && l < .19 ? uRim * .5 : k, .5, 0., 0.); }
  if (m < 92.5) return Paint(uMetal, 1., 0., 0.);
  return Paint(uGem, 1., .4, 0.);
}
