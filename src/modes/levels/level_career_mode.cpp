#include "hud/match_summary.hpp"
#include "match/match.hpp"
#include "match/played_mode.hpp"
#include "modes/levels/level_based_manager.hpp"
#include "modes/levels/level_based_match_summary_ui_handler.hpp"
#include "modes/levels/level_based_pause_menu_controller.hpp"
#include "modes/levels/level_genration_handler.hpp"

namespace {

LevelBasedManager& levels() { return *LevelBasedManager::instance; }

class LevelCareerMode : public PlayedMode {
  GameModes number() const override { return GameModes::KovaJourney; }
  bool isInPlay() const override { return levels().isUserPlayingLevels; }
  void setInPlay(bool inPlay) override { levels().isUserPlayingLevels = inPlay; }
  std::string_view adSuffix() const override { return "_KovaJourney"; }
  Names names() const override {
    return {.level = std::to_string(levels().currentLevelNumber),
            .isRetried = levels().isCleared(levels().currentLevelNumber)};
  }

  Pause pause() const override {
    return {.exitCaption = "Exit",
            .question = "YOUR MATCH WILL BE FORFEITED\n DO YOU WANT TO PROCEED?",
            .title = "QUIT MATCH?",
            .exitAdSpot = "PauseExit_KovaJourney"};
  }
  engine::ui::Widget* pausePanel() override {
    LevelBasedPauseMenuController& controller = *LevelBasedPauseMenuController::instance;
    controller.SetDataForPauseMenu();
    return &controller.panel;
  }

  /// The runs of the innings say nothing here: others stood on the board before it.
  void matchDecided(MatchResult& result) override {
    levels().matchComplete = true;
    result.isTie = result.isDrawn = false;
    result.isWin = levels().isWon();
  }
  bool paysItself() const override { return true; }
  void showResult(MatchSummary& summary) override {
    Match::mmd->isWatched ? summary.showResult() : LevelBasedMatchSummaryUIHandler::openOver(summary);
  }
  void reopen() override { LevelGenrationHandler::open(); }
} mode;

}  // namespace
