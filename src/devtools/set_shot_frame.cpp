#include <fmt/format.h>
#include <string>
#include <vector>

#include "ballplay/batting/shot_base.hpp"
#include "ballplay/batting/shot_system_lib.hpp"
#include "core/debugging/my_debug.hpp"
#include "engine/animation/animator.hpp"
#include "engine/json.hpp"
#include "engine/scene.hpp"
#include "engine/time.hpp"
#include "engine/ui/controls.hpp"
#include "fielding/an_hash.hpp"
#include "multiplayer/match_records.hpp"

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

using Kova::Core::BattingSystem::BattingAnHash;

ENGINE_COMPONENT(SetShotFrame, ACTIONS(hit, choose, changeSpeed, leave))

void SetShotFrame::start() {
  BattingAnHash::initialise();
  using Messages = std::vector<Kova::Multiplayer::MpDataItem>;
  for (const auto& [text, state] : engine::json::read<Messages>(data).value_or(Messages()))
    MyDebug::_log("Sending data from pool  :: ", text + "   state :: " + std::string(nameOf(state)));
  shots = Kova::Core::BattingSystem::makeShots(anchor("mark"));
  choose(0);
}

void SetShotFrame::choose(int step) {
  const int count = static_cast<int>(shots.size());
  chosen = (chosen + step + count) % count;
  const auto& shot = *shots.at(static_cast<std::size_t>(chosen));
  shotNumber = shot.shotNumber;
  totalTime = shot.data.animationDuration;
  normalizedTimeTilPerfectFrame = shot.data.perfectFrameNormalizedTime;
  defaultSpeedMultiplier = shot.data.defspeedMultiplier;
  shotName.text = shot.shotName;
  showSettings();
}

void SetShotFrame::changeSpeed(float factor) {
  defaultSpeedMultiplier *= factor;
  showSettings();
}

void SetShotFrame::showSettings() {
  settings.text = fmt::format("{:.2f} s at speed 1, plays at {:.2f}\nbat and ball meet at {:.0f} %", totalTime,
                              defaultSpeedMultiplier, normalizedTimeTilPerfectFrame);
}

void SetShotFrame::hit() {
  hitStarted = true;
  const auto clipTime = [this] { return totalTime / defaultSpeedMultiplier; };
  const auto perfectFrame = [&] { return normalizedTimeTilPerfectFrame / 100 * clipTime(); };
  MyDebug::_log("Original length ", totalTime);
  MyDebug::_log("Total Time in beginning ", clipTime());
  timeToReachPerfectFrame = perfectFrame();
  MyDebug::_log("time to reach perfect frame ", timeToReachPerfectFrame);

  // The ball arrives at exactly that moment, so that the stroke keeps its normal speed.
  ballTimeToReach = timeToReachPerfectFrame;
  defaultSpeedMultiplier = Kova::Core::BattingSystem::ShotSystemLib::GetRequiredAnimSpeedBattingV2(
      defaultSpeedMultiplier, timeToReachPerfectFrame, ballTimeToReach);
  frozen.release();
  timeToReachPerfectFrame = perfectFrame();
  MyDebug::_log("speedTonewSpeed ", defaultSpeedMultiplier);
  MyDebug::_log("New time to whole animation ", clipTime());
  MyDebug::_log("NEW timeToReachPerfectFrame :: ", timeToReachPerfectFrame);

  animator.setFloat(AnHash::ShotAnimSpeed, defaultSpeedMultiplier);
  animator.setInt(BattingAnHash::hitShotNumber, shotNumber);
  animator.setTrigger(BattingAnHash::hitShot);
  deltatime = 0;
}

void SetShotFrame::update() {
  if (!hitStarted) return;
  deltatime += engine::time::delta();
  if (deltatime <= timeToReachPerfectFrame) return;
  frozen = engine::time::Hold("perfect frame");
  hitStarted = false;
  const engine::AnimatorState state = animator.state();
  MyDebug::_log("normalised time ", state.time);
  MyDebug::_log("length ", state.length);
}

void SetShotFrame::leave() { engine::loadScene("devtools").open(); }
