#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Shown beside the score during a level: the overs that are left, and how the objectives stand.
class LevelPanel : public engine::Component {
 private:
  void start() override;
  void show();

  engine::ui::Widget& lbModePanel = widget<engine::ui::Widget>("lbModePanel");
  engine::ui::Text& overRemaining = widget<engine::ui::Text>("overRemaining");
};
