#pragma once

#include <string_view>
#include <vector>

#include "ballplay/shot_base.hpp"

namespace Kova::Core::BattingSystem {

/// All strokes; chooses the one that answers an input best and can meet the ball.
class ShotSystemLib : public engine::Component {
 public:
  static engine::Ref<ShotSystemLib> instance;
  /// Score of the chosen stroke: above 0 the bat may meet the ball, -5 after the hit, -1 before the next choice.
  static float maxShotScore;

  std::vector<ShotBase*> allShots;
  engine::Ref<ShotBase> forceShot;

  /// Null where no stroke answers.
  ShotBase* GetSelectedShot(const ShotCalculationInputs& inputs);
  ShotBase* GetSelectedShotJoyStick(const ShotCalculationInputs& inputs);
  ShotBase* GetShotFromName(std::string_view name) const;
  void SetForceShot(ShotBase* shot);

  static float GetRequiredAnimSpeedBattingV2(float oldSpeed, float oldTime, float newTime) {
    return oldSpeed * oldTime / newTime;
  }

 private:
  void start() override;
  void destroyed() override;
};

}  // namespace Kova::Core::BattingSystem
