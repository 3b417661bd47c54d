#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/single.hpp"
#include "fielding/field_arrangement.hpp"

namespace Kova::Core::Common {
struct BallChar;
struct PlayerData;
}  // namespace Kova::Core::Common

namespace Kova::Core::FieldingSystem {

/// Chooses the computer's field: by bowler, format and power play, or by where the batsman has been hitting.
class FieldArrangementSelector : public engine::Single<FieldArrangementSelector> {
 public:
  using Pool = std::vector<engine::Ref<FieldArrangement>>;

  /// The fields of the `FieldManager`: an index means the same field in both.
  Pool fieldArrangements;

  int getFieldingArrangementIndex(const Common::PlayerData& selectedBowler, bool isTestMode, int activeIndex) const;
  int getFieldingArrangementIndexConditional(const std::vector<std::shared_ptr<Common::BallChar>>& balls,
                                             engine::vec3 batsmanPos, bool isTestMode, int activeIndex) const;
  /// Fills `Arrangements` with the format's fields: first the `i` fields that the power play allows now, then the
  /// others.
  void getValidFieldingArrangement(bool isTestMode, Pool& Arrangements, int& i) const;

 private:
  void start() override;
  const Pool& allowedNow() const;

  std::array<Pool, 3> FAbyBowlerType;
  std::array<Pool, 6> FAbyDirectionsType;
  std::array<Pool, 2> FAbyMatchFormat;
  std::array<Pool, 4> FAbyPowerPlay;
};

}  // namespace Kova::Core::FieldingSystem
