// Projects everything onto the ground plane, along the direction of the camera or of a light.
// Higher points are always in front of lower ones, so the height is also the depth.
layout(location = 0) in vec3 aPoint;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec2 aUv;
layout(location = 3) in vec4 aLook; // colour, material
layout(location = 4) in vec4 iPlace; // position, size
layout(location = 5) in vec4 iTurn; // cosine, sine, tint, seed
uniform vec4 uRect; // left, top, width, height on the ground plane
uniform vec2 uSlide;
uniform float uMirror; // 1 for the reflection in the water, or else 0
out vec3 vPoint;
out vec3 vNormal;
out vec2 vUv;
out vec3 vColor;
flat out float vMaterial;
flat out vec4 vOwn; // position on the ground, tint, seed
vec3 turned(vec3 v) { return vec3(v.x * iTurn.x - v.y * iTurn.y, v.x * iTurn.y + v.y * iTurn.x, v.z); }
void main() {
  vPoint = turned(aPoint) * iPlace.w + iPlace.xyz;
  vNormal = turned(aNormal);
  vUv = aUv;
  vColor = aLook.rgb;
  vMaterial = aLook.a;
  vOwn = vec4(iPlace.xy, iTurn.zw);
  float z = uMirror == 0. ? vPoint.z : 2. * WATER - vPoint.z;
  vec2 q = vPoint.xy - uSlide * z - uRect.xy;
  gl_Position = vec4(q / uRect.zw * vec2(2., -2.) + vec2(-1., 1.), -z / 1200., 1.);
}
