#include "match/played_mode.hpp"

#include <algorithm>

#include "hud/match_summary.hpp"
#include "match/game_mode.hpp"

namespace {

std::vector<PlayedMode*>& modes() {
  static std::vector<PlayedMode*> all;
  return all;
}

}  // namespace

PlayedMode::PlayedMode() { modes().push_back(this); }
PlayedMode::~PlayedMode() { std::erase(modes(), this); }

const std::vector<PlayedMode*>& PlayedMode::all() {
  std::ranges::sort(modes(), {}, &PlayedMode::number);
  return modes();
}

PlayedMode* PlayedMode::inPlay() {
  const auto found = std::ranges::find_if(all(), &PlayedMode::isInPlay);
  return found == all().end() ? nullptr : *found;
}

void PlayedMode::enter() {
  for (PlayedMode* other : all())
    if (other != this) other->setInPlay(false);
  setInPlay(true);
}

void PlayedMode::matchDecided(MatchSummary& summary) { summary.showMatchSummary2(); }
