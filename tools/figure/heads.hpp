#pragma once

#include <array>

#include "clay.hpp"
#include "engine/graphics/texture.hpp"
#include "rig.hpp"
#include "teams/look/kit_layout.hpp"

/// The heads of all men. Only one head is modelled. Each man's face is that head with some places moved a little, and
/// with his own paint.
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
/// Something else by which a man can be recognised: sun cream on nose and cheeks, a band around the head, or bleached
/// hair.
enum class Mark { none, zinc, band, dyed };

/// The places of the head that can be changed. A value of 1 makes a strong feature. `kPulls` tells what each of them
/// moves.
enum Pull { wide, jaw, chin, cheeks, nose, noseWide, bridge, brow, lips, eyes, ears, heavy, kPullCount };

struct Man {
  const char* name;
  Hair hair;
  Beard beard;
  Mark mark;
  vec3 hairColor;
  vec3 eyeColor;
  float age;  // from 0 for young to 1 for old; each man has textures for a younger and for an older age
  std::array<float, kPullCount> pulls;
};

inline constexpr vec3 kEye{0.0325f, 1.6885f, 0.0755f};          // the middle of an eyeball
inline constexpr float kEyeball = 0.0160f, kEyeWide = 0.0152f;  // its radius, and half the width of the opening
inline constexpr float kIris = 27;           // where the iris ends, in degrees from the axis of the eye
inline constexpr float kShadeReach = 0.03f;  // how far away skin still throws a shadow on skin
inline constexpr float kMouth = 1.6210f;     // the middle of the line between the lips
/// How much higher that line is at a distance from the middle. The corners of a calm mouth point up a little.
inline float mouthRise(float side) { return 3.0f * side * side; }

/// The opening between the lids, above and below the middle of the eye. `across` is -1 at the nose and 1 at the outer
/// corner.
struct Opening {
  float lower, upper;
};
Opening openEye(float across);

// The upper edge of the texture shows what lies behind lids and lips.
inline constexpr kit::Area kEyePatch{0.005f, 0.870f, 0.125f, 0.125f};
inline constexpr kit::Area kTeeth{0.150f, 0.937f, 0.250f, 0.058f};
inline constexpr kit::Area kGums{0.450f, 0.870f, 0.125f, 0.125f};
inline constexpr float kSkinTop = 0.805f;  // the end of the skin below them, so far away that they do not mix from afar
/// Where the picture of the eye shows a point at this angle from its axis, in radians. The result is the distance from
/// the picture's middle, and 1 at its edge.
float eyeRadius(float angle);

/// The modelled head, without hair.
const Clay& sculpture();
/// Moves a point of the modelled head to its place on a figure in the resting pose.
vec3 onFigure(vec3 p);
/// Moves a point of the modelled head to its place on this man's head.
vec3 shaped(vec3 p, const Man& man);
/// Where a point of the sculpture lies in the texture of the face.
vec2 onSkin(vec3 p, bool right);

/// How much each joint moves a point of the face or of a beard. The point is given on the modelled head.
rig::Shares faceShares(vec3 p);
/// Above 0 where the skin is closed, and below 0 in the openings for eyes and mouth.
float outsideOfFeatures(vec3 p);
/// Weaves lids and lips into the openings, and puts eyes and teeth behind them.
void addFeatures(Mesh& skin);

/// 1 on an ear, which shares its part of the texture with the skin behind it.
float onEar(vec3 p);

/// Above 0 where hair grows on the head, or where a beard grows. The value is about the distance from the edge, in
/// metres.
float scalp(vec3 p, Hair style);
/// 1 at the edge of the hair over the forehead and the temples, where single strands leave an uneven line.
float browLine(vec3 p, Hair style);
float beardArea(vec3 p, const Man& man);
/// A value from 0 to 1 that belongs to this man alone. Beards of the same kind differ by such values.
float ownShare(const Man& man, unsigned which);

/// The hair and beard that stand off the skin, on the modelled head.
Mesh hairMesh(const Man& man);
/// The colour of the hair at a point of the modelled head. Brows and beard may have another one.
vec3 headColor(const Man& man, vec3 p);
/// How much a man's age lets his hair turn grey, from 0 to 1.
float greyness(const Man& man);
/// The colour of a patka or a band around the head.
vec3 clothColor(const Man& man);
/// The colour of a strand of hair. `light` is from 0 in the gaps to 1 where it shines, and `grey` the share of grey
/// hair.
vec3 strand(vec3 color, float light, float grey);
engine::Texture paintHair(const Man& man);
/// Paints a man's face. `skin` is the unwrapped mesh of the modelled head.
engine::Texture paintFace(const Man& man, const Mesh& skin);

}  // namespace heads
