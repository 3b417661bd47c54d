#include "hud/match_summary.hpp"
#include "match/match.hpp"
#include "match/played_mode.hpp"
#include "modes/level_based_manager.hpp"

namespace {

/// Recognised by the rules of its matches, which those of the next match replace.
class LevelCareerMode : public PlayedMode {
  GameModes number() const override { return GameModes::KovaJourney; }
  bool isInPlay() const override {
    return Match::mmd && Match::mmd->gameMode && Match::mmd->gameMode->name == "KovaJourney";
  }
  void setInPlay(bool inPlay) override {
    if (inPlay) Match::mmd->gameMode = GameMode::kovaJourney;
  }
  std::string_view adSuffix() const override { return "_KovaJourney"; }
  Names names() const override {
    const LevelBasedManager& levels = *LevelBasedManager::instance;
    return {.level = std::to_string(levels.currentLevelNumber),
            .isRetried = levels.trophiesAndLevelData.maxReachedLevel >= levels.currentLevelNumber};
  }

  Pause pause() const override {
    return {.exitCaption = "Exit",
            .question = "YOUR MATCH WILL BE FORFEITED\n DO YOU WANT TO PROCEED?",
            .title = "QUIT MATCH?",
            .exitAdSpot = "PauseExit_KovaJourney"};
  }
  void matchDecided(MatchResult& /*result*/) override { LevelBasedManager::instance->matchComplete = true; }
  bool paysItself() const override { return true; }
  void showResult(MatchSummary& summary) override { summary.showResult(); }
} mode;

}  // namespace
