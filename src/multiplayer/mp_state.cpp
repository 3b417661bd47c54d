#include "multiplayer/mp_state.hpp"

#include <array>

namespace Kova::Multiplayer {

std::string_view nameOf(MpState state) {
  static constexpr auto kNames = std::to_array<std::string_view>({"Random_Seed",
                                                                  "Team_Selected",
                                                                  "Locked",
                                                                  "Stadium_Selected",
                                                                  "Pitch_Selected",
                                                                  "Time_Of_Day_Selected",
                                                                  "Screen_Time_Left",
                                                                  "Squad_Selected",
                                                                  "Reconnect_Data",
                                                                  "Cutscene_Message",
                                                                  "Toss_Info",
                                                                  "IsBatting",
                                                                  "SelectedBatsman",
                                                                  "SelectedBowler",
                                                                  "FieldingArrangement",
                                                                  "BatsmanStraffe",
                                                                  "BatsmanRun",
                                                                  "ShotPlayed",
                                                                  "BowlerSide",
                                                                  "BallInfo",
                                                                  "BallResult",
                                                                  "BallDeliveredOnBattingSide",
                                                                  "MPLoopLength",
                                                                  "FieldingOutcome",
                                                                  "CatchOutcomes",
                                                                  "DeliveryOver",
                                                                  "FieldSetting",
                                                                  "BatterBallState",
                                                                  "LockBallSwing",
                                                                  "LockSpeedMarker",
                                                                  "UpdateBallPitchMarker",
                                                                  "OppForfeited",
                                                                  "GetBowled",
                                                                  "BallRunUpStartedAtBL",
                                                                  "BallDeliverAtBattingSide",
                                                                  "None"});
  static_assert(kNames.size() == static_cast<std::size_t>(MpState::None) + 1);
  const auto number = static_cast<std::size_t>(state);
  return number < kNames.size() ? kNames.at(number) : std::string_view();
}

}  // namespace Kova::Multiplayer
