#include <gtest/gtest.h>

#include <algorithm>

#include "engine/files.hpp"
#include "engine/preferences.hpp"
#include "match/team.hpp"
#include "teams/all_player_data.hpp"
#include "teams/all_team_data.hpp"
#include "teams/customize_player_data.hpp"
#include "teams/server_data_config.hpp"
#include "teams/team_services.hpp"

namespace {

std::filesystem::path editsFile() { return engine::files::dataFolder() / "capsd.txt"; }

std::vector<std::string> keysOf(const Team& team) {
  std::vector<std::string> keys;
  for (const auto& player : team.rosterPlayerInfos) keys.push_back(player->keyName);
  return keys;
}

/// Each test finds the registries as after the first start of the game.
struct Edits : testing::Test {
  Edits() {
    TeamServices::ensure();
    engine::files::remove(editsFile());
    restart();
    engine::preferences::set("teamDelete3.11", 1);
    engine::preferences::set("teamDelete3.33", 1);
  }
  ~Edits() override {
    engine::files::remove(editsFile());
    restart();
  }
  static void restart() {
    AllPlayerData::apd->Initialize(ServerDataConfigPlayers::instance->robj_pal.results);
    AllTeamData::atd->Initilise(ServerDataConfigTeams::instance->robj.results);
    CustomizePlayerData::cpd->cpInstance = {};
    CustomizePlayerData::cpd->fetchAndUpdateCustomPlayers();
  }
  static Team& australia() { return *AllTeamData::atd->getTeamFromShortName("AUS"); }
};

TEST_F(Edits, ANewOrderAndCaptainAreThereAfterARestart) {
  auto order = keysOf(australia());
  std::reverse(order.begin(), order.begin() + 11);
  auto& edits = *CustomizePlayerData::cpd;
  edits.UpdateTeam("AUS", "_ODI", order, "", false);
  const auto captain = australia().rosterPlayerInfos[3];
  edits.updatePlayer(*captain, {.shortname = "Renamed", .isrighthandedbowler = true, .isrighthanded = true},
                     australia(), true);
  restart();

  EXPECT_EQ(keysOf(australia()), order);
  EXPECT_EQ(australia().captainIndex, 3);
  EXPECT_EQ(australia().captainPlayerInfo->name, "Renamed");
  EXPECT_EQ(australia().wickteKeeperInfo->role, "KEEPER");
  EXPECT_NE(AllPlayerData::uneditedAllPlayerInfos.at(captain->keyName)->name, "Renamed");
}

TEST_F(Edits, TheCaptainStaysWhoHeIsInANewOrder) {
  const auto captain = australia().captainPlayerInfo;
  auto order = keysOf(australia());
  std::rotate(order.begin(), order.begin() + 1, order.begin() + 11);
  CustomizePlayerData::cpd->UpdateTeam("AUS", "_ODI", order, "", false);
  EXPECT_EQ(australia().captainPlayerInfo, captain);
  EXPECT_EQ(australia().rosterPlayerInfos[static_cast<std::size_t>(australia().captainIndex)], captain);
}

TEST_F(Edits, ABadSquadOrADamagedFileHarmsNothingElse) {
  const auto before = keysOf(australia());
  CustomizePlayerData::cpd->UpdateTeam("AUS", "_ODI", std::vector<std::string>{"nobody"}, "", false);
  auto english = keysOf(*AllTeamData::atd->getTeamFromShortName("ENG"));
  std::swap(english[0], english[1]);
  CustomizePlayerData::cpd->UpdateTeam("ENG", "_ODI", english, "", false);
  EXPECT_EQ(keysOf(australia()), before);
  EXPECT_EQ(keysOf(*AllTeamData::atd->getTeamFromShortName("ENG")), english);

  engine::files::write(editsFile(), "{\"cplayers\": {");
  restart();
  EXPECT_EQ(keysOf(australia()), before);
  EXPECT_FALSE(engine::files::exists(editsFile())) << "it would be overwritten by the next change";
}

TEST_F(Edits, TheAuctionsSquadsComeBackFromTheirFile) {
  const auto& teams = *AllTeamData::atd;
  std::string line;
  for (const std::string& code : AllTeamData::vazModeTeamsName) {
    for (const auto& player : teams.getTeamFromShortName(code)->rosterPlayerInfos) line += player->keyName + ";";
    line += "~";
  }
  engine::files::write(AllTeamData::GetAuctionFilePath(), line + "\n");
  engine::preferences::set("resetOldTourData", 1);
  restart();
  const auto team = teams.getTeamFromShortName("GT_A");
  ASSERT_TRUE(team);
  EXPECT_EQ(team->fullName, "GUJARAT THUNDERBOLTS");
  EXPECT_EQ(team->rosterPlayerInfos.size(), 15u);
  EXPECT_EQ(team->jerseyConfig, teams.getTeamFromShortName("GT")->jerseyConfig);
  engine::files::remove(AllTeamData::GetAuctionFilePath());
}

}  // namespace
