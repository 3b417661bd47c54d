#include "frame.glsl"

layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normalIn;
layout(location = 2) in vec2 part;     // 0 clothes, 1 skin, 2 hair, 3 trousers; 1 for arms
layout(location = 6) in vec4 seat;     // and heading, degrees
layout(location = 7) in vec4 clothes;  // and size
layout(location = 8) in vec4 look;     // skin, hair, a moment of his own, temper

uniform mat4 stand;
uniform float excitement;
uniform float clock;
uniform float width;

out vec3 place;
out vec3 normal;
out vec2 uv;
out vec4 tint;

void main() {
  float t = clock * (0.8 + look.b * 0.5) + look.b * 40.0;
  float mood = clamp(excitement * 1.7 - look.a * 0.7, 0.0, 1.0);
  vec3 point = position * mix(0.85, 1.0, clothes.a);
  point.x *= width;

  // Arms go up with the mood, and clap when there is a little of it.
  if (part.y > 0.5) {
    float raise = mood * (0.7 + 0.3 * sin(t * 9.0)) + 0.12 * smoothstep(0.1, 0.4, excitement) * sin(t * 11.0);
    float angle = raise * 2.6;
    vec2 arm = point.yz - vec2(0.86, 0.0);
    point.yz = vec2(0.86, 0.0) + vec2(arm.x * cos(angle) + arm.y * sin(angle), arm.y * cos(angle) - arm.x * sin(angle));
  }
  // Some stand up; those who do also jump.
  float stands = smoothstep(0.35, 0.6, mood);
  if (position.y > 0.3 || position.z > 0.3) point.y += stands * 0.42 * step(0.3, position.y);
  point.y += stands * mood * 0.16 * abs(sin(t * 5.5));
  point.x += 0.03 * sin(t * 1.3) * position.y;

  float turn = radians(seat.w + 8.0 * sin(t * 0.37));
  vec2 way = vec2(sin(turn), cos(turn));
  vec3 turned = vec3(point.x * way.y + point.z * way.x, point.y, point.z * way.y - point.x * way.x);
  place = (stand * vec4(seat.xyz + turned, 1)).xyz;
  normal = mat3(stand) * vec3(normalIn.x * way.y + normalIn.z * way.x, normalIn.y, normalIn.z * way.y - normalIn.x * way.x);

  vec3 tone = mix(vec3(0.62, 0.40, 0.27), vec3(0.10, 0.05, 0.03), look.r);
  vec3 head = look.g > 0.75 ? toLinear(clothes.rgb) : mix(vec3(0.012), vec3(0.08, 0.05, 0.03), look.g * look.g);
  vec3 legs = mix(vec3(0.02, 0.025, 0.05), vec3(0.22, 0.2, 0.17), fract(look.g * 7.0 + look.b * 3.0));
  // Those in front take light from what is low.
  float deep = part.y > 0.5 ? 0.85 : mix(0.3, 1.0, smoothstep(0.35, 0.95, position.y));
  tint = vec4(deep * (part.x < 0.5 ? toLinear(clothes.rgb) : part.x < 1.5 ? tone : part.x < 2.5 ? head : legs), 0.75 * deep);
  uv = part;
  gl_Position = toClip * vec4(place, 1);
}
