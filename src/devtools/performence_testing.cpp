#include "devtools/performence_testing.hpp"

#include <algorithm>

#include "core/debugging/my_debug.hpp"
#include "devtools/animator_speed_reporter.hpp"
#include "engine/graphics/crowd.hpp"
#include "engine/graphics/quality.hpp"
#include "engine/graphics/renderer.hpp"
#include "engine/time.hpp"
#include "engine/ui/painter.hpp"
#include "fielding/player.hpp"
#include "match/innings/innings.hpp"
#include "match/match.hpp"
#include "teams/team.hpp"

ENGINE_COMPONENT(PerformenceTesting, ACTIONS(toggleGraph, enablelegUmpire, disableLegUmpire, activeScreen, hideScreen,
                                             resFull, resHalf, resQuarter, removeStadium, addStadium, removeCrowd,
                                             addCrowd, removeSaveMode, addSaveMode, changeShader))

namespace {

constexpr const char* kLit = "figure";
constexpr const char* kUnlit = "flat";

// Colours of the theme: for frames that take longer than a 60th of a second, and for all others.
constexpr const char* kSlow = "red";
constexpr const char* kInTime = "green";

}  // namespace

void FrameGraph::add(float seconds) {
  frames_[next_] = seconds;
  next_ = (next_ + 1) % frames_.size();
}

/// Draws the bars. The full height stands for a twentieth of a second.
void FrameGraph::draw(engine::ui::Painter& painter, const engine::ui::Rect& own) const {
  const engine::ui::Colour slow = engine::ui::colour(kSlow), inTime = engine::ui::colour(kInTime);
  const float width = own.size.x / static_cast<float>(frames_.size());
  for (std::size_t i = 0; i < frames_.size(); ++i) {
    const float seconds = frames_[(next_ + i) % frames_.size()];
    const float height = own.size.y * std::min(seconds * 20, 1.0f);
    const engine::vec2 at = own.at + engine::vec2(width * static_cast<float>(i), own.size.y - height);
    painter.box({at, {width, height}}, seconds > 1.1f * engine::time::kFrame ? slow : inTime);
  }
}

void PerformenceTesting::wake() { object.keepAcrossScenes(); }

void PerformenceTesting::update() {
  const double now = engine::time::wallSeconds();
  if (graphPlace.isShown()) graph.add(static_cast<float>(now - lastFrame));
  lastFrame = now;
  speed.text = object.component<AnimatorSpeedReporter>().animatorSpeedString;
}

void PerformenceTesting::toggleGraph() { graphPlace.setShown(!graphPlace.isShown()); }

void PerformenceTesting::enablelegUmpire() {
  MyDebug::_log("Leg Umpire Enable");
  enableLegUmpire = true;
}
void PerformenceTesting::disableLegUmpire() {
  MyDebug::_log("Leg Umpire Disable");
  enableLegUmpire = false;
}

void PerformenceTesting::resFull() { engine::setQualityLevel(0); }
void PerformenceTesting::resHalf() { engine::setQualityLevel(1); }
void PerformenceTesting::resQuarter() { engine::setQualityLevel(2); }
void PerformenceTesting::showStadium(bool shown) {
  if (!stadium) stadium = engine::findObject("stadium");
  if (stadium) stadium->setShown(shown);
}
void PerformenceTesting::showCrowd(bool shown) {
  if (!stadium) stadium = engine::findObject("stadium");
  if (!stadium) return;
  for (engine::CrowdRenderer* people : stadium->allBelow<engine::CrowdRenderer>()) people->setEnabled(shown);
}

void PerformenceTesting::changeShader() {
  Player* const batsman = AnimatorSpeedReporter::currentBatsman();
  if (!batsman) return;
  for (engine::SkinnedRenderer* part : batsman->object.allBelow<engine::SkinnedRenderer>())
    for (int i = 0; i < std::ssize(part->materials); ++i) {
      if (!part->materials[static_cast<std::size_t>(i)]) continue;
      std::string& shader = part->ownMaterial(i).shader;
      shader = shader == kLit ? kUnlit : kLit;
    }
}
