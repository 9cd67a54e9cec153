out vec2 vScreen;
void main() {
  vScreen = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2) * 2.0 - 1.0;
  gl_Position = vec4(vScreen, 0.99999, 1.0);
}
