#pragma once

#include "engine/global.hpp"
#include "engine/time.hpp"

/// Stops the match and asks whether to leave it. The screen that shows how it stands is not built yet.
class PauseMenu {
 public:
  static inline engine::Global<PauseMenu> pm;

  bool gameIsExitingToMenu = false;
  bool dontShowAdBackFromSomeScreen = false;

  bool IsPausePanelActive() const { return bool(paused); }
  void pauseBtn();
  void resumeBtn();
  void mainMenuBtn(bool calledFromUI);
  void saveAndQuitBtn() { mainMenuBtn(true); }
  void EnablePauseBtn() {}
  void DisablePauseBtn() {}
  void CheckZelmoLeagueStatus() {}

 private:
  engine::time::Hold paused;
};
