#pragma once

#include <string>
#include <vector>

#include "ballplay/batting/shot_base.hpp"
#include "engine/animation/animator.hpp"
#include "engine/time.hpp"
#include "engine/ui/controls.hpp"

/// Plays a stroke and stops it at the moment at which the bat should meet the ball.
class SetShotFrame : public engine::Component {
 public:
  /// Some messages of a realtime match, as a list of `MpDataItem`.
  std::string data = R"([{"data":"False","state":18},{"data":"0.4,3.2","state":30},)"
                     R"({"data":"62.5","state":29},{"data":"","state":21}])";
  float normalizedTimeTilPerfectFrame = 50;  // percent of the clip
  float totalTime = 1;                       // seconds, at speed 1
  float defaultSpeedMultiplier = 1;
  int shotNumber = 0;
  float ballTimeToReach = 0.5f;

  void hit();
  /// Shows the settings of the next or previous stroke.
  void choose(int step);
  void changeSpeed(float factor);
  void leave();

 private:
  void start() override;
  void update() override;
  void showSettings();

  engine::Animator& animator = *anchor("testBatsman").getBelow<engine::Animator>();
  std::vector<Kova::Core::BattingSystem::ShotBase*> shots;
  int chosen = 0;

  bool hitStarted = false;
  float timeToReachPerfectFrame = 0, deltatime = 0;
  engine::time::Hold frozen;

  Text& shotName = widget<Text>("shotName");
  Text& settings = widget<Text>("settings");
};
