#include "teams/look/physique_of.hpp"

#include <algorithm>
#include <cstdint>
#include <string_view>

using engine::Physique;
using engine::vec3;
using Kova::Core::Common::PlayerInfo;

namespace {

// clang-format off
//                            size        neck  shoul.  chest  waist   hips   arms   legs   sunk
constexpr Physique kLean   {vec3(1.012f),  .00f,  .04f,  .00f, -.10f, -.08f, -.06f, -.10f,  .005f};
constexpr Physique kSlight {vec3(0.990f), -.05f, -.05f, -.07f, -.08f, -.06f, -.10f, -.08f,  .005f};
constexpr Physique kCompact{vec3(0.982f),  .06f,  .01f,  .05f,  .06f,  .06f,  .08f,  .13f,  .012f};
constexpr Physique kBroad  {vec3(1.005f),  .12f,  .08f,  .15f,  .05f,  .03f,  .20f,  .12f,  .014f};
constexpr Physique kStocky {vec3(0.982f),  .12f,  .03f,  .13f,  .18f,  .15f,  .14f,  .26f,  .016f};
constexpr Physique kStrong {vec3(1.000f),  .06f,  .06f,  .08f, -.02f,  .00f,  .14f,  .06f,  .009f};
// clang-format on

/// Numbers from -1 to 1 that belong to a name.
class Own {
 public:
  explicit Own(std::string_view name) {
    for (const char c : name) state_ = (state_ ^ static_cast<unsigned char>(c)) * 16777619u;
  }
  float next() {
    state_ = (state_ ^ (state_ >> 15)) * 2246822519u + 40503u;
    return static_cast<float>(state_ >> 8 & 0xffff) / 32767.5f - 1;
  }

 private:
  std::uint32_t state_ = 966;  // with this number the two who open the batting differ in nearly every side
};

/// `chest` tells how much broader he is than others of his height, as a share.
const Physique& kindOf(const PlayerInfo& man, float chest) {
  if (man.role == "KEEPER") return kStocky;
  if (man.role == "BATSMAN") return chest > 0.01f ? kBroad : chest < -0.01f ? kLean : kCompact;
  if (man.bowlerAbility && man.bowlerAbility->isSpinBowler) return chest > 0 ? kCompact : kSlight;
  return man.role == "BOWLER" ? kLean : kStrong;
}

}  // namespace

Physique physiqueOf(const PlayerInfo& man) {
  constexpr float kHeight = 70, kChest = 42;  // the usual ones, in inches
  constexpr float kShortest = 0.93f, kTallest = 1.085f;
  const bool isMeasured = man.height > 0 && man.chest > 0;
  const float tall = isMeasured ? man.height / kHeight : 1, wide = isMeasured ? man.chest / kChest : 1;
  Own own(man.keyName);
  Physique build = kindOf(man, wide - tall + 0.03f * own.next());
  build.neck += 0.05f * own.next();
  build.shoulders += 0.03f * own.next();
  build.chest += 0.02f * own.next();
  build.waist += 0.04f * own.next();
  build.hips += 0.02f * own.next();
  build.arms += 0.05f * own.next();
  build.legs += 0.04f * own.next();
  build.size = vec3(std::clamp(build.size.y * tall + 0.012f * own.next(), kShortest, kTallest));
  // A tall man is hardly wider than others, and neither is his head.
  const float taller = build.size.y - 1;
  for (float* part : {&build.neck, &build.chest, &build.waist, &build.hips, &build.arms, &build.legs})
    *part -= 0.6f * taller;
  build.shoulders -= 0.3f * taller;
  build.head = -0.7f * taller;
  return build;
}
