#include "pvp/card_side.hpp"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/my_math.hpp"
#include "engine/at.hpp"
#include "engine/maths.hpp"
#include "match/match.hpp"
#include "match/team.hpp"
#include "modes/match_set_up.hpp"
#include "pvp/pvp_manager.hpp"
#include "teams/all_player_data.hpp"
#include "teams/model_customization_handler_extension.hpp"
#include "teams/model_key_names.hpp"
#include "teams/player_info.hpp"

using Kova::Core::Common::MyMath;
using Kova::Core::Common::PlayerInfo;
using ModelCustomizationHandlerExtension::Convert2ModelLookConfig;

namespace {

struct Kit {
  const char *jersey, *props;
};
constexpr Kit kYourKit{"XX,D_31,XX,FFFFFF,FFFFFF,F,T", "XX,XX,XX,00183c,FFFFFF,T,T"};
constexpr Kit kTheirKit{"XX,D_30,XX,FFFFFF,FFFFFF,F,T", "XX,XX,XX,420104,FFFFFF,T,T"};

/// A great man with an empty card is still a good one. `nets cards` tells what comes of it.
int skillUnder(const Card::Figures& figures, int skill) {
  constexpr float kLeast = 0.75f;
  return static_cast<int>(std::lround(engine::lerp(kLeast, 1.0f, Card::now(figures)) * static_cast<float>(skill)));
}

void applyCards(const Team& side, const std::vector<std::shared_ptr<Card>>& cards) {
  for (std::size_t i = 0; i < std::min(side.rosterPlayerInfos.size(), cards.size()); ++i) {
    PlayerInfo& player = *side.rosterPlayerInfos[i];
    const auto& known = AllPlayerData::uneditedAllPlayerInfos;
    const auto found = known.find(player.keyName);
    if (cards[i] && found != known.end()) PlayerPoints(*cards[i], *found->second).applyTo(player);
  }
}

}  // namespace

PlayerPoints::PlayerPoints(const Card& card, const PlayerInfo& playerInfo)
    : keyname(card.keyname),
      level(card.level),
      cardType(card.cardType),
      battingAccuracy(Card::now(card.battingAccuracy) * playerInfo.battingAccuracy),
      bowlingAccuracy(Card::now(card.bowlingAccuracy) * playerInfo.bowlingAccuracy) {
  battingSkill = skillUnder(card.battingAccuracy, playerInfo.battingSkill);
  bowlingSkill = skillUnder(card.bowlingAccuracy, playerInfo.bowlingSkill);
  const auto& batting = *playerInfo.battingAbility;
  const auto& bowling = *playerInfo.bowlerAbility;
  minPower = batting.minPower;
  maxPower = engine::lerp(batting.minPower, batting.maxPower, Card::now(card.maxPower));
  minBowlingSpeed = bowling.minBallSpeed;
  maxBowlingSpeed = engine::lerp(bowling.minBallSpeed, bowling.maxBallSpeed, Card::now(card.maxBowlingSpeed));
  minTurn = bowling.minTurn;
  maxTurn = engine::lerp(bowling.minTurn, bowling.maxTurn, Card::now(card.maxTurn));
}

void PlayerPoints::applyTo(PlayerInfo& player) const {
  player.battingAccuracy = battingAccuracy;
  player.bowlingAccuracy = bowlingAccuracy;
  player.battingSkill = battingSkill;
  player.bowlingSkill = bowlingSkill;
  player.battingAbility->minPower = minPower;
  player.battingAbility->maxPower = maxPower;
  player.bowlerAbility->minBallSpeed = minBowlingSpeed;
  player.bowlerAbility->maxBallSpeed = maxBowlingSpeed;
  player.bowlerAbility->minTurn = minTurn;
  player.bowlerAbility->maxTurn = maxTurn;
}

std::shared_ptr<Team> createTeam(const SideOfCards& side) {
  if (!side.strategy.isWhole()) return nullptr;
  constexpr int kLetters = 3;
  const std::string shortName = MyMath::trimName(side.ownersName, kLetters);
  const Kit& kit = side.isOpponent ? kTheirKit : kYourKit;
  Team::Identity identity{.teamId = shortName + (side.isOpponent ? "Opp" : ""),
                          .teamType = "_PVP",
                          .fullName = std::string(side.ownersName),
                          .bowlingOrder = side.strategy.bowlingOrder,
                          .flag = side.picture,
                          .smallFlag = side.picture,
                          .captainIndex = side.captainIndex,
                          .jerseyConfig = {{ModelKeyNames::Jersey, Convert2ModelLookConfig(kit.jersey)},
                                           {ModelKeyNames::Props, Convert2ModelLookConfig(kit.props)}},
                          .displayName = shortName};
  for (const std::string& key : side.strategy.team) {
    auto player = PvPManager::getPlayerInfoFromKeyName(key);
    if (!player) return nullptr;
    identity.rosterPlayerInfos.push_back(std::move(player));
  }
  return std::make_shared<Team>(std::move(identity));
}

/// The rules are the mode's own, whatever the server's configuration says.
void PVPFixture::setUpMatch() {
  const auto& rules = GameMode::kovaCareer;
  takeSeriesRules(rules, engine::at(rules->allowedModes, rules->defaultModeIndex),
                  engine::at(rules->allowedOvers, rules->defaultOverIndex), rules->difficulty);
  Match::mmd->isPVPMatch = true;
  ModifyPvpPlayerInfo();
}

void PVPFixture::ModifyPvpPlayerInfo() {
  const PvPManager& cards = *PvPManager::instance;
  applyCards(*cards.yourTeam, cards.yourTeamCards);
  applyCards(*cards.oppTeam, cards.oppoTeamCards);
  Match::mmd->yourTeam = cards.yourTeam;
  Match::mmd->opponentTeam = cards.oppTeam;
}
