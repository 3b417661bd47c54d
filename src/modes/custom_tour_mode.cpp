#include "core/match_facts.hpp"
#include "match/game_mode.hpp"
#include "match/over.hpp"
#include "match/played_mode.hpp"
#include "modes/custom_tour_manager.hpp"
#include "shell/load_game_menu.hpp"

namespace {

class CustomTourMode : public PlayedMode {
  GameModes number() const override { return GameModes::CustomTour; }
  bool isInPlay() const override { return CustomTourManager::ctm->isUserPlayingCustomTour; }
  void setInPlay(bool inPlay) override { CustomTourManager::ctm->isUserPlayingCustomTour = inPlay; }
  void reopen() override { LoadGameMenu::instance->customTourButton(true); }
  std::string_view adSuffix() const override {
    return MatchFacts::rules() && MatchFacts::rules()->name == "TestMatchCT" ? "_Test" : "_Quick";
  }
  Names names() const override { return {.tour = CustomTourManager::ctm->customTour.tourId}; }
  PowerPlays powerPlays(const GameMode& rules) const override {
    return rules.name == "T2oCT" ? PowerPlays::T20 : rules.name == "OneDayCT" ? PowerPlays::OneDay : PowerPlays::None;
  }
} mode;

}  // namespace
