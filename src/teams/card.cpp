#include "teams/card.hpp"

#include <algorithm>
#include <numeric>
#include <utility>

#include "engine/maths.hpp"

namespace {

int entry(const std::vector<int>& byLevel, int level) {
  return level >= 0 && std::cmp_less(level, byLevel.size()) ? byLevel[static_cast<std::size_t>(level)] : 0;
}

}  // namespace

Card Card::getCopy() const {
  Card copy = *this;
  copy.inSwing.clear();
  copy.outSwing.clear();
  return copy;
}

bool Card::isAtTopLevel() const { return level < 0 || std::cmp_greater_equal(level, cardsRequiredToUpgrade.size()); }
int Card::GetCost() const { return entry(cost, level); }
int Card::copiesForUpgrade() const { return entry(cardsRequiredToUpgrade, level); }
bool Card::needsCopies() const {
  return !isAtTopLevel() &&
         noOfCards < std::accumulate(cardsRequiredToUpgrade.begin() + level, cardsRequiredToUpgrade.end(), 0);
}

float Card::now(const Figures& figures) { return figures.empty() ? 0 : engine::clamp01(figures.front()); }
float Card::gain(const Figures& figures) { return figures.size() < 2 ? 0 : figures[1] - figures[0]; }
