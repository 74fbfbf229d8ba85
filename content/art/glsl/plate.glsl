// The background of head icons: light in the middle, darker in the corners, with faint rays.

uniform vec2 uCorner, uFeet; uniform float uPixel;
uniform vec3 uDeep, uTint;
out vec4 o;

void main() {
  vec2 v = (gl_FragCoord.xy - uCorner) * uPixel * 2. - 1.; float r = length(v - vec2(0., .15));
  float rays = .5 + .5 * sin(atan(v.y + .2, v.x) * 14.);
  o = vec4(mix(uTint, uDeep, smoothstep(.1, 1.25, r)) * (1. + .10 * rays * smoothstep(.2, .8, r)), 1.);
}
