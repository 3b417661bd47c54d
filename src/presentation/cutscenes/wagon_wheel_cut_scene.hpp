#pragma once

#include <vector>

#include "engine/single.hpp"
#include "presentation/cutscenes/cut_scene.hpp"
#include "presentation/cutscenes/delivery_line.hpp"

/// Shows the lines of the balls that were struck in the over before the current one. No code of the queue leads to it.
class WagonWheelCutScene : public engine::Single<WagonWheelCutScene, CutScene> {
 public:
  bool WagonWheelRunning = false;

  /// Draws the lines, one after the other. Draws nothing before an innings has had an over.
  void ShowWagonWheel();

  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;
  void resetCutscene() override;

 private:
  void start() override { ShowWagonWheel(); }
  engine::Routine drawOver(std::vector<DeliveryLine::Ball> balls);
  engine::Routine drawLine(DeliveryLine& line);

  engine::Object& cam = anchor("cam");
  engine::Object& Canvas = anchor("Canvas");
  std::vector<DeliveryLine*> lr;
};
