#include "fielding/wk_stumping_action.hpp"

#include "ballplay/batting/batting_manager.hpp"
#include "engine/random.hpp"

using engine::vec3;

// clang-format off
const WK_StumpingAction WK_StumpingAction::StumpToLeftShort {{ 0.15f, 0.50f, -0.2f}, "WK_LeftShort_RecieveAndStump",  "WicketKeeper Machine.leftShortDistanceStumping",  1,  10, 0.199f};
const WK_StumpingAction WK_StumpingAction::StumpToLeftLong  {{ 0.40f, 0.50f, -0.2f}, "WK_LeftLong_RecieveAndStump",   "WicketKeeper Machine.leftLongDistanceStumping",   2,  10, 0.375f};
const WK_StumpingAction WK_StumpingAction::StumpToRightShort{{-0.15f, 0.50f, -0.4f}, "WK_RightShort_RecieveAndStump", "WicketKeeper Machine.rightShortDistanceStumping", 3, -10, 0.199f};
const WK_StumpingAction WK_StumpingAction::StumpToRightLong {{-0.40f, 0.75f, -0.8f}, "WK_RightLong_RecieveAndStump",  "WicketKeeper Machine.rightLongDistanceStumping",  4, -10, 0.250f};
// clang-format on

const std::array<const WK_StumpingAction*, 2> WK_StumpingAction::actions{&StumpToRightLong, &StumpToRightShort};
const WK_StumpingAction* WK_StumpingAction::cachedStumpingAction = nullptr;

void WK_StumpingAction::generateRandomStumpingAction() {
  cachedStumpingAction =
      actions[static_cast<std::size_t>(engine::matchRandom().range(0, static_cast<int>(actions.size())))];
}

vec3 WK_StumpingAction::getKeeperPositionForStumping(vec3 wicketPosition, vec3 throwingFrom) const {
  // The receiver stands behind the stumps, a little beside the line of the throw.
  return wicketPosition +
         engine::euler({0, keeperOffsetFromWicket, 0}) * engine::unit(wicketPosition - throwingFrom) * 0.7f;
}

vec3 WK_StumpingAction::getHandPosition(vec3 wicketPosition, vec3 throwingFrom) const {
  const vec3 receiver = getKeeperPositionForStumping(wicketPosition, throwingFrom);
  const vec3 hand = BattingManager::bm->takingRun ? deltaRootPosToHand : vec3(0, 0.7f, -0.35f);
  return receiver + engine::lookRotation(receiver - throwingFrom) * hand;
}
