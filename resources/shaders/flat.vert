#include "frame.glsl"

layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uvIn;
layout(location = 2) in vec4 colorIn;
out vec3 place;
out vec2 uv;
out vec4 tint;

void main() {
  place = position;
  uv = uvIn;
  tint = colorIn;
  gl_Position = toClip * vec4(position, 1);
}
