// Spectators: figures, or painted on strips for machines that cannot draw them one by one.
#include "light.glsl"

in vec3 place;
in vec3 normal;
in vec2 uv;
in vec4 tint;
out vec4 pixel;

uniform vec4 _Color;        // 1 1 1 1
uniform vec4 _GlowColor;    // 0 0 0 1
uniform vec4 _EnableLight;  // 0

#ifdef FIGURES
uniform sampler2D _Flags;  // white

// The colour, and the share of the sky that reaches it.
vec4 spectator() { return uv.x < 0.0 ? tint : vec4(textureLod(_Flags, uv, 0.5).rgb, 0.9); }
#else
#include "crowd.glsl"

uniform sampler2D _People;  // white

const float kPeople = 8.0, kStances = 4.0;  // beside each other: all sit, clap in two pictures, and cheer

// The tint is a number of the row, and the share of its seats that are taken.
vec4 spectator() {
  vec2 row = floor(tint.rg * 255.0 + 0.5);  // interpolated values differ in their last digits
  float seat = uv.x * kPeople;
  vec4 own = fract(sin(floor(seat) * 1.37 + row.x * 0.571 + row.y * 0.323) * vec4(437.5, 713.1, 317.7, 1133.3));
  float t = ownClock(own.z), cheers = step(0.5, cheering(own.y));
  float stance = max(3.0 * cheers, step(0.5, clapping(own.y)) * (1.0 + step(0.5, fract(t * 2.5))));
  float up = uv.y - cheers * 0.09 * abs(fract(t * 1.6) * 2.0 - 1.0);
  vec2 at = vec2((stance + (floor(own.w * kPeople) + fract(seat)) / kPeople) / kStances, up);
  vec4 shape = textureLod(_People, at, min(log2(fwidth(uv.y) * 90.0), 3.0));
  if (shape.a < 0.45 || own.x > tint.a) discard;
  vec3 top = shirt(fract(own.z * 13.0));
  vec3 hair = own.w > 0.8 && up > 0.45 ? top : vec3(0.02, 0.016, 0.014);
  float open = mix(0.35, 1.0, smoothstep(0.14, 0.45, uv.y));
  return vec4((top * shape.r + skinTone(fract(own.x * 9.0)) * shape.g + hair * shape.b) / shape.a, 0.8) * open;
}
#endif

void main() {
  vec4 seen = spectator();
  Surface s = plain(seen.rgb * _Color.rgb, normalize(normal + vec3(0, 0.25, 0)));
  s.soft = 0.4;
  s.gloss = 0.0;
  s.open = seen.a;
  s.glow = s.color * _GlowColor.rgb * _EnableLight.x;
  pixel = finished(lit(s, place), 1.0, place);
}
