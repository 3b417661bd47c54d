#pragma once

/// The score bar over a running match. Nothing shows yet.
class GameHUD {
 public:
  static GameHUD* instance;

  void showGameHUD() {}
  void setHUDScore() {}
  void runRateAndTarget() {}
  void SetMiniProfiles() {}
  void ShowMiniProfiles(bool /*show*/) {}
  void UpdatePowerPlayStatus(bool /*isOdi*/) {}
  void ShowSixDistanceMeter() {}
  void HideSixDistanceMeter() {}
  void StartTimer(bool /*scalable*/, float /*seconds*/) {}
  void StopTimer() {}

  // The message line.
  void matchEntryMsg() {}
  void updateHUDMsgBowlerWaiting() {}
  void updateHUDMsgBowlerRunning() {}
  void updateHUDMsgBallDelivered() {}
  void updateBallHitTravelling() {}
  void updateHUDMsgBallReturningBack() {}
  void updateHUDUmpireDecision(const auto& /*ballChar*/) {}
};
inline GameHUD* GameHUD::instance = new GameHUD;
