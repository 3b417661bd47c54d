#include "devtools/set_shot_frame.hpp"

#include <fmt/format.h>

#include "ballplay/batting/shot_system_lib.hpp"
#include "core/debugging/my_debug.hpp"
#include "engine/json.hpp"
#include "engine/scene.hpp"
#include "fielding/an_hash.hpp"
#include "multiplayer/match_records.hpp"

using Kova::Core::BattingSystem::BattingAnHash;
using Kova::Core::BattingSystem::ShotSystemLib;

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
  defaultSpeedMultiplier =
      ShotSystemLib::GetRequiredAnimSpeedBattingV2(defaultSpeedMultiplier, timeToReachPerfectFrame, ballTimeToReach);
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
