#pragma once

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// The striker's confidence in a Test match, 0.4 to 1: it caps his power and his lofted strokes.
class ConfidenceController : public engine::Single<ConfidenceController> {
 public:
  float confidence = 0;

  void SetBatsManConfidence(float value);
  void IncreaseConfidenceMeter(float delta);
  void DecreaseConfidenceMeter() { IncreaseConfidenceMeter(-0.01f); }

 private:
  void start() override { object.hide(); }

  engine::ui::Text& confidentMan = widget<engine::ui::Text>("confidentMan");
  engine::ui::Image& confidenceSlider = widget<engine::ui::Image>("confidenceSlider");
  engine::ui::Text& confidenceText = widget<engine::ui::Text>("confidenceText");
};
