#include "light.glsl"

in vec3 place;
in vec3 normal;
in vec2 uv;
in vec4 tint;
out vec4 pixel;

uniform vec4 _BaseColor;  // 1 1 1 1

void main() {
  Surface s = plain(tint.rgb * _BaseColor.rgb, normalize(normal));
  s.soft = 0.3;
  s.open = tint.a;
  pixel = finished(lit(s, place), 1.0, place);
}
