#ifdef LEAF
centroid in vec4 vKind;
uniform sampler2DArray uPaint;
void main() { if (vKind.y + vKind.z > 0.001 && texture(uPaint, vec3(vKind.yz, 9)).a < 0.4) discard; }
#else
void main() { }
#endif
