// In half the size: colours, and by how many pixels each point is out of focus.
#include "frame.glsl"
precision highp sampler2D;  // else far things share a few depths

in vec2 uv;
out vec4 pixel;
uniform sampler2D _From;   // black
uniform sampler2D _Depth;  // black

void main() {
  float blur = blurred(texture(_Depth, uv).r, float(textureSize(_From, 0).y));
  pixel = vec4(min(texture(_From, uv).rgb, vec3(12.0)), min(blur, 14.0));
}
