#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// The three objectives of the level in play, with an icon that says how each stands.
class ObjectiveStatusController : public engine::Component {
 public:
  /// `runs`: how many the first one names.
  void name(int runs);
  void mark(bool isMatchOver);
  /// Before a match: ticks those that the player's best try has met. `met`: a bit for each.
  void markBest(int met);

  // The last one that is true counts; where none is, the icon stays.
  void UpdateObjective1(bool isComplete, bool isPending, bool isFailed) { setIcon(0, isComplete, isPending, isFailed); }
  void UpdateObjective2(bool isComplete, bool isPending, bool isFailed) { setIcon(1, isComplete, isPending, isFailed); }
  void UpdateObjective3(bool isComplete, bool isPending, bool isFailed) { setIcon(2, isComplete, isPending, isFailed); }

 private:
  void setIcon(std::size_t objective, bool isComplete, bool isPending, bool isFailed);

  std::vector<engine::ui::Image*> icons = widgets<engine::ui::Image>("objectiveStatus");
  std::vector<engine::ui::Text*> captions = widgets<engine::ui::Text>("objectiveText");
  engine::ui::Sprite ObjectiveComplete{"icon/complete"}, ObjectivePending{"icon/pending"},
      objectiveNotComplete{"icon/failed"};
};
