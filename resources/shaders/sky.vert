#include "frame.glsl"

out vec3 towards;
uniform mat4 fromClip;

void main() {
  vec2 corner = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
  vec4 far = fromClip * vec4(corner, 1, 1);
  towards = far.xyz / far.w - eye.xyz;
  gl_Position = vec4(corner, 1, 1);
}
