#include "shell/loading/random_tips.hpp"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <deque>

#include "engine/per_game.hpp"
#include "engine/random.hpp"

namespace {

constexpr std::array randomTips{
    "Can't store more tickets? Increase your tickets slot capacity from store",
    "Batting is all about timing! Play within green zone for max outcome",
    "Now enjoy amazing Hindi commentary by changing commentary in settings",
    "Need more coins? Play and finish matches to earn coins!",
    "Need more tickets? Win tournaments and earn tickets!",
    "Play Custom Tour to experience a full series of one-day, T20 and Test Matches!",
    "It's all about timing! Avoid getting caught by focussing shot timing",
    "Now enjoy 360 degree shot making options! Tried Helicopter shot yet?",
    "Watch the bowling meter and avoid red zone for no-ball",
    "Now unlock new tournaments using tickets!",
};

}  // namespace

std::string RandomTips::Next() {
  static engine::PerGame<std::deque<std::size_t>> lastTipIndices;
  std::size_t tip = 0;
  do tip = static_cast<std::size_t>(engine::looseRandom().range(0, static_cast<int>(randomTips.size())));
  while (std::ranges::count(lastTipIndices, tip) > 0);
  lastTipIndices.push_back(tip);
  if (lastTipIndices.size() > 3) lastTipIndices.pop_front();
  return fmt::format("<size=20><color=white><b>TIP #{}</b></color></size>\n{}", tip + 1, randomTips[tip]);
}
