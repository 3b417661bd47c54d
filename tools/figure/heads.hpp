#pragma once

#include <array>

#include "clay.hpp"
#include "engine/graphics/texture.hpp"
#include "rig.hpp"
#include "teams/kit_layout.hpp"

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

inline constexpr vec3 kEye{0.0325f, 1.6885f, 0.0755f};          // the middle of an eyeball
inline constexpr float kEyeball = 0.0145f, kEyeWide = 0.0140f;  // its radius, half of the opening's width
inline constexpr float kShadeReach = 0.03f;                     // how far away skin takes light from skin
inline constexpr float kMouth = 1.6180f;

/// Between the lids, above the middle of the eye; `across` is -1 at the nose and 1 at the outer corner.
struct Opening {
  float lower, upper;
};
Opening openEye(float across);

// The upper edge of the texture shows what lies behind lids and lips.
inline constexpr kit::Area kEyePatch{0.005f, 0.870f, 0.125f, 0.125f};
inline constexpr kit::Area kUpperTeeth{0.150f, 0.937f, 0.250f, 0.058f}, kLowerTeeth{0.150f, 0.870f, 0.250f, 0.058f};
inline constexpr float kSkinTop = 0.855f;
/// How far from the middle of its picture an eye shows what lies so many radians from its axis: 1 at the edge.
float eyeRadius(float angle);

/// The head without hair.
const Clay& sculpture();
/// A point of the sculpture as it is on a figure in the resting pose.
vec3 onFigure(vec3 p);
/// The same on this man's head.
vec3 shaped(vec3 p, const Man& man);
/// Where a point of the sculpture lies in the texture of the face.
vec2 onSkin(vec3 p, bool right);

/// What moves a point of the face: skin, and beards on it. In the space of the sculpture.
rig::Shares faceShares(vec3 p);
/// Above 0 where the skin is closed.
float outsideOfFeatures(vec3 p);
/// Weaves lids and lips into those holes, and puts eyes and teeth behind them.
void addFeatures(Mesh& skin);

/// 1 on an ear. It shares its part of the texture with the skin behind it.
float onEar(vec3 p);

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
