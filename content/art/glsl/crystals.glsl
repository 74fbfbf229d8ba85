// Wings of ice: a fan of long crystals, with a fan of shorter ones in front of it.

float shard(vec3 f, float L, float w) {
  float x = f.x / L, wide = w * min(.40 + x * 1.2, (1. - x) * 2.4);
  return max(max(abs(f.y) * .85 + abs(f.z) * 1.3 - wide, -f.x), f.x - L) * .60;
}

vec2 wing(vec3 q) {
  vec2 r = vec2(9., 8.);
  for (float i = 0.; i < 7.; i++) {
    float t = i / 6., L = mix(1.26, .54, pow(t, .8)) * (mod(i, 2.) < .5 ? 1. : .84); vec3 f = q - vec3(.04, .04, -.03 + .008 * i); f.xy = turn(mix(1.26, -1.05, t)) * f.xy;
    put(r, shard(f, L, .098), 50. + mod(i, 2.) * .6);
  }
  for (float i = 0.; i < 6.; i++) {
    float t = i / 5., L = mix(.74, .36, t); vec3 f = q - vec3(.03, .03, .035 + .006 * i); f.xy = turn(mix(1.05, -.90, t)) * f.xy;
    put(r, shard(f, L, .078), 52. + mod(i, 2.) * .6);
  }
  for (float i = 0.; i < 5.; i++) {                                                                   // splinters that float away from the tips
    float a = mix(.95, -.62, i / 4.), far = mix(1.12, .70, i / 4.) + .025 * sin((uPhase + i * .3) * 2. * PI); vec3 f = abs(q - vec3(cos(a), sin(a), 0.) * far);
    put(r, (f.x + f.y * .55 + f.z - .034) * .6, 54.);
  }
  return r;
}

Paint plumage(float m, vec3 q, vec3 n) {
  float l = length(q), side = smoothstep(-.25, .55, dot(n, vec3(-.25, .75, .35)));
  vec3 k = mix(mix(uNear, uMid, smoothstep(.10, .60, l)), uTip, smoothstep(.55, 1.20, l));
  if (m > 51.5) k = mix(k, uNear, .35);
  k = mix(k * .78, mix(k, vec3(1.), .42), side) + .10 * smoothstep(.80, .95, fract(l * 3.5 + q.y * 1.5));
  return Paint(m > 53.5 ? vec3(.90, .99, 1.) : k, 1., .45, 0.);
}
