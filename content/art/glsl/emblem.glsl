// The icon of a flat sign, in relief on a plate and lit like solid things. FIELD 1 round, 2 eight-sided, 3 a tablet,
// 4 a glow without a rim, 5 for skills: a bright sign among swirling clouds, 6 for buttons: a sign on glaze that
// fills the picture.

uniform vec2 uCorner, uFeet; uniform float uPixel;
uniform vec3 uBody, uTrim, uLight, uDark; // plate, rim, sign, shadow of the sign
uniform sampler2D uText;                  // the sign: sharp in red, blurred in green, more blurred in blue
out vec4 o;

const vec3 L = vec3(-.50, .66, .56);

float field(vec2 p) {
#if FIELD == 1
  return length(p) - .47;
#elif FIELD == 2
  vec2 q = abs(p); return max(max(q.x, q.y), (q.x + q.y) * .7071) - .455;
#elif FIELD == 3
  vec2 q = abs(p) - vec2(.37, .47) + .09; return length(max(q, 0.)) + min(max(q.x, q.y), 0.) - .09;
#else
  return length(p) - .36;
#endif
}
vec3 sign_(vec2 p) { vec2 v = p / (FIELD == 3 ? .64 : FIELD == 4 ? .98 : .66); return textureLod(uText, vec2(v.x, -v.y) + .5, 0.).rgb * step(max(abs(v.x), abs(v.y)), .5); }
vec3 lit(vec3 k, vec3 n) { float t = dot(n, L); return mix(k * mix(vec3(.34, .30, .42), k, .35), k, smoothstep(-.25, .62, t)) + .75 * smoothstep(.88, .99, t) * mix(k, vec3(1.), .6); }

#if FIELD == 5
vec4 draw(vec2 p) {
  float l = length(p), a = atan(p.y, p.x); vec2 q = p * 3.4; float c = cos(2.6 - l * 5.), t = sin(2.6 - l * 5.); q = mat2(c, t, -t, c) * q;
  float storm = noise(q * vec2(1.2, 2.6) + 3.) * .6 + noise(q * vec2(3., 6.) + 9.) * .4, heart = smoothstep(.52, .0, l);
  vec3 s = sign_(p * .92 / 1.06), k = mix(uDark, uBody, smoothstep(.28, .78, storm) * (.35 + .65 * heart) + .35 * heart * heart);
  k += uTrim * .62 * smoothstep(.52, .80, storm) * smoothstep(.10, .34, l) + uTrim * 1.1 * s.b * s.b;                    // the swirling clouds, and the glow of the sign
  k *= mix(.5, 1., smoothstep(.52, .34, l)); k = mix(k, uDark * .3, .9 * smoothstep(.12, .5, sign_((p + vec2(-.016, .022)) * .92 / 1.06).g) * (1. - s.r));
  if (s.r > .5) {
    float w = .012; vec2 v = vec2(sign_(p + vec2(w, 0.)).g - sign_(p - vec2(w, 0.)).g, sign_(p + vec2(0., w)).g - sign_(p - vec2(0., w)).g) * 1.3 + vec2(sign_(p + vec2(w, 0.)).b - sign_(p - vec2(w, 0.)).b, sign_(p + vec2(0., w)).b - sign_(p - vec2(0., w)).b) * 2.4;
    k = lit(mix(mix(uTrim, uLight, .35), uLight, smoothstep(-.28, .26, p.y - p.x * .5)), normalize(vec3(-v, .60)));
  }
  k = mix(vec3(dot(k, vec3(.30, .59, .11))), k, 1.55) * 1.18; return vec4(clamp(k, 0., 1.), smoothstep(.502, .494, l));
}
#elif FIELD == 6
vec4 draw(vec2 p) {
  float w = .011; vec3 s = sign_(p * .84), k = mix(uDark, uBody, smoothstep(.62, .06, length(p - vec2(-.05, .13))));
  k += uTrim * .20 * smoothstep(.40, .0, length((p - vec2(-.02, .36)) * vec2(.8, 1.9)));                                   // the sky, reflected by the glaze
  k = mix(k, uDark * .28, .88 * smoothstep(.10, .55, max(s.g, sign_((p + vec2(-.016, .030)) * .84).g)));
  if (s.r > .5) {
    vec2 v = vec2(sign_((p + vec2(w, 0.)) * .84).g - sign_((p - vec2(w, 0.)) * .84).g, sign_((p + vec2(0., w)) * .84).g - sign_((p - vec2(0., w)) * .84).g) * 1.5 + vec2(sign_((p + vec2(w, 0.)) * .84).b - sign_((p - vec2(w, 0.)) * .84).b, sign_((p + vec2(0., w)) * .84).b - sign_((p - vec2(0., w)) * .84).b) * 2.6;
    k = lit(mix(uTrim, uLight, smoothstep(-.30, .26, p.y - p.x * .4)), normalize(vec3(-v, .58)));
  }
  return vec4(clamp(k, 0., 1.), 1.);
}
#else
vec4 draw(vec2 p) {
  float d = field(p), e = .004; vec2 g = normalize(vec2(field(p + vec2(e, 0.)) - d, field(p + vec2(0., e)) - d) + 1e-6); vec3 s = sign_(p), k; float a = step(d, .0);
#if FIELD == 4
  k = mix(uDark, uBody, .5); a = .75 * smoothstep(.02, -.30, d);
#else
  float rim = -d / .085; // 0 outside, 1 inside
  if (rim < .16) k = uDark * .25;
  else if (rim < 1.) { float b = (rim - .58) / .42; k = lit(uTrim, normalize(vec3(g * -b * 1.25 * -1., 1. - .55 * abs(b)))); }
  else if (rim < 1.22) k = uDark * .35;
  else { k = mix(uDark, uBody, smoothstep(.42, -.30, length(p - vec2(-.10, .16)) - .12)); k *= .92 + .12 * noise(p * 30.); k += .10 * smoothstep(.02, .0, abs(length(p) - .33)); }
#endif
  float dark = smoothstep(.10, .45, max(s.g, sign_(p + vec2(-.012, .018)).g)); k = mix(k, uDark * .30, dark * .92); a = max(a, dark);
  if (s.r > .5) {
    float w = .010; vec2 v = vec2(sign_(p + vec2(w, 0.)).g - sign_(p - vec2(w, 0.)).g, sign_(p + vec2(0., w)).g - sign_(p - vec2(0., w)).g) * 1.2 + vec2(sign_(p + vec2(w, 0.)).b - sign_(p - vec2(w, 0.)).b, sign_(p + vec2(0., w)).b - sign_(p - vec2(0., w)).b) * 2.2;
    k = lit(mix(uLight, mix(uLight, vec3(1.), .5), smoothstep(-.3, .4, p.y - p.x * .4)), normalize(vec3(-v, .62))); a = 1.;
  }
  return vec4(k, a);
}
#endif

void main() {
  vec4 sum = vec4(0.);
  for (int i = 0; i < 9; i++) { vec2 at = gl_FragCoord.xy + vec2(i % 3, i / 3) / 3. - .333 - uCorner - uFeet; vec4 c = draw(at * uPixel); sum += vec4(c.rgb * c.a, c.a); }
  o = sum.a > 0. ? vec4(min(sum.rgb / sum.a, 1.), sum.a / 9.) : vec4(0.);
}
