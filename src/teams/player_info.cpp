#include "teams/player_info.hpp"

#include <cmath>

#include "engine/random.hpp"

namespace Kova::Core::Common {

BattingAbility::BattingAbility(bool /*updatePower*/, float min, float max, float delta)
    : minPower(min), maxPower(max), deltaPower(delta) {}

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

BowlingAbility::BowlingAbility(float minSpeed, float maxSpeed, float turnAmount, float in, float out,
                               std::vector<BallDelivery> types, std::string style, bool spin, bool fast, bool medium,
                               float leastTurn, float mostTurn, std::shared_ptr<PlayerPitching> pitching)
    : isFastBowler(fast),
      isSpinBowler(spin),
      isMediumPaceBowler(medium),
      minBallSpeed(minSpeed),
      maxBallSpeed(maxSpeed),
      turn(turnAmount),
      inSwing(in),
      outSwing(out),
      deliveryTypes(std::move(types)),
      bowlingStyle(std::move(style)),
      minTurn(leastTurn),
      maxTurn(mostTurn),
      playerPitching(std::move(pitching)) {}

bool BowlingAbility::islegSpinBowler() const { return isSpinBowler && std::abs(minTurn) >= std::abs(maxTurn); }

std::shared_ptr<BowlingAbility> BowlingAbility::getCopy() const { return std::make_shared<BowlingAbility>(*this); }

PlayerInfo::PlayerInfo(std::string key, std::string shortName, std::string /*fullName*/, int years, int day, int month,
                       int year, bool rightHanded, bool rightHandedBowler, std::shared_ptr<BattingAbility> ability,
                       std::shared_ptr<PlayerCareerStats> career, std::string roleName, std::string countryCode,
                       int batting, int bowling, float battingAccuracyFactor, float bowlingAccuracyFactor, float tall,
                       float broad, LookMap looks, std::shared_ptr<BowlingAbility> bowler)
    : keyName(std::move(key)),
      name(std::move(shortName)),
      fullName(name),
      age(years),
      dob_d(day),
      dob_m(month),
      dob_y(year),
      isRightHanded(rightHanded),
      isRightHandedBowler(rightHandedBowler),
      battingAbility(std::move(ability)),
      careerStats(std::move(career)),
      role(std::move(roleName)),
      country(std::move(countryCode)),
      teamBadge(country),
      battingSkill(batting),
      bowlingSkill(bowling),
      battingAccuracy(battingAccuracyFactor),
      bowlingAccuracy(bowlingAccuracyFactor),
      height(tall),
      chest(broad),
      bowlerAbility(std::move(bowler)),
      modelConfig(std::move(looks)) {}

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
