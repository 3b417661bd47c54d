#include "ballplay/timing_marker.hpp"

#include "ballplay/ball_information_holder.hpp"
#include "ballplay/shot_selector.hpp"
#include "core/my_math.hpp"
#include "engine/graphics/renderer.hpp"
#include "engine/time.hpp"
#include "match/in_play.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"

using engine::MeshRenderer;
using engine::vec4;
using Kova::Core::Common::MyMath;

engine::Ref<TimingMarker> TimingMarker::tm;

namespace {

// The track, from the ball's release to where it is too late.
constexpr float kStart = -7, kEnd = 7.3f, kWidth = 0.34f;
constexpr float kStaysFor = 1;  // seconds after the hit

void setAlpha(MeshRenderer& mesh, float alpha) {
  engine::Material& look = mesh.ownMaterial();
  vec4 colour = look.value("_BaseColor");
  colour.w = alpha;
  look.set("_BaseColor", colour);
}

/// Lies along the track between two depths.
void span(MeshRenderer& mesh, float from, float to) {
  engine::Pose place = mesh.object.localPose();
  place.position.z = (from + to) / 2;
  place.scale.z = to - from;
  mesh.object.setLocalPose(place);
}

/// Covers the depths at which a stroke is timed at least so well.
void cover(MeshRenderer& mesh, float timing) {
  constexpr float kStep = 0.05f, kMost = 4;
  // Under the stick an earlier stroke is over before the ball comes.
  const float earliest = Match::mmd->HasJoyStickControl() ? -1 : kStart;
  float way = 0;
  while (way < kMost && ball().timingAt(ball().idealZ + way + kStep) >= timing) way += kStep;
  span(mesh, std::max(earliest, ball().idealZ - way), ball().idealZ + way);
}

void setColour(MeshRenderer& mesh, std::string_view hex) {
  const vec4 colour = MyMath::GetColorFromString(hex);
  mesh.ownMaterial().set("_BaseColor", vec4(engine::vec3(colour), 1));
}

}  // namespace

TimingMarker::TimingMarker()
    : track(bar("track", kWidth, {0.04f, 0.08f, 0.2f, 1})),
      chanceBar(bar("chanceBar", kWidth, {1, 0.55f, 0.1f, 1})),
      perfectBar(bar("perfectBar", kWidth, {1, 1, 1, 1})),
      timingMarkerPointer(bar("timingMarkerPointer", kWidth * 2, {1, 1, 1, 1})) {
  span(track, kStart, kEnd);
  span(timingMarkerPointer, kStart - 0.15f, kStart + 0.15f);
}

MeshRenderer& TimingMarker::bar(const char* name, float width, vec4 colour) {
  auto& place = *new engine::Object(name, &object);
  const auto layer = static_cast<float>(object.childCount());
  place.setLocalPose({{0, 0.002f * layer, 0}, engine::kNoTurn, {width, 1, 1}});
  auto& mesh = place.add<MeshRenderer>(engine::findMesh("ground_quad"), engine::findMaterial("timing_meter"));
  mesh.castsShadow = false;
  mesh.ownMaterial().set("_BaseColor", colour);
  return mesh;
}

void TimingMarker::wake() {
  tm = this;
  setPointer(0);
  setPanel(0);
}

void TimingMarker::start() {
  object.setShown(!Match::mmd->isWatched);
  const std::string& difficulty = Match::mmd->difficulty;
  if (difficulty == "EASY") setColour(chanceBar, "00FF02");
  if (difficulty == "MEDIUM") setColour(perfectBar, "55DD00");
  if (difficulty == "HARD") setColour(perfectBar, "A0CA00");
  perfectBar.object.setShown(difficulty != "EASY");
  setPanel(panelAlpha);
}

void TimingMarker::update() {
  if (!Innings::instance) return;
  const auto state = Innings::instance->inningStates();
  // He may still change his power.
  if (state == InningStates::bowlerRuning && !Innings::instance->isAIBatting) fitBars();
  if (state == InningStates::ballDelivered) {
    setPanel(1);
    setPointer(1);
    engine::Object& pointer = timingMarkerPointer.object;
    if (pointer.localPose().position.z > kEnd) return;
    const bool hasSwung = ShotSelector::ss->maxShotScore() > 0;
    pointer.setLocalPosition(
        MyMath::setZ(pointer.localPose().position, hasSwung ? ball().ballPositionWhenSwiped.z : ball().position().z));
  }
  if (state == InningStates::ballHitTravelling) {
    countDown -= engine::time::delta();
    if (countDown < 0) setPanel(0);
  }
}

void TimingMarker::fitBars() {
  cover(chanceBar, 0.6f);
  cover(perfectBar, 1);
}

void TimingMarker::setPanel(float alpha) {
  constexpr float kTrack = 0.55f, kChanceBar = 0.8f;
  panelAlpha = alpha;
  setAlpha(track, alpha * kTrack);
  setAlpha(chanceBar, alpha * kChanceBar);
  setAlpha(perfectBar, alpha);
  setAlpha(timingMarkerPointer, alpha * pointerAlpha);
}

void TimingMarker::setPointer(float alpha) {
  pointerAlpha = alpha;
  setAlpha(timingMarkerPointer, panelAlpha * alpha);
}

void TimingMarker::beginState() {
  setPanel(0);
  countDown = kStaysFor;
}

void TimingMarker::bowlerRunningState() {
  fitBars();
  setPanel(1);
  setPointer(0);
  engine::Object& pointer = timingMarkerPointer.object;
  pointer.setLocalPosition(MyMath::setZ(pointer.localPose().position, kStart));
}

ENGINE_COMPONENT(TimingMarker)
