#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// The three objectives of the level in play, with an icon that says how each stands.
class ObjectiveStatusController : public engine::Component {
 public:
  /// Writes the captions. `runs` is the number that the first objective names.
  void name(int runs);
  /// Sets the icons to how the objectives stand in the match.
  void mark(bool isMatchOver);
  /// Before a match: ticks the objectives that were met in the player's best try. `met` has a bit for each, the first
  /// lowest.
  void markBest(int met);

  // Each sets the icon of one objective. If several flags are true, the last one counts; if none is, the icon stays as
  // it is.
  void UpdateObjective1(bool isComplete, bool isPending, bool isFailed) { setIcon(0, isComplete, isPending, isFailed); }
  void UpdateObjective2(bool isComplete, bool isPending, bool isFailed) { setIcon(1, isComplete, isPending, isFailed); }
  void UpdateObjective3(bool isComplete, bool isPending, bool isFailed) { setIcon(2, isComplete, isPending, isFailed); }

 private:
  void setIcon(std::size_t objective, bool isComplete, bool isPending, bool isFailed);

  std::vector<Image*> icons = widgets<Image>("objectiveStatus");
  std::vector<Text*> captions = widgets<Text>("objectiveText");
  engine::ui::Sprite ObjectiveComplete{"icon/complete"}, ObjectivePending{"icon/pending"},
      objectiveNotComplete{"icon/failed"};
};
