#pragma once

#include <algorithm>

#include "engine/maths.hpp"

/// Where everything lies in the texture of a kit, so that the meshes of shirts, trousers, gloves and shoes and the
/// painted kits fit each other. v grows upwards; left and right are the wearer's.
namespace kit {

struct Area {
  float left, bottom, width, height;

  constexpr float right() const { return left + width; }
  constexpr float top() const { return bottom + height; }
  engine::vec4 asValue() const { return {left, bottom, width, height}; }
  /// A point by its place in the area, 0 to 1; never at the very edge, where from afar the neighbour shines through.
  engine::vec2 at(float u, float v) const {
    return {left + width * std::clamp(u, 0.015f, 0.985f), bottom + height * std::clamp(v, 0.015f, 0.985f)};
  }
};

// The shirt's body: each half reaches from side seam to side seam and from the hem to the shoulder. Seen from outside.
inline constexpr Area kFront{0.00f, 0.45f, 0.36f, 0.55f};
inline constexpr Area kBack{0.36f, 0.45f, 0.36f, 0.55f};
/// A sleeve from the cuff (bottom) to the shoulder (top), once round the arm. Both arms share it.
inline constexpr Area kSleeve{0.72f, 0.72f, 0.28f, 0.28f};
inline constexpr Area kCollar{0.72f, 0.64f, 0.28f, 0.08f};
/// One leg of the trousers from hem to waist, once round; the outer seam is in the middle. Both legs share it.
inline constexpr Area kTrousers{0.00f, 0.00f, 0.50f, 0.45f};
/// From the little finger to the thumb, and from the wrist to the tips.
inline constexpr Area kGloves{0.50f, 0.00f, 0.25f, 0.45f};
/// From the palm to the back, and from the wrist to the tips.
inline constexpr Area kKeeperGloves{0.72f, 0.45f, 0.28f, 0.19f};
inline constexpr Area kShoes{0.75f, 0.00f, 0.25f, 0.45f};

// On the back of the shirt. A name is scaled: a short one up to `kShortName` times, a long one down to the width
// that lies between the sleeves.
inline constexpr float kShortName = 1.4f, kLongestName = 0.175f;
inline constexpr Area kName{0.405f, 0.852f, 0.27f, 0.048f};
inline constexpr Area kNumber{0.440f, 0.630f, 0.20f, 0.225f};

// The gear has a texture of its own, in which pads take another colour than helmets and caps.
inline constexpr Area kPads{0.0f, 0.0f, 0.5f, 1.0f};
inline constexpr Area kHeadgear{0.5f, 0.5f, 0.5f, 0.5f};
inline constexpr Area kGrille{0.5f, 0.0f, 0.5f, 0.5f};

}  // namespace kit
