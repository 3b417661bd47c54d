#include <map>
#include <set>

#include "auction.hpp"
#include "auction/json_data_for_players.hpp"

namespace {

using namespace VazAuction;

/// A room on the screen that needs time. What it shows ends only when the test calls `goOn`.
struct SlowRoom : Room {
  std::vector<VazAuction::Over> shown;

  void ReadingForNextPlayer(VazAuction::Over over) override { shown.push_back(over); }
  void PlayBid(const Franchise&, VazAuction::Over over) override { shown.push_back(over); }
  void AskForRTM(VazAuction::Over over) override { shown.push_back(over); }
  void ResponseForRTM(VazAuction::Over over) override { shown.push_back(over); }
  void FinalGive(VazAuction::Over over) override { shown.push_back(over); }
  /// Ends everything that was ever shown, some of it for the second time, like a routine that was not stopped.
  void goOn() {
    for (const VazAuction::Over& over : std::vector(shown)) over();
  }
};

using Turns = Auction;

TEST_F(Turns, BidsGrowWithThePriceAndTheCountdownBeginsAnewAfterEach) {
  openWithoutBots();
  player().BasePrice = 200 * kLakh;
  rules.auctionManager.GetPlayer();
  Franchise& other = *model.GetTeams("GT");
  std::vector<std::string> bids{inLakh(model.NextBidVal)};
  while (bids.size() < 13) {
    pass(model.BidTime - 1);
    ASSERT_EQ(model.Time, 1);
    other.BalanceValue = model.BalanceOfWallet;
    ASSERT_TRUE(rules.bidManager.GiveBid(bids.size() % 2 ? mine : other));
    stopBots();
    EXPECT_EQ(inLakh(model.CurrentBidVal), bids.back());
    bids.push_back(inLakh(model.NextBidVal));
  }
  const std::vector<std::string> steps{"210L", "230L", "250L", "270L", "290L", "310L", "340L",
                                       "370L", "400L", "430L", "470L", "510L", "560L"};
  EXPECT_EQ(bids, steps);
}

TEST_F(Turns, WhoeverBidsLastPaysAndHasThePlayer) {
  openWithoutBots();
  DataHolder& bought = player();
  const Rupees before = mine.BalanceValue, price = model.NextBidVal;
  ASSERT_TRUE(rules.bidManager.GiveBid(mine));
  EXPECT_FALSE(rules.bidManager.GiveBid(mine)) << "nobody outbids himself";
  passTurn();
  EXPECT_TRUE(mine.holds(bought));
  EXPECT_EQ(mine.BalanceValue, before - price);
  EXPECT_EQ(bought.SoldTo, "MI");
  EXPECT_EQ(bought.SoldAt, price);
  EXPECT_NE(&player(), &bought);
}

TEST_F(Turns, CloseOnceWhateverIsShownLate) {
  SlowRoom room;
  auction.view.room = &room;
  openWithoutBots();
  DataHolder& bought = player();
  EXPECT_FALSE(rules.bidManager.GiveBid(mine)) << "he is still being read out";
  pass(60);
  room.goOn();
  ASSERT_TRUE(rules.bidManager.GiveBid(mine));
  Franchise& other = *model.GetTeams("GT");
  other.BalanceValue = model.BalanceOfWallet;
  EXPECT_FALSE(rules.bidManager.GiveBid(other)) << "two bids at once";
  pass(60);
  EXPECT_TRUE(model.phase == Phase::bidShown) << "the countdown waits until the bid was seen";
  room.goOn();
  stopBots();
  passTurn();
  ASSERT_TRUE(model.phase == Phase::sale);
  other.BalanceValue = model.BalanceOfWallet;
  EXPECT_FALSE(rules.bidManager.GiveBid(other)) << "the hammer falls";
  rules.autoPopulate.skipPool();
  pass(60);
  room.goOn();
  room.goOn();
  EXPECT_EQ(mine.squad, Players{&bought});
  EXPECT_TRUE(model.phase == Phase::open) << "of the next turn";
}

TEST_F(Turns, RunThroughAllPoolsAndTwiceThroughWhomNobodyHasBought) {
  openWithoutBots();
  std::vector<std::string> pools;
  std::map<std::string, int> bought;
  const auto playPass = [&] {
    pools.clear();
    while (model.phase != Phase::over) {
      const std::string pool = model.WhichCategory() + std::string(model.WhichPool());
      if (pools.empty() || pools.back() != pool) pools.push_back(pool);
      // The user buys only one player in each pool and pass.
      mine.BalanceValue = bought[pool]++ == 0 ? model.BalanceOfWallet : 0;
      if (mine.squad.size() < Franchise::kMostPlayers) rules.bidManager.GiveBid(mine);
      passTurn();
    }
  };
  const auto expectAllThere = [&] {
    std::set<const DataHolder*> placed(mine.squad.begin(), mine.squad.end());
    placed.insert(model.AllUnsoldPlayer.begin(), model.AllUnsoldPlayer.end());
    EXPECT_EQ(placed.size(), model.players.size());
    EXPECT_EQ(mine.squad.size() + model.AllUnsoldPlayer.size(), model.players.size()) << "somebody is there twice";
  };

  playPass();
  const std::vector<std::string> order{
      "Marquee",      "BATSMANA",      "BATSMANB",      "BATSMANC",      "BATSMAND",     "BOWLERA",
      "BOWLERB",      "BOWLERC",       "BOWLERD",       "ALL-ROUNDERA",  "ALL-ROUNDERB", "ALL-ROUNDERC",
      "ALL-ROUNDERD", "WICKETKEEPERA", "WICKETKEEPERB", "WICKETKEEPERC", "WICKETKEEPERD"};
  EXPECT_EQ(pools, order);
  EXPECT_TRUE(model.GameOver);
  expectAllThere();

  for (const std::size_t squad : {mine.squad.size() + 6, std::size_t{23}}) {
    rules.DecideNext.GoingForUnsold();
    playPass();
    EXPECT_EQ(pools.size(), 16u) << "the marquee players are not offered again";
    EXPECT_EQ(pools.at(8), "UNSOLD-ALL ROUNDERA");
    EXPECT_EQ(mine.squad.size(), squad);
    expectAllThere();
  }
}

TEST_F(Turns, SellNobodyWhoWouldBeLostOnTheWay) {
  const std::string good = R"("keyname":"ind_salvi","pool":"A","role":"BOWLER","careerlevel":"Capped","baseprice":5)";
  const auto players = JsonDataForPlayers::read(
      R"({"PlayerDat":[{"fullname":"A",)" + good + R"(},{"fullname":"A",)" + good + R"(},{"fullname":"B;C",)" + good +
      R"(},{"fullname":"D","keyname":"nobody","pool":"A","role":"BOWLER","careerlevel":"Capped","baseprice":5},7,)" +
      R"({"fullname":"E","prevteam":"XX",)" + good + R"(},{"fullname":"F","prevteam":"",)" + good + "}]}");
  ASSERT_EQ(players.size(), 2u);
  EXPECT_EQ(players.back().PlayerName, "F");
  EXPECT_EQ(players.back().PrevTeam, "NA");
}

}  // namespace
