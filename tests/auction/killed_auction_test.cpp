#include <gtest/gtest.h>
#include <spawn.h>
#include <sys/wait.h>

#include <chrono>
#include <csignal>
#include <cstdlib>
#include <thread>

#include "auction.hpp"
#include "auction/persistence/saved_squads.hpp"
#include "engine/files.hpp"
#include "engine/preferences.hpp"

namespace {

using namespace VazAuction;
namespace fs = std::filesystem;

/// Sells one player after the other until somebody kills it: the other half of the next test, in a process of its own.
struct Auctioneer : Auction {};
TEST_F(Auctioneer, DISABLED_IsKilled) {
  const fs::path own = engine::files::dataFolder().parent_path();
  engine::files::setDataFolder(std::getenv("KILLED_IN"));
  engine::preferences::open();
  fs::remove_all(own);  // nobody would do it after the kill
  rules.saveData.CheckResumeStat("bidder");
  rules.saveData.Resume();
  rules.StartingNew();  // where there is nothing to resume
  while (!model.GameOver) rules.skipBid.FastBid();
}

TEST_F(Auction, KilledBetweenTwoWritesGoesOnWithTheNextPlayer) {
  Players order;
  while (rules.DecideNext.DecidePool()) order.insert(order.end(), model.CurrentPool.begin(), model.CurrentPool.end());
  const fs::path own = engine::files::dataFolder(), folder = own / "killed";
  fs::create_directories(folder);
  ::setenv("KILLED_IN", folder.c_str(), 1);
  for (const char* sharing : {"GTEST_TOTAL_SHARDS", "GTEST_SHARD_INDEX"}) ::unsetenv(sharing);
  std::size_t placed = 0;
  for (int round = 0; round < 4; ++round) {
    char program[] = "/proc/self/exe", filter[] = "--gtest_filter=Auctioneer.*",
         all[] = "--gtest_also_run_disabled_tests", brief[] = "--gtest_brief=1";
    char* arguments[] = {program, filter, all, brief, nullptr};
    const auto squads = [&] {
      std::error_code none;
      const auto size = fs::file_size(folder / "SaveDatabidder", none);
      return none ? 0 : size;
    };
    const auto before = squads();
    pid_t auctioneer = 0;
    ASSERT_EQ(posix_spawn(&auctioneer, program, nullptr, nullptr, arguments, environ), 0);
    while (squads() < before + 1000) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    std::this_thread::sleep_for(std::chrono::milliseconds(round));
    ::kill(auctioneer, SIGKILL);
    ::waitpid(auctioneer, nullptr, 0);

    engine::files::setDataFolder(folder);
    ApplicationGameManager resumed;
    resumed.controller.saveData.CheckResumeStat("bidder");
    resumed.controller.saveData.Resume();
    const std::size_t last = placed;
    placed = resumed.model.AllUnsoldPlayer.size();
    for (const Franchise& team : resumed.model.VazTeams) placed += team.squad.size();
    EXPECT_GT(placed, last + 3);
    ASSERT_TRUE(resumed.model.CurrentSelectedPlayer);
    EXPECT_EQ(resumed.model.CurrentSelectedPlayer->PlayerName, order.at(placed)->PlayerName);
    engine::files::setDataFolder(own);
    engine::preferences::has("");  // the next one has the folder for itself
  }
}

TEST(SavedSquads, AreReadAsTheyAreWritten) {
  DataHolder player{
      .PlayerName = "A B", .PlayerType = Role::ALLROUNDER, .PrevTeam = "MI", .Pool = Grade::C, .stats = {}};
  player.stats = {"ind_ab", "false", "true", "India", "1 May 2000", "25", "Left-hand bat", "None", "7", "12", "80"};
  const std::string stats = "ind_ab;false;true;India;1 May 2000;25;Left-hand bat;None;7;12;80;|";
  const std::string empty = "GT?!3000000000!3~";
  const std::string squads = "MI?A B;ALL-ROUNDER;Uncapped;MI;" + stats + "!5!2~" + empty;
  const Franchise mi{.code = "MI", .BalanceValue = 5, .RetainCard = 2, .squad = {&player}};
  const Franchise gt{.code = "GT", .BalanceValue = 3'000'000'000};
  EXPECT_EQ(saved::write(mi) + saved::write(gt), squads);
  EXPECT_EQ(saved::writeUnsold({&player}), "A B;ALL-ROUNDER;Uncapped;MI;C;" + stats);

  const auto read = saved::readSquads(squads);
  ASSERT_TRUE(read && read->size() == 2);
  EXPECT_EQ(read->front().players.front().stats.retentionprice, "80");
  EXPECT_EQ(read->back().purse, 3'000'000'000);
  EXPECT_TRUE(saved::readUnsold("") && saved::readUnsold("")->empty());
  // Nothing of a damaged file is taken.
  for (std::size_t cut = 0; cut < squads.size() - empty.size() - 1; ++cut)
    EXPECT_FALSE(saved::readSquads(squads.substr(0, cut))) << squads.substr(0, cut);
}

}  // namespace
