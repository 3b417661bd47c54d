#include "core/no_internet_handler.hpp"
#include "hud/match_summary.hpp"
#include "match/game_mode.hpp"
#include "match/played_mode.hpp"
#include "pvp/pvp_manager.hpp"
#include "shell/screen_manager.hpp"

namespace {

class CardMode : public PlayedMode {
  GameModes number() const override { return GameModes::KovaCareer; }
  bool isInPlay() const override { return PvPManager::instance->isUserPlayingPvPMode; }
  void setInPlay(bool inPlay) override { PvPManager::instance->isUserPlayingPvPMode = inPlay; }
  std::string_view adSuffix() const override { return "_Career"; }

  bool paysItself() const override { return true; }
  void showResult(MatchSummary& summary) override {
    summary.screenPanel.show();
    PvpResultScreen::instance->GoToResultScreen();
  }
  /// The menu opens the cards again where the result could be sent.
  void matchLeft(bool isOver) override {
    const bool reopens = NoInternetHandler::isInternetActive() && !PvPManager::instance->GetMatchUpdatePending();
    if (reopens) ReturningFromGameScene::instance->PvpReturningFromGameScene = true;
    if (!reopens || !isOver) setInPlay(false);
  }
} mode;

}  // namespace
