#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "auction/auction_scene.hpp"
#include "devtools/finger.hpp"
#include "texts.hpp"

namespace {

using VazAuction::Franchise;
using VazAuction::GameModel;

/// Records what the auction asks its room to show.
struct Witness : VazAuction::Room {
  Witness(VazAuction::Room& watched, const GameModel& its) : room(watched), model(its) {}

  VazAuction::Room& room;
  const GameModel& model;
  std::vector<std::string> calls;

  void note(const std::string& call) {
    const auto* player = model.CurrentSelectedPlayer;
    calls.push_back(call + " " + (player ? player->PlayerName : "") + " " +
                    (model.CurrentBidder ? model.CurrentBidder->code : "nobody") + " " +
                    std::to_string(model.CurrentBidVal));
  }
  void PlayCutScene(VazAuction::Over over) override { note("opening"), room.PlayCutScene(std::move(over)); }
  void ReadingForNextPlayer(VazAuction::Over over) override {
    note("next"), room.ReadingForNextPlayer(std::move(over));
  }
  void askForBid() override { note("any bids"), room.askForBid(); }
  void PlayBid(const Franchise& team, VazAuction::Over over) override {
    note(team.code + " bids"), room.PlayBid(team, std::move(over));
  }
  void AskForRTM(VazAuction::Over over) override { note("match?"), room.AskForRTM(std::move(over)); }
  void ResponseForRTM(VazAuction::Over over) override { note("matched"), room.ResponseForRTM(std::move(over)); }
  void FinalGive(VazAuction::Over over) override { note("sold"), room.FinalGive(std::move(over)); }
  void stop() override { note("stop"), room.stop(); }
};

struct Room : testing::Test, Finger {
  static void enter(bool isSeen) {
    engine::setHeadless(!isSeen);
    engine::openScene(scenes::auction);
    reach(scenes::auction);
    press("no");  // does not resume the last auction
  }
  static void open() { ASSERT_TRUE(press("next") && press("next") && press("Start")); }

  static std::vector<std::string> calls(bool isSeen) {
    constexpr std::size_t kCalls = 40;
    enter(isSeen);
    auto& auction = AuctionScene::instance->auction;
    auction.model.dice.reseed(5);
    Witness witness(*auction.view.room, auction.model);
    auction.view.room = &witness;
    open();
    engine::runUntil([] { return press("next"); });
    const auto isOver = [&] {
      if (auction.model.phase == VazAuction::Phase::matching) press("noMatch");
      return witness.calls.size() >= kCalls;
    };
    EXPECT_TRUE(engine::runUntil(isOver, 60 * 900));
    auction.view.room = &witness.room;
    witness.calls.resize(kCalls);
    return witness.calls;
  }
};

TEST_F(Room, TheSameAuctionWhetherOrNotAnybodyWatches) { EXPECT_EQ(calls(true), calls(false)); }

TEST_F(Room, WhoeverSkipsTheFlightIsSoonAtTheFirstList) {
  enter(true);
  open();
  ASSERT_TRUE(press("SkipBtn"));
  EXPECT_FALSE(press("SkipBtn"));
  EXPECT_TRUE(engine::runUntil([] { return press("next"); }, 60 * 8));
}

TEST_F(Room, TheFirstPlayersOnOfferCanBeReadDuringTheFlight) {
  const auto pool = [] { return textsBelow(engine::currentScene().root().need("auctionViewPool"), "\n"); };
  enter(true);
  open();
  ASSERT_TRUE(press("hubButton") && press("Players on offer"));
  const std::string early = pool();
  EXPECT_TRUE(early.starts_with("Marquee")) << early;
  pressBack();
  pressBack();
  ASSERT_TRUE(press("SkipBtn"));
  engine::Object& list = engine::currentScene().root().need("auctionViewPool");
  ASSERT_TRUE(engine::runUntil([&list] { return list.isActive(); }, 60 * 8));
  EXPECT_EQ(pool(), early);
}

}  // namespace
