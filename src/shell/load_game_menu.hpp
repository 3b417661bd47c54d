#pragma once

#include "engine/event.hpp"

/// The main menu's controller.
class LoadGameMenu {
 public:
  /// None while another scene is open; there is no main menu yet.
  static inline LoadGameMenu* instance = nullptr;
  /// The menu is back on its main screen.
  static inline engine::Event<> OnBackToMenu;

  struct Screen {};

  bool runUpdateAndTutorial = false;
  /// The main screen.
  Screen mainmenuAnim;

  void UpdateAndTutorial() {}
  void ShowScreen(Screen& /*screen*/) {}
  void DisableMenuAd() {}
  void EnableMenuAd() {}
};
