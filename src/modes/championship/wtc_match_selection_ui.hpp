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

  Scroll& scrollContent = widget<Scroll>("matches");
  Text& screenTitle = widget<Text>("title");
  Widget& resetSeriesButton = widget<Widget>("resetSeriesButton");
};
