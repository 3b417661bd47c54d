#pragma once

#include <array>

#include "clay.hpp"
#include "engine/graphics/texture.hpp"

/// One head is modelled; every man's own face is that head with soft pulls at some places, and what is painted on it.
namespace heads {

using clay::Clay;
using clay::Mesh;
using clay::vec2;
using clay::vec3;

enum class Hair {
  bald,
  shaved,
  receding,
  crop,
  sides,
  parting,
  quiff,
  curls,
  waves,
  mane,
  bun,
  mohawk,
  afro,
  braids,
  locks,
  patka
};
enum class Beard { shaven, stubble, short_, full, goatee, moustache, long_ };
/// What else he is known by: sun cream on nose and cheeks, a band round the head, bleached hair.
enum class Mark { none, zinc, band, dyed };

/// How far each place of the head is pulled, 1 being a strong feature. See `kPulls`.
enum Pull { wide, jaw, chin, cheeks, nose, noseWide, bridge, brow, lips, eyes, ears, heavy, kPullCount };

struct Man {
  const char* name;
  Hair hair;
  Beard beard;
  Mark mark;
  vec3 hairColor;
  vec3 eyeColor;
  float age;  // 0 to 1
  std::array<float, kPullCount> pulls;
};

inline constexpr vec3 kEye{0.0325f, 1.6885f, 0.0775f};  // the middle of an eyeball
inline constexpr float kMouth = 1.6180f;

/// The head without hair.
const Clay& sculpture();
/// A point of the sculpture as it is on a figure in the resting pose.
vec3 onFigure(vec3 p);
/// The same on this man's head.
vec3 shaped(vec3 p, const Man& man);
/// Where a point of the sculpture lies in the texture of the face.
vec2 onSkin(vec3 p, bool right);

/// Above 0 where hair grows on the head, and where a beard does; about the distance from its edge in metres.
float scalp(vec3 p, Hair style);
float beardArea(vec3 p, Beard kind);

/// What stands off the skin, on the sculpture.
Mesh hairMesh(const Man& man);
/// Of the hair on his head; brows and beard keep their own.
vec3 headColor(const Man& man);
engine::Texture paintHair(const Man& man);
/// `skin` is the mesh of the sculpture, unwrapped.
engine::Texture paintFace(const Man& man, const Mesh& skin);

}  // namespace heads
