// Mown grass, with a picture painted on it.
#include "light.glsl"

in vec3 place;
in vec3 normal;
in vec2 uv;
in vec4 tint;
out vec4 pixel;

uniform sampler2D grassMap;
uniform vec4 _BaseColor;     // 0.34 0.47 0.20 1
uniform vec4 _TintColor;     // 1 1 1 1
uniform vec4 _DryColor;      // 0.52 0.52 0.28 1
uniform vec4 _Dry;           // 0.25
uniform vec4 _Stripes;       // 5 0 0.12 0
uniform vec4 _Square;        // 0 1.35 15 12.5
uniform vec4 _SquareColor;   // 0.49 0.56 0.29 1
uniform sampler2D _LayerMap; // clear
uniform vec4 _LayerArea;     // -80 -80 160 160

// 1 where the mower went away from the origin's side, -1 where it came back; the edge is as soft as the grass is long.
float lane(float at, float width) {
  float wave = abs(fract(at / (2.0 * width)) * 2.0 - 1.0) - 0.5;  // -0.5 to 0.5
  return clamp(wave * 2.0 * width / 0.35, -1.0, 1.0);
}

void main() {
  vec2 at = place.xz;
  vec4 wide = texture(noiseMap, at * 0.0083), middle = texture(noiseMap, at * 0.083 + 0.31);

  vec3 color = _BaseColor.rgb * (0.86 + 0.28 * middle.r);
  float dry = smoothstep(0.45, 0.8, wide.g * 0.7 + middle.b * 0.3) * _Dry.x;
  color = mix(color, _DryColor.rgb, dry);
  vec2 fromSquare = abs(at - _Square.xy) - _Square.zw;
  float square = 1.0 - smoothstep(-0.6, 0.6, max(fromSquare.x, fromSquare.y) + (middle.a - 0.5));
  // Other pitches lie side by side on it, each as worn as it happens to be.
  float pitch = (at.x - _Square.x) / 3.05 + 0.5, own = fract(sin(floor(pitch) * 12.99 + 4.1) * 437.6);
  float seam = smoothstep(0.0, 0.05, fract(pitch)) * smoothstep(1.0, 0.95, fract(pitch));
  vec3 worn = _SquareColor.rgb * (0.9 + 0.16 * middle.g) * (0.9 + 0.16 * own * seam);
  color = mix(color, worn, square * (0.4 + 0.4 * own));

  // Bent away from the eye, grass looks light; bent towards it, dark.
  vec2 look = normalize(place.xz - eye.xz + 0.0001);
  float bent = _Stripes.y < 0.5   ? lane(at.x, _Stripes.x) * (0.3 + 0.7 * abs(look.y)) * (look.y < 0.0 ? -1.0 : 1.0)
               : _Stripes.y < 1.5 ? 0.5 * (lane(at.x, _Stripes.x) * look.y + lane(at.y, _Stripes.x) * look.x)
                                  : lane(length(at), _Stripes.x) * 0.7;
  color *= 1.0 + bent * _Stripes.z * (1.0 - 0.5 * square);

#if DETAILS
  vec4 blades = texture(grassMap, at * 1.7), tufts = texture(grassMap, at.yx * 0.43 + 0.5);
  color *= 0.45 + 0.75 * blades.r + 0.45 * tufts.r;
  vec2 lean = (blades.gb - 0.5) * 0.9 + (tufts.gb - 0.5) * 0.5;
  vec3 facing = normalize(vec3(lean.x, 1.0, lean.y));
#else
  vec3 facing = vec3(0, 1, 0);
#endif
  color *= _TintColor.rgb;
  vec2 on = (at - _LayerArea.xy) / _LayerArea.zw;
  vec4 painted = texture(_LayerMap, on);
  color = mix(color, painted.rgb, on == clamp(on, 0.0, 1.0) ? painted.a : 0.0);

  Surface s = plain(color, facing);
  s.gloss = 0.08;
  s.open = tint.a;
  pixel = finished(lit(s, place), 1.0, place);
}
