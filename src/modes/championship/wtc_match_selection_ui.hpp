#pragma once

#include "engine/component.hpp"
#include "engine/ui/lists.hpp"

/// Lists the matches of the selected series, and the result of the series once it is over.
class WTCMatchSelectionUI : public engine::Component {
 public:
  void GenerateMatchList();

 private:
  void ClearOldElement();
  void addMatch(int index);
  void InstantiateWinningCard();

  engine::ui::Scroll& scrollContent = widget<engine::ui::Scroll>("matches");
  engine::ui::Text& screenTitle = widget<engine::ui::Text>("title");
  engine::ui::Widget& resetSeriesButton = widget<engine::ui::Widget>("resetSeriesButton");
};
