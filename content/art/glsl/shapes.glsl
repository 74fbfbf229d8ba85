// The shapes of which all models are built, and ways to join them. A shape returns the distance from a point to its
// surface.

const float PI = 3.14159265;

/** The look of a material, from 0 to 1: `gloss` reflects light, `glow` shines by itself, `soft` has soft shadows (skin, fur). */
struct Paint { vec3 color; float gloss, glow, soft; };

mat2 turn(float a) { float c = cos(a), s = sin(a); return mat2(c, -s, s, c); }

/** A round limb from a to b that grows from radius r1 to r2. */
float limb(vec3 p, vec3 a, vec3 b, float r1, float r2) {
  vec3 pa = p - a, ba = b - a;
  float h = clamp(dot(pa, ba) / dot(ba, ba), 0., 1.);
  return length(pa - ba * h) - mix(r1, r2, h);
}

/** A curved limb from a to c. The curve bends towards `b`, but doesn't reach it. */
float tail(vec3 p, vec3 a, vec3 b, vec3 c, float r1, float r2) {
  vec3 m = mix(mix(a, b, .5), mix(b, c, .5), .5);
  float r = mix(r1, r2, .5);
  return min(limb(p, a, m, r1, r), limb(p, m, c, r, r2));
}

float egg(vec3 p, vec3 r) { float a = length(p / r), b = length(p / (r * r)); return a * (a - 1.) / max(b, 1e-4); }
float box(vec3 p, vec3 half_, float round_) { vec3 q = abs(p) - half_ + round_; return length(max(q, 0.)) + min(max(q.x, max(q.y, q.z)), 0.) - round_; }
float ring(vec3 p, float r, float thick) { return length(vec2(length(p.xz) - r, p.y)) - thick; }
float disc(vec3 p, float r, float h) { vec2 d = vec2(length(p.xz) - r, abs(p.y) - h); return length(max(d, 0.)) + min(max(d.x, d.y), 0.); }

float join(float a, float b, float k) { float h = max(k - abs(a - b), 0.) / k; return min(a, b) - h * h * k * .25; }
float carve(float a, float b, float k) { return -join(-a, b, k); }
void put(inout vec2 r, float d, float m) { if (d < r.x) r = vec2(d, m); }

float hash(vec2 p) { p = fract(p * vec2(.1031, .1030)); p += dot(p, p.yx + 33.33); return fract((p.x + p.y) * p.x * 7.13 + p.y); }
float noise(vec2 p) {
  vec2 i = floor(p), f = fract(p); f = f * f * (3. - 2. * f);
  return mix(mix(hash(i), hash(i + vec2(1, 0)), f.x), mix(hash(i + vec2(0, 1)), hash(i + 1.), f.x), f.y);
}
float clouds(vec2 p) { float a = .5, s = 0.; for (int i = 0; i < 4; i++) { s += a * noise(p); p = p * 2.03 + 17.; a *= .5; } return s; }

/** The opacity of a painted shape, by the distance to its edge: 1 inside, 0 outside. */
float fill(float d) { return smoothstep(.004, -.004, d); }
float line(float d, float w) { return smoothstep(w + .004, w - .004, abs(d)); }
