// Draws a solid model by following rays to its surface. ink.glsl then adds the outlines. The model's own file defines
//   vec2 map(vec3 p)                        distance to the model, and material of the nearest part
//   Paint paint(float m, vec3 p, vec3 n)    the look of the material `m` at the point p with the normal n
//   float cover(vec3 p)                     if COVER is defined: distance to a body that hides this layer
// Figures look along +z and stand at the origin; x is their left.

uniform vec2 uCorner, uFeet;        // corner of this picture in the target, and place of the feet in the picture
uniform float uPixel, uTilt, uDir;  // units per pixel, angle of the camera from above, direction of the figure in eighths of a circle
uniform mat3 uRoot; uniform vec3 uRootAt;
uniform bool uCoarse; uniform sampler2D uStart;
layout(location = 0) out vec4 oColor;
layout(location = 1) out vec4 oInfo; // depth; material; 1 drawn, .5 hidden or 0 empty; glow

const float BLOCK = 8., FAR = 6.;

/** The first pass, for whole blocks of pixels: the distance at which their rays can start, or -1 if they hit nothing. */
float coarse(vec3 ro, vec3 rd) {
  float r = uPixel * BLOCK * .75 + uPixel * 4., t = 0.;
  for (int i = 0; i < 70; i++) { float d = map(ro + rd * t).x - r; if (d < .004) return t; t += d * .9; if (t > FAR) return -1.; }
  return t;
}

float shadow(vec3 p, vec3 l) {
  float s = 1., t = .05;
  for (int i = 0; i < 9; i++) { float h = map(p + l * t).x; s = min(s, 9. * h / t); t += clamp(h, .03, .12); if (s < .01) break; }
  return smoothstep(0., 1., s);
}

void main() {
  float size = uCoarse ? BLOCK : 1.;
  vec2 at = (gl_FragCoord.xy - uCorner) * size - uFeet;
  vec3 fw = vec3(0., -sin(uTilt), -cos(uTilt)), up = vec3(0., cos(uTilt), -sin(uTilt));
  vec3 ro = vec3(at.x * uPixel, 0., 0.) + up * at.y * uPixel - fw * 3., rd = fw, L = normalize(vec3(-.45, .9, .6)), rim = normalize(vec3(.6, .5, -.75));
  float a = uDir * PI / 4.;
  mat3 face = mat3(vec3(-cos(a), 0., -sin(a)), vec3(0., 1., 0.), vec3(sin(a), 0., -cos(a))); // left, up, ahead
  mat3 back = transpose(face * uRoot);
  ro = back * (ro - face * uRootAt); rd = back * rd; L = back * L; rim = back * rim; vec3 sky = back * vec3(0., 1., 0.);
  oColor = vec4(0.); oInfo = vec4(0.);
  if (uCoarse) { oColor = vec4(coarse(ro, rd)); return; }

  float t = texelFetch(uStart, ivec2(gl_FragCoord.xy / BLOCK), 0).x;
  if (t < 0.) return;
  float near = 9., nearT = t, m = -1.;
  for (int i = 0; i < 80; i++) {
    vec2 h = map(ro + rd * t);
    if (h.x < near) { near = h.x; nearT = t; }
    if (h.x < .0012) { m = h.y; break; }
    t += h.x * .85; if (t > FAR) break;
  }
#ifdef COVER
  if (m >= 0. || near < uPixel * 4.) {
    float end = m >= 0. ? t : nearT, c = max(end - 1.6, 0.);
    for (int i = 0; i < 60; i++) { float d = cover(ro + rd * c); if (d < .002) { oInfo.z = .5; return; } c += d * .9; if (c > end) break; }
  }
#endif
  if (m < 0.) return;
  vec3 p = ro + rd * t, n = vec3(0.);
  for (int i = 0; i < 4; i++) { vec3 e = .5773 * (2. * vec3(((i + 3) >> 1) & 1, (i >> 1) & 1, i & 1) - 1.); n += e * map(p + e * .003).x; }
  n = normalize(n);
  Paint k = paint(m, p, n);
  float d = dot(n, L), ao = clamp(map(p + n * .08).x / .08, 0., 1.);
  float lit = smoothstep(-.12, .22, d) * mix(shadow(p + n * .01, L), 1., k.soft);
  lit = mix(lit, max(lit, .8), k.soft); ao = mix(ao, 1., k.soft);
  vec3 shade = k.color * mix(vec3(.50, .47, .74), vec3(.66, .60, .74), k.soft), c = mix(shade, k.color * vec3(1.03, 1.01, .97), lit);
  c *= mix(.74, 1., ao) * (1. + .10 * smoothstep(.6, .9, d) * lit) * (.93 + .10 * dot(n, sky));
  vec3 h = normalize(L - rd);
  c += k.gloss * lit * (.9 * smoothstep(.93, .98, dot(n, h)) + .22 * smoothstep(.72, .95, dot(n, h))) * mix(vec3(1.), k.color, .45);
  float edge = 1. + dot(n, rd);
  c += (k.color * .55 + .12) * smoothstep(.45, .8, edge) * smoothstep(.1, .6, dot(n, rim)) * (1. - k.soft * .5) * .6;
  c = mix(c, k.color, k.glow);
  oColor = vec4(clamp(c, 0., 1.), 1.);
  oInfo = vec4(t, m, 1., k.glow);
}
