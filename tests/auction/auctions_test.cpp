#include <chrono>
#include <map>

#include "auction.hpp"
#include "engine/preferences.hpp"

namespace {

using namespace VazAuction;

/// Says "yes" to all that he is asked.
struct Agrees : Screens {
  void ShowSpecialAlert(std::string_view, std::function<void()> confirmed) override { confirmed(); }
};

struct Need {
  Role role;
  int least;
};
constexpr std::array<Need, kRoles> kNeeds{
    {{Role::BATSMAN, 4}, {Role::BOWLER, 3}, {Role::ALLROUNDER, 3}, {Role::WICKETKEEPER, 1}}};

/// The user needs him, or has places to spare.
bool isWelcome(const Franchise& team, const DataHolder& player) {
  const Mislenious squad = team.tally();
  int missing = 0;
  for (const auto& [role, least] : kNeeds) {
    const int places = std::max(0, least - squad.of(role));
    if (places > 0 && player.PlayerType == role) return true;
    missing += places;
  }
  return squad.total + missing < Franchise::kMostPlayers;
}

void fight(ApplicationGameManager& auction, engine::Random& dice, float eagerness) {
  GameController& rules = auction.controller;
  const Franchise& mine = auction.model.myTeam();
  if (rules.rTM.isAskingUser()) rules.rTM.answer(mine, dice.chance(50));
  if (dice.chance(eagerness) && isWelcome(mine, *auction.model.CurrentSelectedPlayer)) rules.bidManager.GiveBid(mine);
  rules.auctionManager.passSecond();
}

struct Habit {
  const char* name;
  void (*play)(ApplicationGameManager&, engine::Random&);
};
const std::array kHabits{
    Habit{"buys automatically", [](ApplicationGameManager& auction,
                                   engine::Random&) { auction.controller.autoPopulate.StartAutoPopulate(); }},
    Habit{"skips every pool",
          [](ApplicationGameManager& auction, engine::Random&) { auction.controller.autoPopulate.skipPool(); }},
    Habit{"skips every turn",
          [](ApplicationGameManager& auction, engine::Random&) { auction.controller.skipBid.FastBid(); }},
    Habit{"fights", [](ApplicationGameManager& auction, engine::Random& dice) { fight(auction, dice, 10); }},
};

using Auctions = Game;

TEST_F(Auctions, AThousandKeepTheRulesHoweverTheUserPlays) {
  const engine::preferences::Together together;  // nothing of it needs to reach the disk
  Agrees user;
  for (unsigned seed = 1; seed <= 1000; ++seed) {
    const Habit& habit = kHabits[seed % kHabits.size()];
    SCOPED_TRACE(habit.name + (" " + std::to_string(seed)));
    ApplicationGameManager auction;
    GameModel& model = auction.model;
    auction.view.screens = &user;
    model.dice.reseed(seed);
    model.MyTeam = model.VazTeams[seed % 10].code;
    engine::Random dice(seed);
    auction.controller.retainManager.retainAtRandom();
    auction.controller.DoRetain();
    while (!model.GameOver) habit.play(auction, dice);
    // Whom he lacks, he finds among those whom nobody has bought; and where his purse is empty, a video helps.
    for (int pass = 0; model.hasBegun && pass < 5; ++pass) {
      auction.controller.setUpPlayersAfterAuction.GetkeyNames();
      if (model.myTeam().BalanceValue < 100 * kLakh) auction.controller.walletManagement.AddCash();
      while (model.phase != Phase::over) fight(auction, dice, 100);
    }
    ASSERT_FALSE(model.hasBegun) << "the league has not begun";

    std::size_t players = model.AllUnsoldPlayer.size();
    for (const Franchise& team : model.VazTeams) {
      const Mislenious squad = team.tally();
      players += team.squad.size();
      EXPECT_GE(team.BalanceValue, 0) << team.code;
      EXPECT_TRUE(squad.total >= 16 && squad.total <= 23) << team.code << " has " << squad.total;
      EXPECT_LE(squad.overSeas(), 8) << team.code;
      for (const auto& [role, least] : kNeeds)
        EXPECT_TRUE(squad.of(role) >= least ||
                    !std::ranges::count(model.AllUnsoldPlayer, role, &DataHolder::PlayerType))
            << team.code << " has " << squad.of(role) << " of kind " << nameOf(role);
    }
    EXPECT_EQ(players, model.players.size());
    if (HasFailure()) return;
  }
}

}  // namespace
