// Most things of a stadium: painted, printed or lit from within.
#include "light.glsl"

in vec3 place;
in vec3 normal;
in vec2 uv;
in vec4 tint;
out vec4 pixel;

uniform sampler2D _BaseMap;       // white
uniform vec4 _BaseColor;          // 1 1 1 1
uniform vec4 _TextureArea;        // 1 1 0 0
uniform vec4 _EmissionColor;      // 0 0 0 0
uniform vec4 _Gloss;              // 0.15
uniform vec4 _Soft;               // 0

void main() {
#ifdef _ON_GROUND
  vec4 base = slanted(_BaseMap, uv) * _BaseColor;
  base.rgb *= pool(place.xz);
#else
  vec4 base = texture(_BaseMap, uv * _TextureArea.xy + _TextureArea.zw, -0.5) * _BaseColor;
#endif
  float opacity = base.a;
#ifdef _CUTOUT
  if (opacity < 0.5) discard;
  opacity = 1.0;
#endif
#ifdef _SELF_LIT
  // The picture's opacity says how much of a spot is light of its own.
  float own = opacity;
  opacity = 1.0;
#endif
  vec3 facing = normalize(gl_FrontFacing ? normal : -normal);
  Surface s = plain(base.rgb * tint.rgb, facing);
  s.gloss = _Gloss.x;
  s.soft = _Soft.x;
  s.open = tint.a;
#ifdef _EMISSION
  s.glow = base.rgb * _EmissionColor.rgb * _EmissionColor.a;
#endif
#ifdef _SELF_LIT
  s.glow = base.rgb * own * _EmissionColor.rgb * _EmissionColor.a;
#endif
#ifdef _UNLIT
  pixel = finished(base.rgb * tint.rgb, opacity, place);
#else
  pixel = finished(lit(s, place), opacity, place);
#endif
}
