#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// Where the player of the card mode stands after a match: what was won is spent here, and one press leads to the next
/// opponent. Its buttons open screens over it, which come back to it with `open`.
class LoadPvPDashBoardScreen : public engine::Component {
 public:
  static engine::Ref<LoadPvPDashBoardScreen> inst;

  /// Made at first use.
  static void open();
  void backToMainMenuBtnClick();

  void GoToCardCollectionScreen();
  void GoToStoreScreen();
  /// Through the mode's home, as from the menu.
  void playNextMatch();

 private:
  void wake() override;
  void enable() override { showLeague(); }
  void showLeague();

  engine::ui::Image& currentLeague = widget<engine::ui::Image>("currentLeague");
  engine::ui::Text& leagueName = widget<engine::ui::Text>("leagueName");
  engine::ui::Text& stars = widget<engine::ui::Text>("stars");
};
