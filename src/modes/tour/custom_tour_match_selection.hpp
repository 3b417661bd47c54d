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

  Scroll& scrollContent = widget<Scroll>("matches");
  Text& screenTitle = widget<Text>("title");
  Widget& deleteButton = widget<Widget>("deleteButton");
};
