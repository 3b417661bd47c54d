// In half the size: colours, and by how many pixels each point is out of focus.
#include "frame.glsl"

in vec2 uv;
out vec4 pixel;
uniform sampler2D _From;   // black
uniform sampler2D _Depth;  // black

void main() {
  float depth = texture(_Depth, uv).r * 2.0 - 1.0;
  float far = 2.0 * focus.z * focus.w / (focus.w + focus.z - depth * (focus.w - focus.z));
  float blur = abs(far - focus.x) / far * focus.y * float(textureSize(_From, 0).y) * 0.25;
  pixel = vec4(min(texture(_From, uv).rgb, vec3(12.0)), min(blur, 14.0));
}
