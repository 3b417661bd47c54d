#pragma once

#include <functional>

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

class HorizontalButtonsLayout;

/// The screen that asks for the length, difficulty and kind of the next match or series, and for the chance of rain.
/// For a quick match or a Test the menu stores the choice, otherwise the series that is being set up.
class GameSettingScreen : public engine::Single<GameSettingScreen> {
 public:
  using Action = std::function<void()>;

  /// Shows the screen. Without actions, its buttons lead back to the squad and on to the settings.
  void generateView(Action Back, Action Next);

  void SelectOversFunction(int index);
  void SelectDifficultyFunction(int index);
  void SelectGameModeFunction(int index);
  void SelectedRainChances(int index);
  void SelectMatchesFunction(int index);
  void UpdateRainButtons();
  void OnClickBack();
  void OnClickNext();

 private:
  using Row = HorizontalButtonsLayout;

  Row& row(std::string_view name) const;
  /// Shows a row of choices, which are labels or numbers. `select` runs for each choice.
  template <class Choices>
  void offer(std::string_view name, const Choices& choices, void (GameSettingScreen::*select)(int));

  Text& oversTitle = widget<Text>("oversTitle");
  Text& oversNote = widget<Text>("oversNote");
  Text& lastTitle = widget<Text>("rainTitle");
  Text& rainNote = widget<Text>("rainNote");
  Widget& rainButtonsView = widget<Widget>("rainButtonsView");
  Action back, next;
};
