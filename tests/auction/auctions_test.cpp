#include <array>

#include "auction.hpp"
#include "engine/preferences.hpp"

namespace {

using namespace VazAuction;

/// Confirms every dialog.
struct Agrees : Screens {
  void ShowSpecialAlert(std::string_view, std::function<void()> confirmed) override { confirmed(); }
};

void fight(ApplicationGameManager& auction, engine::Random& dice, float eagerness) {
  GameController& rules = auction.controller;
  const Franchise& mine = auction.model.myTeam();
  if (rules.rTM.isAskingUser()) rules.rTM.answer(mine, dice.chance(50));
  if (dice.chance(eagerness)) rules.bidManager.GiveBid(mine);
  rules.auctionManager.passSecond();
}
void buyAutomatically(ApplicationGameManager& auction, engine::Random&) {
  auction.controller.autoPopulate.StartAutoPopulate();
}
void hoard(ApplicationGameManager& auction, engine::Random& dice) { fight(auction, dice, 100); }

struct Habit {
  const char* name;
  void (*play)(ApplicationGameManager&, engine::Random&);
  /// The same for the players whom nobody has bought.
  void (*playUnsold)(ApplicationGameManager&, engine::Random&);
};
const std::array kHabits{
    Habit{"buys automatically", buyAutomatically, buyAutomatically},
    Habit{"skips every pool",
          [](ApplicationGameManager& auction, engine::Random&) { auction.controller.autoPopulate.skipPool(); }, hoard},
    Habit{"skips every turn",
          [](ApplicationGameManager& auction, engine::Random& dice) {
            GameController& rules = auction.controller;
            rules.skipBid.FastBid();
            if (rules.rTM.isAskingUser()) rules.rTM.answer(auction.model.myTeam(), dice.chance(50));
          },
          buyAutomatically},
    Habit{"fights", [](ApplicationGameManager& auction, engine::Random& dice) { fight(auction, dice, 10); }, hoard},
    Habit{"hoards", hoard, hoard},
};

using Auctions = Game;

TEST_F(Auctions, AThousandKeepTheRulesHoweverTheUserPlays) {
  const engine::preferences::Together together;  // nothing is written to the disk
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
    // A squad that is still incomplete is filled up with players whom nobody has bought.
    for (int pass = 0; model.hasBegun && pass < 3; ++pass) {
      auction.controller.setUpPlayersAfterAuction.GetkeyNames();
      while (model.phase != Phase::over) habit.playUnsold(auction, dice);
    }
    ASSERT_FALSE(model.hasBegun) << SquadNeeds::whatLacks(model.myTeam());
    EXPECT_EQ(SquadNeeds::whatLacks(model.myTeam()), "");

    std::size_t players = model.AllUnsoldPlayer.size();
    for (const Franchise& team : model.VazTeams) {
      const Mislenious squad = team.tally();
      players += team.squad.size();
      EXPECT_GE(team.BalanceValue, 0) << team.code;
      EXPECT_TRUE(squad.total >= 16 && squad.total <= 23) << team.code << " has " << squad.total;
      EXPECT_LE(squad.overSeas(), 8) << team.code;
      for (const SquadNeeds::Need& need : SquadNeeds::kNeeds)
        EXPECT_TRUE(squad.of(need.role) >= need.least ||
                    !std::ranges::count(model.AllUnsoldPlayer, need.role, &DataHolder::PlayerType))
            << team.code << " has " << squad.of(need.role) << " of kind " << nameOf(need.role);
    }
    EXPECT_EQ(players, model.players.size());
    if (HasFailure()) return;
  }
}

}  // namespace
