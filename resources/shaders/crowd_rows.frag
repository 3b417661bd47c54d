// Painted people in their seats, one in each unit of u, for machines that cannot draw them one by one.
#include "light.glsl"

in vec3 place;
in vec3 normal;
in vec2 uv;
in vec4 tint;  // a number of the row; opacity: share of the seats that are taken
out vec4 pixel;

uniform sampler2D _People;    // white
uniform sampler2D _Wardrobe;  // white
uniform vec4 _Mood;           // 0.1

const float kPeople = 8.0;  // beside each other in the picture; above them the same with their arms up

void main() {
  vec2 row = floor(tint.rg * 255.0 + 0.5);  // interpolated values differ in their last digits
  float number = floor(uv.x) * 0.7548 + row.x * 0.5698 + row.y * 0.3217;
  vec4 own = fract(vec4(1.0, 7.13, 31.7, 113.3) * number);
  if (own.x > tint.a) discard;
  float mood = clamp(_Mood.x * 1.7 - own.y * 0.7, 0.0, 1.0), t = _Mood.y * (0.8 + own.z) + own.z * 40.0;
  float up = uv.y - step(0.35, mood) * 0.14 * abs(sin(t * 5.0));
  bool cheers = mood > 0.2 && sin(t * 4.0) > 0.3 - mood;
  vec2 at = vec2((floor(own.w * kPeople) + fract(uv.x)) / kPeople, (clamp(up, 0.01, 0.99) + (cheers ? 1.0 : 0.0)) * 0.5);
  vec2 step = vec2(1.0 / kPeople, 0.5);
  vec4 shape = textureGrad(_People, at, dFdx(uv) * step, dFdy(uv) * step);
  if (shape.a < 0.5) discard;

  vec3 clothes = texture(_Wardrobe, vec2(own.z, 0.5)).rgb;
  vec3 skin = mix(vec3(0.62, 0.40, 0.27), vec3(0.10, 0.05, 0.03), own.y);
  vec3 hair = own.w > 0.8 ? clothes : vec3(0.02, 0.015, 0.012);
  Surface s = plain((clothes * shape.r + skin * shape.g + hair * shape.b) / shape.a, normalize(normal));
  s.soft = 0.3;
  s.open = 0.7;
  pixel = finished(lit(s, place), 1.0, place);
}
