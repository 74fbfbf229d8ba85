// Lights the scene: the sun and the sky with their shadow maps, and lamps. It also draws the water, and the clouds
// below islands.
uniform sampler2D uColor;
uniform sampler2D uNormal;
uniform sampler2D uDepth;
uniform sampler2D uMirrored;
uniform highp sampler2DArrayShadow uShadows;
uniform vec4 uLights[LIGHTS]; // direction (see `Light` in Painter.ts), unused, share of the light
uniform vec4 uShadowRects[LIGHTS];
uniform vec4 uLamps[LAMPS]; // position and reach
uniform vec3 uLampColors[LAMPS];
uniform int uLampCount;
uniform vec4 uRect;
uniform int uMood;
out vec4 oColor;

const vec3 EYE = vec3(0., KZ, KY);
vec3 linear(vec3 c) { return pow(c, vec3(2.2)); }

float depthAt(ivec2 i) { return (texelFetch(uDepth, clamp(i, ivec2(0), textureSize(uDepth, 0) - 1), 0).r * 2. - 1.) * -1200.; }
vec3 pointAt(vec2 i, float z) {
  vec2 s = i / vec2(textureSize(uDepth, 0));
  vec2 q = uRect.xy + vec2(s.x, 1. - s.y) * uRect.zw;
  return vec3(q + vec2(0., KZ / KY) * z, z);
}
vec3 lit(ivec2 i, out vec3 point) {
  vec4 c = texelFetch(uColor, i, 0), nn = texelFetch(uNormal, i, 0);
  vec3 k = linear(c.rgb), n = normalize(nn.xyz * 2. - 1.);
  float z = depthAt(i);
  vec3 p = pointAt(vec2(i) + .5, z);
  point = p;
  bool leafy = nn.w > .3 && nn.w < .7;
  vec3 from = p + n * (leafy ? 1. : 2.2);
  vec3 sum = vec3(0.), shine = vec3(0.);
  float open = 0.;
  for (int l = 0; l < LIGHTS; l++) {
    vec4 light = uLights[l];
    vec3 dir = normalize(vec3(light.xy, 1.));
    vec2 q = (from.xy - light.xy * from.z - uShadowRects[l].xy) / uShadowRects[l].zw;
    float seen = texture(uShadows, vec4(q.x, 1. - q.y, float(l), (-(from.z + 1.5) / 1200.) * .5 + .5));
    float facing = dot(n, dir);
    facing = leafy ? max(0., facing * .6 + .4) : max(0., facing);
    if (l < SUNS) {
      sum += SUN * light.w * seen * facing;
      if (nn.w > .9) shine += SUN * light.w * seen * pow(max(0., dot(n, normalize(dir + EYE))), 24.) * .9;
    } else { sum += SKYLIGHT * light.w * seen * (leafy ? .35 + .65 * facing : facing); open += light.w * seen; }
  }
  // light that the ground reflects, and a soft light from the camera
  sum += BOUNCE * (.5 - .5 * n.z) * (.4 + .6 * open) + FILL * max(0., dot(n, EYE)) * (.35 + .65 * open);
  for (int l = 0; l < LAMPS; l++) {
    if (l >= uLampCount) break;
    vec3 d = uLamps[l].xyz - p;
    float r = length(d) / uLamps[l].w;
    if (r < 1.) sum += uLampColors[l] * (max(0., dot(n, normalize(d))) * .8 + .2) * pow(1. - r, 2.) * (.5 + .5 * open);
  }
  return k * sum + shine * k + linear(c.rgb) * c.a * OWN;
}
vec3 graded(vec3 c) {
  c = mix(c, .42 + .58 * (1. - exp((.42 - c) / .58)), step(.42, c));
  c = pow(max(c, 0.), vec3(1. / 2.2));
  float grey = dot(c, vec3(.3, .59, .11));
  return clamp(mix(vec3(grey), c, 1.04), 0., 1.);
}
// Clouds made of round lumps, large ones with small ones on them.
float heap(vec2 p) {
  float sum = 0., size = 1., part = .56;
  for (int o = 0; o < 3; o++) {
    vec2 q = p / (vec2(330., 215.) * size) + float(o) * 17., g = floor(q), f = fract(q);
    float top = 0.;
    for (int y = -1; y < 2; y++) for (int x = -1; x < 2; x++) {
      vec2 c = vec2(x, y), r = hash2(g + c);
      float d = length(c + .2 + r * .6 - f) / (.62 + .38 * r.x);
      top = max(top, sqrt(max(0., 1. - d * d)) * (.6 + .4 * r.y));
    }
    sum += top * part;
    size *= .40; part *= .5;
  }
  return sum;
}
vec3 cloudSea(vec2 p, out float top) {
  p += (vec2(fbm(p / 120.), fbm(p / 120. + 9.)) - .5) * 70.;
  top = heap(p);
  float toSun = heap(p + vec2(-13., -9.));
  float light = clamp(.50 + (top - toSun) * 4.6, 0., 1.), deep = smoothstep(.18, .66, top);
  vec3 shade = mix(CLOUD_DEEP, CLOUD_SHADE, deep);
  return mix(shade, mix(CLOUD_EDGE, CLOUD_TOP, deep), light);
}
void main() {
  ivec2 at = ivec2(gl_FragCoord.xy) * 2;
  if (uMood == SKY) { // most pixels show only clouds
    float z = depthAt(at), top;
    if (max(max(z, depthAt(at + 1)), max(depthAt(at + ivec2(0, 1)), depthAt(at + ivec2(1, 0)))) < -350.) {
      vec2 q = pointAt(vec2(at) + 1., z).xy - vec2(0., KZ / KY) * z;
      oColor = vec4(cloudSea(q + vec2(0., 260.), top), 1.);
      return;
    }
  }
  vec3 sum = vec3(0.), p, mid = vec3(0.);
  float low = 1e4, high = -1e4;
  for (int i = 0; i < 4; i++) {
    sum += lit(at + ivec2(i & 1, i >> 1), p);
    mid += p / 4.;
  }
  vec3 k = sum / 4.;
  // a fine dark line where one thing is in front of another
  float here = mid.z, step = 0.;
  for (int i = 0; i < 4; i++) {
    ivec2 o = ivec2(i == 0 ? -2 : i == 1 ? 3 : 0, i == 2 ? -2 : i == 3 ? 3 : 0);
    step = max(step, depthAt(at + o) - here);
  }
  float leafy = texelFetch(uNormal, at, 0).w;
  if (here > WATER) k *= mix(1., leafy > .3 && leafy < .7 ? .86 : .62, smoothstep(10., 34., step));

  vec2 ground = mid.xy - vec2(0., KZ / KY) * mid.z; // the point where the ray would reach the height 0
  if (uMood != SKY && here < WATER - .5) {
    vec2 w = ground + vec2(0., KZ / KY) * WATER;
    float shore = -naturalAt(w).y;
    float deep = (WATER - here) / KY;
    float wave = fbm(vec2(w.x / 52., w.y / 30.)), fine = fbm(vec2(w.x / 17. + 9., w.y / 9.) + wave * 2.);
    vec2 s = gl_FragCoord.xy / (vec2(textureSize(uDepth, 0)) * .5);
    vec4 r = texture(uMirrored, s + vec2((fine - .5) * .012, (wave - .5) * .014 + (fine - .5) * .010));
    vec3 sky = mix(SKY_LOW, SKY_HIGH, wave);
    vec3 tint = mix(WATER_NEAR, WATER_FAR, smoothstep(6., 110., deep));
    vec3 under = k * mix(vec3(.62, .86, .80), tint, smoothstep(0., 60., deep)) + tint * smoothstep(4., 90., deep) * .52;
    vec3 over = mix(sky, r.rgb, r.a * MIRRORS);
    k = mix(under, over, .30 + .10 * fine);
    // crests that catch the light
    vec2 c = vec2(w.x / 44., w.y / 19.) + wave * 1.6;
    float crest = fbm(c) - fbm(c + vec2(.16, .20));
    k += SPARK * smoothstep(.03, .13, crest) * (.4 + .6 * smoothstep(10., 60., deep));
    k *= 1. - .16 * smoothstep(.02, .12, -crest);
    float foam = shore + (fine - .5) * 9.;
    k = mix(k, FOAM, smoothstep(4.5, 1.5, abs(foam - 5.)) * .55 + smoothstep(2.4, .6, abs(foam - 17.)) * .25);
  }
  k = graded(k);
  if (uMood == SKY) {
    float top;
    vec3 c = cloudSea(ground + vec2(0., 260.), top);
    float cover = smoothstep(-30., -190., here + (top - .55) * 330.);
    k = mix(k, c, cover);
  }
  // the rock that closes a cave is not lit from above
  if (uMood == CAVE && leafy < .05) k = mix(k, vec3(.035, .04, .07), smoothstep(58., 128., here) * .95);
  oColor = vec4(k, 1.);
}
