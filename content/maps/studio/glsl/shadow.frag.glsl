// Draws shadow maps, which only need depth. Leaves are cut out of their squares.
in vec2 vUv;
flat in float vMaterial;
float leafEdge(vec2 u) { return abs(u.y) - .5 * (1. - u.x * u.x) * (1.2 - .3 * u.x); }
void main() { if (int(vMaterial) == LEAF && leafEdge(vUv) > 0.) discard; }
