// Copies a picture, at a given blur of its smaller copies.
in vec2 vScreen;
out vec4 oColour;
uniform sampler2D uPicture;
uniform float uBlur;
void main() { oColour = textureLod(uPicture, vScreen * 0.5 + 0.5, uBlur); }
