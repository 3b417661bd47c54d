#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/global.hpp"
#include "multiplayer/match_records.hpp"

namespace Kova::Core::Common {
struct BallChar;
}
namespace Kova::Core::FieldingSystem {
struct CatchCalculationsOutputs;
struct FieldingCalculationsOutputs;
}  // namespace Kova::Core::FieldingSystem

namespace Kova::Multiplayer {

/// Exchanges the events of each ball with the other device. Nothing is sent, nothing arrives.
class MpMatchDataHandler {
 public:
  static inline engine::Global<MpMatchDataHandler> instance;

  // Of the current ball; none until they are known.
  std::shared_ptr<MpBallData> currentBallData;
  std::shared_ptr<MpShotData> currentShotData;
  std::shared_ptr<Core::Common::BallChar> ballChar;

  bool isBallDeliveried = false;
  bool ballDeliveredOnBattingClient = false;
  bool loopInturrupted = false;
  bool DeliveryFinished = false;
  /// The physics time at which this device reached the umpire; below 0 until then.
  float UmpireCutsceneReached = -1;
  /// What the batting device found out about the struck ball.
  std::shared_ptr<Core::FieldingSystem::CatchCalculationsOutputs> catchCalculationsOutputs;
  std::shared_ptr<Core::FieldingSystem::FieldingCalculationsOutputs> fieldingCalculationsOutputs;
  /// Key of the last catcher or first fielder.
  std::string closestP;

  void StartImplementingOpponentBatting() {}
  void RefreshBall() {}
  void SendBallLoopResult() {}
  void SendLoopLength() {}
  void SendFakeBowledData() {}
  void SendBowlerSide(bool /*left*/) {}
  void SendFieldingArrangement() {}
  void SendNextBallInfo(const auto& /*outcome*/) {}
  void SendRun(MPBattingActionTimeData::BattingAction /*action*/) {}
  void SendShotData(const std::shared_ptr<MpShotData>& shot) { currentShotData = shot; }
  void SendStaffing(bool /*left*/) {}
  void SendCatchOutcome(const auto& /*outcome*/) {}
  void SendFieldingOutCome(const auto& /*outcome*/) {}
};

}  // namespace Kova::Multiplayer
