#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Shown beside the score during a level: the overs that are left, and how the objectives stand.
class LevelPanel : public engine::Component {
 private:
  void start() override;
  void show();

  Widget& lbModePanel = widget<Widget>("lbModePanel");
  Text& overRemaining = widget<Text>("overRemaining");
};
