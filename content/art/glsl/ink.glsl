// Draws dark outlines around a solid model and between its parts, and light around glowing parts. It also combines the
// samples of each pixel (see solid.glsl, which draws the model).

uniform sampler2D uColor, uInfo; uniform vec2 uCorner, uFrom; uniform int uFine; uniform float uInk, uHalo; // uInk, uHalo: width of outlines and of light, in pixels of the result
out vec4 o;

/** The light around glowing parts. */
vec4 halo(vec2 at) {
  vec3 c = vec3(0.); float a = 0., n = 0.;
  for (float k = 1.; k < 5.; k++) for (float i = 0.; i < 10.; i++) {
    float b = (i + .5 * mod(k, 2.)) * .6283185; ivec2 q = ivec2(at + uHalo * float(uFine) * k * .25 * vec2(cos(b), sin(b)));
    vec4 s = texelFetch(uInfo, q, 0); float w = s.z > .9 ? smoothstep(.3, 1., s.w) * (1.2 - k * .25) : 0.;
    c += texelFetch(uColor, q, 0).rgb * w; a += w; n += 1.2 - k * .25;
  }
  return a > 0. ? vec4(min(c / a * 1.12 + .04, 1.), floor(min(a / n * 1.7, .62) * 12. + .5) / 12.) : vec4(0.); // a few steps of opacity keep the file small
}

void main() {
  vec2 base = uFrom + floor(gl_FragCoord.xy - uCorner) * float(uFine);
  vec3 sum = vec3(0.); float cover = 0., empty = 0.;
  for (int y = 0; y < uFine; y++) for (int x = 0; x < uFine; x++) {
    ivec2 q = ivec2(base) + ivec2(x, y);
    vec4 me = texelFetch(uInfo, q, 0); vec3 c = texelFetch(uColor, q, 0).rgb;
    if (me.z > .9) {
      float ink = 0., r = uInk * float(uFine) * .75;
      for (int i = 0; i < 4; i++) {
        vec2 e = r * vec2(cos(float(i) * .785), sin(float(i) * .785)); ivec2 s = ivec2(round(e));
        vec4 a = texelFetch(uInfo, q + s, 0), b = texelFetch(uInfo, q - s, 0);
        if (a.z < .9) a = me; if (b.z < .9) b = me;
        float da = me.x - a.x, db = me.x - b.x; // above 0: the neighbour is nearer
        ink = max(ink, smoothstep(.035, .07, max(da + min(db, 0.), db + min(da, 0.))));
        if (a.y > me.y + .5 && abs(da) < .05 || b.y > me.y + .5 && abs(db) < .05) ink = max(ink, .62);
      }
      c = mix(c, c * vec3(.30, .22, .30) + vec3(.02, .0, .03), ink * (1. - me.w) * .85);
      sum += c; cover += 1.;
    } else if (me.z < .1) {
      vec3 near = vec3(0.); float n = 0., glow = 0., r = uInk * float(uFine);
      for (int i = 0; i < 16; i++) {
        vec2 e = r * (i < 8 ? 1. : .5) * vec2(cos(float(i) * .785), sin(float(i) * .785)); ivec2 s = q + ivec2(round(e));
        vec4 a = texelFetch(uInfo, s, 0);
        if (a.z > .9) { near += texelFetch(uColor, s, 0).rgb; n += 1.; glow += a.w; }
      }
      if (n > 0.) { near /= n; sum += mix(near * vec3(.24, .18, .26) + vec3(.05, .02, .06), near * .8, glow / n); cover += 1.; } else empty += 1.;
    }
  }
  float all = float(uFine * uFine); o = cover > 0. ? vec4(sum / cover, cover / all) : vec4(0.);
  if (uHalo > 0. && empty > 0.) {
    vec4 h = halo(base + float(uFine) * .5); h.a *= empty / all; float a = o.a + h.a;
    if (a > 0.) o = vec4((o.rgb * o.a + h.rgb * h.a) / a, a);
  }
}
