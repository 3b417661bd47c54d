#include "match/game_mode.hpp"
#include "match/played_mode.hpp"
#include "modes/wtc_manager.hpp"
#include "shell/load_game_menu.hpp"

namespace {

class WTCMode : public PlayedMode {
  GameModes number() const override { return GameModes::WTC; }
  bool isInPlay() const override { return WTCManager::instance->isUserPlayingWTCMode; }
  void setInPlay(bool inPlay) override { WTCManager::instance->isUserPlayingWTCMode = inPlay; }
  void reopen() override { LoadGameMenu::instance->WTCButton(); }
  std::string_view adSuffix() const override { return "_WTC"; }
} mode;

}  // namespace
