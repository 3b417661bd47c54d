#pragma once

#include <string>

#include "ballplay/bowling/stick_bowling.hpp"
#include "engine/json.hpp"

namespace Kova::Multiplayer {

/// What the batting side of a realtime match is told of a delivery once its kind is chosen.
struct MPRealtimeBallInfo {
  int BD = 0;
  std::string deliveryName;
  int greenMarkerXPos = 0;
  int turnSide = 0;
  float greenzoneWidth = 0;
  FIELDS(BD, deliveryName, greenMarkerXPos, turnSide, greenzoneWidth)
};

}  // namespace Kova::Multiplayer

/// Bowling in a realtime match: the bowler's steps go to the other device, and he has 20 seconds for them. The batting
/// side's screen shows each.
class RealtimeBowling : public engine::Component {
 public:
  using SliderType = StickBowling::SliderType;

  // Called on the bowling side's device.
  void startTimeLimits();
  void tellDelivery(Kova::Core::Common::BallDelivery delivery, SliderType turn, float greenAt, float greenWidth);
  void tellTurn(float value);
  void tellPlace(engine::vec3 marker);
  void tellBall(const Kova::Core::BowlingSystem::BallDeliveryOutcome& ball, float speedMarker);

  // Called on the batting side's device. Texts come from the peer; one that makes no sense is ignored.
  void awaitBowler();
  void UpdateBattingClientBowlingUI(const std::string& ballInfo);
  void SetBallSwing(const std::string& value);
  void SetSpeedMarkerAndHideTheUIs(const std::string& markerX);
  void SetBallBounceMarker(const std::string& place);

 private:
  void chooseDeliveryInTime();
  void chooseSwingInTime();

  StickBowling& stick = object.component<StickBowling>();
  float timesinceLastUpdate = 0;
};
