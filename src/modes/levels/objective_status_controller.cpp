#include "modes/levels/objective_status_controller.hpp"

#include "modes/levels/level_based_manager.hpp"

ENGINE_COMPONENT(ObjectiveStatusController)

void ObjectiveStatusController::name(int runs) {
  const auto objectives = LevelBasedManager::instance->objectives(runs);
  for (std::size_t i = 0; i < objectives.size(); ++i) captions.at(i)->text = objectives[i].caption;
}

void ObjectiveStatusController::mark(bool isMatchOver) {
  using enum LevelObjective::Status;
  const auto objectives = LevelBasedManager::instance->objectives(0);
  for (std::size_t i = 0; i < objectives.size(); ++i) {
    const auto status = objectives[i].status(isMatchOver);
    setIcon(i, status == complete, status == pending, status == failed);
  }
}

void ObjectiveStatusController::markBest(int met) {
  for (std::size_t i = 0; i < icons.size(); ++i) setIcon(i, met >> i & 1, !(met >> i & 1), false);
}

void ObjectiveStatusController::setIcon(std::size_t objective, bool isComplete, bool isPending, bool isFailed) {
  engine::ui::Image& icon = *icons.at(objective);
  if (isComplete) icon.sprite = ObjectiveComplete;
  if (isPending) icon.sprite = ObjectivePending;
  if (isFailed) icon.sprite = objectiveNotComplete;
}
