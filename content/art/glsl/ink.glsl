// Draws the even dark line around a solid model and between its parts, and brings it to its final size.

uniform sampler2D uColor, uInfo; uniform vec2 uCorner, uFrom; uniform int uFine; uniform float uInk; // width in final pixels
out vec4 o;

void main() {
  vec2 base = uFrom + floor(gl_FragCoord.xy - uCorner) * float(uFine);
  vec3 sum = vec3(0.); float cover = 0.;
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
      if (n > 0.) { near /= n; sum += mix(near * vec3(.24, .18, .26) + vec3(.05, .02, .06), near * .8, glow / n); cover += 1.; }
    }
  }
  o = cover > 0. ? vec4(sum / cover, cover / float(uFine * uFine)) : vec4(0.);
}
