#pragma once

#include <string_view>

namespace Kova::Multiplayer {

/// The kind of a message between the two devices of a realtime match. It is sent as a number.
enum class MpState : int {
  Random_Seed,
  Team_Selected,
  Locked,
  Stadium_Selected,
  Pitch_Selected,
  Time_Of_Day_Selected,
  Screen_Time_Left,
  Squad_Selected,
  Reconnect_Data,
  Cutscene_Message,
  Toss_Info,
  IsBatting,
  SelectedBatsman,
  SelectedBowler,
  FieldingArrangement,
  BatsmanStraffe,
  BatsmanRun,
  ShotPlayed,
  BowlerSide,
  BallInfo,
  BallResult,
  BallDeliveredOnBattingSide,
  MPLoopLength,
  FieldingOutcome,
  CatchOutcomes,
  DeliveryOver,
  FieldSetting,
  BatterBallState,
  LockBallSwing,
  LockSpeedMarker,
  UpdateBallPitchMarker,
  OppForfeited,
  GetBowled,
  BallRunUpStartedAtBL,
  BallDeliverAtBattingSide,
  None,
};

/// The name of a kind, for logs; empty for an invalid number.
std::string_view nameOf(MpState state);

}  // namespace Kova::Multiplayer
