#pragma once

#include <string>

#include "engine/component.hpp"
#include "shell/button_layout.hpp"

/// Places buttons by a layout that the scene file brings along, `layout="{...}"`, whatever the configuration says.
class MainMenuButtonsPosition : public engine::Component {
 public:
  void SetButtonsPositions();
  /// Takes the built-in layout.
  void Init();

 private:
  void configure(const engine::Attributes& attributes) override;
  void start() override { SetButtonsPositions(); }

  ButtonLayout buttonsIndex;
};
