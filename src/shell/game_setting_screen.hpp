#pragma once

#include <functional>

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

class HorizontalButtonsLayout;

/// How long, how hard and of what kind the next match or series is, and whether it may rain. The plain ways to play
/// keep the choice in the menu, a series that is being set up in itself.
class GameSettingScreen : public engine::Single<GameSettingScreen> {
 public:
  using Action = std::function<void()>;

  /// Without actions it leads back to the squad and on to the settings.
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
  /// Labels or numbers.
  template <class Choices>
  void offer(std::string_view name, const Choices& choices, void (GameSettingScreen::*select)(int));

  engine::ui::Text& oversTitle = widget<engine::ui::Text>("oversTitle");
  engine::ui::Text& lastTitle = widget<engine::ui::Text>("rainTitle");
  engine::ui::Text& rainNote = widget<engine::ui::Text>("rainNote");
  engine::ui::Widget& rainButtonsView = widget<engine::ui::Widget>("rainButtonsView");
  Action back, next;
};
