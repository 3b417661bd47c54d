#pragma once

#include <string>

#include "ballplay/ball_delivery.hpp"
#include "engine/component.hpp"

/// The screen from which the user bowls, and which shows what the computer bowls.
class BowlingControlUIHandler : public engine::Component {
 public:
  static engine::Ref<BowlingControlUIHandler> instance;

  Kova::Core::BowlingSystem::BallDeliveryOutcome buI;  // the user's choice
  Kova::Core::Common::BallDelivery ballDelivery = Kova::Core::Common::BallDelivery::STR;
  float deviation = 0;
  float speed = 0;  // km/h
  engine::vec3 bouncePos{0};
  bool canAIStrafe = false;
  bool PerfectOver = false;

  // The innings, ball by ball.
  void ShowBowlingUI();
  void updateBowlingUI();
  void UpdateBowlerRunningState();
  void HideControls();
  void HidePitchMarkings();
  void resetBowlingUIForDeclare();
  /// The swipe controls are fully shown.
  bool IsBowlingUIShown() const;

  const Kova::Core::BowlingSystem::BallDeliveryOutcome& GetUIInputsForNextBall();
  void SetBowlingInputsAI(engine::vec3 bounceAt, float ballSpeed, float spinSwing,
                          Kova::Core::Common::BallDelivery delivery, Kova::Core::BowlingSystem::PitchLength length);

  void ForcePerfectBalls();
  void ShowUserBowlingUI();
  void DisableJoystick();
  void updateBallImage();

  // Buttons.
  void rightSideSelectedBtn(bool pressed);
  void leftSideSelectedBtn(bool pressed);
  void spinSwingSelectionBtn();
  void OnClickOk();
  void OnSwingValueChange(float value);
  void OnSwingPointerDown();
  void OnSwingPointerUp();
  void MoveToStage2(Kova::Core::Common::BallDelivery delivery);

  // The bowler's steps as the batting side of a realtime match sees them. Texts come from the peer.
  void UpdateBattingClientBowlingUI(const std::string& ballInfo);
  void SetBallSwing(const std::string& value);
  void SetSpeedMarkerAndHideTheUIs(const std::string& markerX);
  void SetBallBounceMarker(const std::string& place);
};
