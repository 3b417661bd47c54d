#include "shell/widgets/horizontal_buttons_layout.hpp"

#include <algorithm>

#include "core/game_utility.hpp"
#include "engine/at.hpp"
#include "engine/look_up.hpp"
#include "shell/widgets/widgets_below.hpp"

using engine::ui::Button;

ENGINE_COMPONENT(HorizontalButtonsLayout)

HorizontalButtonsLayout::HorizontalButtonsLayout() : clickableObjects(widgetsBelow<Button>(object)) {}

void HorizontalButtonsLayout::setLayout(int count, Action onSelected) {
  childCount = count;
  onSelectedAction = std::move(onSelected);
  for (int i = 0; i < std::ssize(clickableObjects); ++i) {
    Button& button = *engine::at(clickableObjects, i);
    button.setShown(i < count);
    button.selected = false;
    if (i >= count) continue;
    button.interactable = button.touchable = true;
    button.pressed.clear();
    button.pressed.join(*this, [this, i] { ButtonClick(i); });
  }
}

void HorizontalButtonsLayout::setLayout(const std::vector<std::string>& labels, Action onSelected) {
  setLayout(static_cast<int>(labels.size()), std::move(onSelected));
  for (std::size_t i = 0; i < std::min(labels.size(), clickableObjects.size()); ++i)
    clickableObjects[i]->text = labels[i];
}

void HorizontalButtonsLayout::setLayout(const std::vector<int>& numbers, Action onSelected) {
  setLayout(engine::eachOf(numbers, [](int number) { return std::to_string(number); }), std::move(onSelected));
}

void HorizontalButtonsLayout::setLayout(Action onSelected) {
  setLayout(static_cast<int>(clickableObjects.size()), std::move(onSelected));
}

void HorizontalButtonsLayout::ButtonClick(int value) {
  if (value < 0 || value >= std::ssize(clickableObjects)) return;
  GameUtility::playButtonSound();
  for (Button* button : clickableObjects) button->selected = false;
  engine::at(clickableObjects, value)->selected = true;
  selectionChanged.raise();
  if (onSelectedAction) onSelectedAction(value);
}

void HorizontalButtonsLayout::setText(int index, std::string_view text) {
  engine::at(clickableObjects, index)->text = text;
}

void HorizontalButtonsLayout::enableItemSelection() {
  for (Button* button : clickableObjects) button->interactable = button->touchable = true;
}
void HorizontalButtonsLayout::disableItemSelection() {
  for (Button* button : clickableObjects) button->interactable = false;
}
void HorizontalButtonsLayout::disableInteracteble() {
  for (Button* button : clickableObjects) button->touchable = false;
}
