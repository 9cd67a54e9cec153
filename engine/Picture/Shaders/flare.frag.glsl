// Shapes that a bright light throws onto the camera's lens. They are added to the finished picture.
centroid in vec4 vColour;
centroid in vec2 vUv;
uniform sampler2D _MainTex;
out vec4 oColour;

void main() {
  vec4 c = texture(_MainTex, vUv) * vColour;
  oColour = vec4(c.rgb * c.a, 0.0);
}
