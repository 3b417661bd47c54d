// Ribbons, captions and particles: their own light, no shade.
#include "light.glsl"

in vec3 place;
in vec2 uv;
in vec4 tint;
out vec4 pixel;

uniform sampler2D _BaseMap;  // white
uniform vec4 _BaseColor;     // 1 1 1 1
uniform vec4 _TintColor;     // 1 1 1 1

void main() {
  vec4 base = texture(_BaseMap, uv) * _BaseColor * _TintColor;
  base *= vec4(toLinear(tint.rgb), tint.a);
#ifdef _SPOT
  base.a *= smoothstep(1.0, 0.2, length(uv * 2.0 - 1.0));
#endif
#ifdef _HALO
  base.a *= pow(max(0.0, 1.0 - length(uv * 2.0 - 1.0)), 3.5);
#endif
  pixel = finished(base.rgb, base.a, place);
}
