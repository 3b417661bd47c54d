#pragma once

/// The match's pause screen. It is not built yet: a match cannot be paused by its button.
class PauseMenu {
 public:
  static PauseMenu* pm;

  bool gameIsExitingToMenu = false;
  bool dontShowAdBackFromSomeScreen = false;

  bool IsPausePanelActive() const { return false; }
  void pauseBtn() {}
  void mainMenuBtn(bool /*calledFromUI*/) {}
  void saveAndQuitBtn() {}
  void EnablePauseBtn() {}
  void DisablePauseBtn() {}
  void CheckZelmoLeagueStatus() {}
};
inline PauseMenu* PauseMenu::pm = new PauseMenu;
