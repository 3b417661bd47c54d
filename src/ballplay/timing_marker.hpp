#pragma once

#include "engine/maths.hpp"
#include "engine/single.hpp"

namespace engine {
class MeshRenderer;
}
namespace engine::ui {
class Slider;
}

/// Beside the pitch, a band that the ball should be passing when the batsman swings. A pointer runs along with the ball
/// and stays where the stroke came, so that he sees how early or late he was.
class TimingMarker : public engine::Single<TimingMarker> {
 public:
  static inline engine::Ref<TimingMarker>& tm = instance;

  /// While other controls are tried out, a slider on the screen tells the timing after the hit instead.
  bool newSystem = false;

  TimingMarker();

  // The innings, ball by ball.
  void beginState();
  void bowlerRunningState();
  void UmpireState() { hideMeter(); }

 private:
  void wake() override;
  void start() override;
  void update() override;

  engine::MeshRenderer& bar(const char* name, float width, engine::vec4 colour);
  /// To where a stroke has a chance, and where it is good.
  void fitBars();
  void followBall();
  void countDownAfterHit();
  void hideMeter();
  /// Opacity of all, and of the pointer on top of that.
  void setPanel(float alpha);
  void setPointer(float alpha);

  engine::MeshRenderer& track;
  engine::MeshRenderer& chanceBar;
  engine::MeshRenderer& perfectBar;
  engine::MeshRenderer& timingMarkerPointer;
  engine::Ref<engine::ui::Slider> timingMarker_new;
  float panelAlpha = 0;
  float pointerAlpha = 0;
  float countDown = 1;
};
