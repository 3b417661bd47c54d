#include "match/played_mode.hpp"

#include <algorithm>

#include "hud/match_summary.hpp"
#include "match/match.hpp"
#include "match/over.hpp"

namespace {

std::vector<PlayedMode*>& modes() {
  static std::vector<PlayedMode*> all;
  return all;
}

}  // namespace

PlayedMode::PlayedMode() { modes().push_back(this); }
PlayedMode::~PlayedMode() { std::erase(modes(), this); }

PlayedMode& PlayedMode::of(GameModes number) { return **std::ranges::find(modes(), number, &PlayedMode::number); }

PlayedMode* PlayedMode::inPlay() {
  const auto found = std::ranges::find_if(modes(), &PlayedMode::isInPlay);
  return found == modes().end() ? nullptr : *found;
}

void PlayedMode::enter() {
  endAll();
  setInPlay(true);
}

void PlayedMode::endAll() {
  for (PlayedMode* mode : modes()) mode->setInPlay(false);
}

std::string PlayedMode::currentAdSuffix() {
  if (const PlayedMode* mode = inPlay()) return std::string(mode->adSuffix());
  if (!Match::mmd || !Match::mmd->gameMode) return {};
  if (Match::mmd->isMP()) return "_Multiplayer1vs1";
  const GameMode& rules = *Match::mmd->gameMode;
  return rules.name == "Quick" ? "_Quick" : rules.mode == Mode::TEST ? "_Test" : "";
}

PowerPlays PlayedMode::powerPlays(const GameMode& /*rules*/) const { return Over::powerPlaysOf(number()); }

void PlayedMode::showResult(MatchSummary& summary) { summary.showMatchSummary2(); }
