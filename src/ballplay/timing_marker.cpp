#include "ballplay/timing_marker.hpp"

#include "ballplay/ball_information_holder.hpp"
#include "ballplay/shot_selector.hpp"
#include "core/my_math.hpp"
#include "engine/graphics/renderer.hpp"
#include "engine/time.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"

using engine::MeshRenderer;
using engine::vec4;
using Kova::Core::Common::MyMath;

engine::Ref<TimingMarker> TimingMarker::tm;

namespace {

// Depths: the track, and around the ideal one the bands.
constexpr float kStart = -7, kEnd = 7.3f;
constexpr float kIdeal = 1.25f, kChance = 2.1f, kPerfect = 0.6f;
constexpr float kWidth = 0.34f;
constexpr float kStaysFor = 1;  // seconds after the hit

void setAlpha(MeshRenderer& mesh, float alpha) {
  engine::Material& look = mesh.ownMaterial();
  vec4 colour = look.value("_BaseColor");
  colour.w = alpha;
  look.set("_BaseColor", colour);
}

void setColour(MeshRenderer& mesh, std::string_view hex) {
  const vec4 colour = MyMath::GetColorFromString(hex);
  mesh.ownMaterial().set("_BaseColor", vec4(engine::vec3(colour), 1));
}

}  // namespace

TimingMarker::TimingMarker()
    : track(bar("track", kStart, kEnd, kWidth, {0.04f, 0.08f, 0.2f, 1})),
      chanceBar(bar("chanceBar", kIdeal - kChance, kIdeal + kChance, kWidth, {0, 1, 0, 1})),
      perfectBar(bar("perfectBar", kIdeal - kPerfect, kIdeal + kPerfect, kWidth, {1, 1, 1, 1})),
      timingMarkerPointer(bar("timingMarkerPointer", kStart - 0.15f, kStart + 0.15f, kWidth * 2, {1, 1, 1, 1})) {}

MeshRenderer& TimingMarker::bar(const char* name, float from, float to, float width, vec4 colour) {
  auto& place = *new engine::Object(name, &object);
  const auto layer = static_cast<float>(object.childCount());
  place.setLocalPose({{0, 0.002f * layer, (from + to) / 2}, engine::kNoTurn, {width, 1, to - from}});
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
  const std::string& difficulty = Match::mmd->difficulty;
  perfectBar.object.setShown(difficulty != "EASY");
  setColour(chanceBar, difficulty == "EASY" ? "00FF02" : difficulty == "HARD" ? "A0CA00" : "55DD00");
  setPanel(panelAlpha);
}

void TimingMarker::update() {
  if (!Innings::instance) return;
  const auto state = Innings::instance->inningStates();
  if (state == InningStates::ballDelivered) {
    setPanel(1);
    setPointer(1);
    engine::Object& pointer = timingMarkerPointer.object;
    if (pointer.localPose().position.z > kEnd) return;
    const BallInformationHolder& ball = *BallInformationHolder::ballInfo;
    const bool hasSwung = ShotSelector::ss->maxShotScore() > 0;
    pointer.setLocalPosition(
        MyMath::setZ(pointer.localPose().position, hasSwung ? ball.ballPositionWhenSwiped.z : ball.position().z));
  }
  if (state == InningStates::ballHitTravelling) {
    countDown -= engine::time::delta();
    if (countDown < 0) setPanel(0);
  }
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
  setPanel(1);
  setPointer(0);
  engine::Object& pointer = timingMarkerPointer.object;
  pointer.setLocalPosition(MyMath::setZ(pointer.localPose().position, kStart));
}

ENGINE_COMPONENT(TimingMarker)
