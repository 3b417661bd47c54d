#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// A row of buttons of which one is on, such as LOW, MEDIUM and HIGH. It stands on the element that holds them:
///
///     <row style="segments" component="HorizontalButtonsLayout">
///       <button style="segment">OFF</button><button style="segment">ON</button>
///     </row>
class HorizontalButtonsLayout : public engine::Component {
 public:
  using Action = std::function<void(int)>;

  HorizontalButtonsLayout();

  /// How many of the buttons are in use.
  int childCount = 0;
  Action onSelectedAction;
  /// Raised on every selection, before the owner's action.
  engine::Event<> selectionChanged;

  /// Shows the first buttons and hides the others. None is on until one is chosen.
  void setLayout(int count, Action onSelected);
  /// A button for each label, or for each number.
  void setLayout(const std::vector<std::string>& labels, Action onSelected);
  void setLayout(const std::vector<int>& numbers, Action onSelected);
  /// All of them, as the screen's file has them.
  void setLayout(Action onSelected);
  /// Selects one, by a tap as well as from code: the owner's action runs for both.
  void ButtonClick(int value);
  void setText(int index, std::string_view text);

  void enableItemSelection();
  /// Greys all of them out.
  void disableItemSelection();
  /// They look as before and do not answer.
  void disableInteracteble();

 private:
  std::vector<engine::ui::Button*> clickableObjects;
};
