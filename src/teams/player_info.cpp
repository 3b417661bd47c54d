#include "teams/player_info.hpp"

#include "engine/random.hpp"

namespace Kova::Core::Common {

std::shared_ptr<BattingAbility> BattingAbility::getCopy() const { return std::make_shared<BattingAbility>(*this); }

std::shared_ptr<PlayerPitching> PlayerPitching::SetRandom() {
  auto& random = engine::looseRandom();
  const auto draw = [&](int from, int to) { return static_cast<float>(random.range(from, to + 1)); };
  auto p = std::make_shared<PlayerPitching>();
  p->yorkPitchingChance = draw(5, 9);
  p->shortPitchingChance = draw(12, 14);
  p->veryShortPitchingChance = draw(5, 9);
  p->goodPitchingChance = draw(40, 49);
  p->off1PitchingChance = draw(8, 9);
  p->leg1PitchingChance = draw(6, 8);
  p->mid2PitchingChance = draw(8, 9);
  p->off2PitchingChance = draw(35, 39);
  p->fullPitchingChance =
      100 - p->yorkPitchingChance - p->shortPitchingChance - p->goodPitchingChance - p->veryShortPitchingChance;
  p->mid1PitchingChance =
      100 - p->off1PitchingChance - p->leg1PitchingChance - p->mid2PitchingChance - p->off2PitchingChance;
  return p;
}

std::shared_ptr<BowlingAbility> BowlingAbility::getCopy() const { return std::make_shared<BowlingAbility>(*this); }

std::shared_ptr<PlayerInfo> PlayerInfo::getCopy() const {
  auto copy = std::make_shared<PlayerInfo>(*this);
  copy->fullName = name;
  copy->teamBadge = country;
  copy->sr = 0;
  copy->isinmultiplayer = false;
  if (battingAbility) copy->battingAbility = battingAbility->getCopy();
  if (bowlerAbility) copy->bowlerAbility = bowlerAbility->getCopy();
  return copy;
}

}  // namespace Kova::Core::Common
