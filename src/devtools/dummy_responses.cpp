#include "devtools/dummy_responses.hpp"

#include <array>

#include "cards/card_records.hpp"
#include "cards/first_server_records.hpp"
#include "cards/server/card_world.hpp"
#include "engine/look_up.hpp"

namespace json = engine::json;

namespace {

struct Answer {
  bool success = true;
  int errorCode = 400;
  std::string errorMsg;
  json::Value payload;
  FIELDS(success, errorCode, errorMsg, payload)
};
struct Envelope {
  Answer PvPResult;
  FIELDS(PvPResult)
};

template <class Record>
std::string wrapped(const char* member, const Record& record) {
  Envelope envelope;
  envelope.PvPResult.payload[member] = json::valueOf(record);
  return json::write(envelope);
}

LeagueInfo ladder() {
  constexpr std::array<std::pair<int, int>, 11> kStars{
      {{4, 0}, {10, 5}, {18, 12}, {26, 20}, {34, 28}, {42, 36}, {48, 41}, {54, 46}, {62, 54}, {70, 62}, {80, 72}}};
  LeagueInfo info{card_world::leagues(), card_world::leagues().front().name};
  for (std::size_t i = 0; i < kStars.size(); ++i) {
    info.leagues.at(i).promoteAt = kStars[i].first;
    info.leagues.at(i).demoteAt = kStars[i].second;
  }
  info.leagues.front().isUnlocked = true;
  return info;
}

std::string result(const char* how, int coins, int stars) {
  return wrapped("matchResultResponse", first_server::MatchResultResponse{.isRewardAvalable = true,
                                                                          .matchResult = std::string(how),
                                                                          .wallet = {500, 5},
                                                                          .matchReward = {coins, stars}});
}

DummyResponses make() {
  const card_world::Opponent opponent = card_world::opponentFor(0, 1, {});
  const std::vector<Card> cards = engine::eachOf(opponent.cards, card_world::cardOf);
  MatchMakingInfo found{.oppStrategy = opponent.strategy, .oppTeamCards = cards, .matchMakingId = 1};
  found.oppProfile.name = opponent.name;
  first_server::GameData game{.strategy = opponent.strategy};
  game.metadata.currentLeagueName = ladder().curentLeagueName;
  game.pvpMatchConfig = {.mmWaitTime = 10, .allowedOvers = {2}, .difficulty = std::string("MEDIUM")};
  const PvPReferralBonus friends{
      true, 1, {{.coins = 100, .unlockedbag = 0, .receiverName = std::string("Asha"), .receiverId = std::string("7")}}};

  return {
      .matchmakingResponse = wrapped("matchMakingInfo", found),
      .gameData = wrapped("gameData", game),
      .teamResponse = wrapped("strategy", opponent.strategy),
      .cardCollection = wrapped("cards", cards),
      .leagueResponse = wrapped("leagueInfo", ladder()),
      .cricketBagConfig = wrapped("cricketBagsInfo", CricketBagsInfo{{{0, 20, std::string("Pro Bag"), 2, 90, 10},
                                                                      {1, 60, std::string("Champion Bag"), 4, 80, 20},
                                                                      {2, 180, std::string("Star Bag"), 8, 70, 30}}}),
      .coinPacksConfig = wrapped(
          "coinPacksInfo",
          CoinPacksInfo{
              {{.productId = std::string("1"), .name = std::string("Some coins"), .price = 0.99f, .noOfCoins = 500}}}),
      .purchaseCoins = wrapped("wallet", Wallet(1000, 5)),
      .purchaseCricketBags =
          wrapped("cricketBagsRewardInfo", CricketBagsRewardInfo{{cards.begin(), cards.begin() + 4}, Wallet(440, 5)}),
      .ReferralBonus = wrapped("referralBonus", friends),
      .winWithoutPromotion = result("win", 30, 2),
      .lossWithoutDemotion = result("lost", 8, -1),
      .tie = result("tie", 15, 0),
      .referralBonusInfo = wrapped("referralBonus", friends)};
}

}  // namespace

const DummyResponses& DummyResponses::get() {
  static const DummyResponses all = make();
  return all;
}
