#include "contests/cash_league_contest_handler.hpp"
#include "match/game_mode.hpp"
#include "match/played_mode.hpp"
#include "shell/load_game_menu.hpp"

namespace {

class ContestMode : public PlayedMode {
  GameModes number() const override { return GameModes::ZCL; }
  bool isInPlay() const override { return CashLeagueContestHandler::instance->isZCLModePlaying; }
  void setInPlay(bool inPlay) override { CashLeagueContestHandler::instance->isZCLModePlaying = inPlay; }
  void reopen() override { LoadGameMenu::instance->gotoZCLDashboard(); }
  std::string_view adSuffix() const override { return "_ZCL"; }
} mode;

}  // namespace
