// The colours of the scene as the water reflects it, with simple light.
uniform sampler2D uColor;
uniform sampler2D uNormal;
uniform sampler2D uDepth;
out vec4 oColor;
void main() {
  ivec2 i = ivec2(gl_FragCoord.xy);
  vec4 c = texelFetch(uColor, i, 0);
  vec3 n = texelFetch(uNormal, i, 0).xyz * 2. - 1.;
  float there = texelFetch(uDepth, i, 0).r < 1. ? 1. : 0.;
  oColor = vec4(pow(c.rgb, vec3(2.2)) * (.45 + .5 * max(0., dot(n, normalize(vec3(-.6, .2, .75))))), there);
}
