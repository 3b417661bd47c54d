#include "frame.glsl"
#include "crowd.glsl"

layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normalIn;
layout(location = 2) in vec2 part;     // clothes, skin, hair, trousers or flag; body, upper arm, forearm, thigh or shin
layout(location = 6) in vec4 seat;     // and heading, degrees
layout(location = 7) in vec4 clothes;  // shirt, trousers, flag, size
layout(location = 8) in vec4 look;     // skin, hair, a moment of his own, temper

uniform mat4 stand;
uniform float width;

out vec3 place;
out vec3 normal;
out vec2 uv;  // on the flags; below 0 elsewhere
out vec4 tint;

// Forwards and up about a joint, which is given as height and depth.
void swing(inout vec3 point, vec2 joint, float angle) {
  vec2 limb = point.yz - joint;
  point.yz = joint + vec2(limb.x * cos(angle) + limb.y * sin(angle), limb.y * cos(angle) - limb.x * sin(angle));
}

vec3 posed(float t, float claps, float cheers) {
  vec3 point = position;
  int limb = int(part.y + 0.5);
  if (limb == 2) {
    float hand = (0.62 - point.y) / 0.34;
    point.x *= 1.0 - hand * (1.0 - cheers) * mix(0.55, 0.6 + 0.35 * sin(t * 16.0), claps);
    swing(point, vec2(0.61, 0), mix(mix(1.1, 2.0, claps), 0.3, cheers));
  }
  if (limb == 1 || limb == 2) swing(point, vec2(0.87, 0), mix(0.2 + 0.25 * claps, 2.6 + 0.25 * sin(t * 8.0), cheers));
  if (limb == 3) swing(point, vec2(0.47, 0), -1.57 * cheers);
  if (limb == 4)
    point.z -= 0.42 * cheers;
  else
    point.y += 0.42 * cheers;
  point.y += cheers * 0.2 * step(look.a, _Mood.x - 0.45) * abs(sin(t * 5.0));
  point.x += 0.035 * sin(t * 1.1) * point.y;
  return point;
}

void main() {
  float t = ownClock(look.b);
  bool hasFlag = clothes.b < 0.014;
  float cheers = hasFlag ? clapping(look.a - 0.7) : cheering(look.a);
  vec3 point = posed(t, clapping(look.a), cheers);
  uv = vec2(-1);
  if (part.x > 3.5) {
    point = vec3(0.5 - position.x, position.y * 0.7, 0.25) * (hasFlag ? 1.2 : 0.0);
    point += vec3(0.15 * sin(t * 2.6) * position.y, 0.3 + 1.55 * cheers, 0.15 * sin(t * 5.0 + position.x * 2.5));
    uv = vec2((mix(0.02, 0.98, position.x) + step(0.7, clothes.g)) * 0.5, position.y);
  }
  point *= mix(0.88, 1.06, clothes.a);
  point.x *= width;

  float turn = radians(seat.w + 10.0 * sin(t * 0.37));
  mat2 heading = mat2(cos(turn), -sin(turn), sin(turn), cos(turn));
  point.xz = heading * point.xz;
  place = (stand * vec4(seat.xyz + point, 1)).xyz;
  normal = normalIn;
  normal.xz = heading * normal.xz;
  normal = mat3(stand) * normal;

  vec3 top = shirt(clothes.r);
  vec3 head = look.g > 0.8 ? top : mix(vec3(0.012), vec3(0.1, 0.065, 0.04), look.g * look.g);
  vec3 legs = mix(vec3(0.015, 0.02, 0.045), vec3(0.2, 0.18, 0.15), clothes.g * clothes.g);
  // Those in front take light from what is low.
  float open = mix(0.35, 1.0, smoothstep(0.3, 1.0, point.y));
  tint = vec4(open * (part.x < 0.5 ? top : part.x < 1.5 ? skinTone(look.r) : part.x < 2.5 ? head : legs), 0.8 * open);
  gl_Position = toClip * vec4(place, 1);
}
