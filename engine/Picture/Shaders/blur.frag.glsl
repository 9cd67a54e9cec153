// Mixes each texel with its neighbours along one axis.
in vec2 vScreen;
out vec4 oColour;
uniform sampler2D uPicture;
uniform vec2 uStep;   // from one neighbour to the next

void main() {
  vec2 uv = vScreen * 0.5 + 0.5;
  vec4 sum = vec4(0.0);
  float whole = 0.0;
  for (int i = -REACH; i <= REACH; i++) {
    float far = float(i) * 2.0 / float(REACH), weight = exp(-0.5 * far * far);
    sum += textureLod(uPicture, uv + uStep * float(i), 0.0) * weight;
    whole += weight;
  }
  oColour = sum / whole;
}
