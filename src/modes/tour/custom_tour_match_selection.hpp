#pragma once

#include "engine/component.hpp"
#include "engine/ui/lists.hpp"

/// Lists the matches of the selected series, and its trophy.
class CustomTourMatchSelection : public engine::Component {
 public:
  void InitializeList();

 private:
  void ClearOldElement();
  void addMatch(int index);
  void addTrophy();

  engine::ui::Scroll& scrollContent = widget<engine::ui::Scroll>("matches");
  engine::ui::Text& screenTitle = widget<engine::ui::Text>("title");
  engine::ui::Widget& deleteButton = widget<engine::ui::Widget>("deleteButton");
};
