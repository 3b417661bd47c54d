#pragma once

#include <array>
#include <string_view>

#include "engine/maths.hpp"

/// How keeper or bowler take a throw and break the stumps. Offsets are in the receiver's frame, times in seconds.
struct WK_StumpingAction {
  engine::vec3 deltaRootPosToHand{0};
  std::string_view animationTrigger;
  std::string_view stateNameInAimator;
  int stumpingAnimationNumber = 0;
  float keeperOffsetFromWicket = 0;  // degrees
  float triggerAnimationLT = 0;

  static const WK_StumpingAction StumpToLeftShort, StumpToLeftLong, StumpToRightShort, StumpToRightLong;
  /// The actions from which `generateRandomStumpingAction` chooses.
  static const std::array<const WK_StumpingAction*, 2> actions;
  /// The action for the throw in the air.
  static const WK_StumpingAction* cachedStumpingAction;

  static void generateRandomStumpingAction();
  engine::vec3 getKeeperPositionForStumping(engine::vec3 wicketPosition, engine::vec3 throwingFrom) const;
  /// Where the receiver's hands will be.
  engine::vec3 getHandPosition(engine::vec3 wicketPosition, engine::vec3 throwingFrom) const;
};
