#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// A row of buttons of which one is selected, such as LOW, MEDIUM and HIGH. It belongs on the element around them:
///
///     <row style="segments" component="HorizontalButtonsLayout">
///       <button style="segment">OFF</button><button style="segment">ON</button>
///     </row>
class HorizontalButtonsLayout : public engine::Component {
 public:
  using Action = std::function<void(int)>;

  HorizontalButtonsLayout();

  /// The number of buttons in use.
  int childCount = 0;
  Action onSelectedAction;
  /// Raised on every selection, before the owner's action.
  engine::Event<> selectionChanged;

  /// Shows the first `count` buttons and hides the others. None is selected yet.
  void setLayout(int count, Action onSelected);
  /// Shows one button for each label or number.
  void setLayout(const std::vector<std::string>& labels, Action onSelected);
  void setLayout(const std::vector<int>& numbers, Action onSelected);
  /// Shows all buttons, with the texts from the screen's file.
  void setLayout(Action onSelected);
  /// Selects a button. Taps and code both call this, and `onSelectedAction` runs for both.
  void ButtonClick(int value);
  void setText(int index, std::string_view text);

  void enableItemSelection();
  /// Greys out all buttons.
  void disableItemSelection();
  /// Makes the buttons ignore taps. They look as before.
  void disableInteracteble();

 private:
  std::vector<Button*> clickableObjects;
};
