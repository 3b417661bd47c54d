#include <gtest/gtest.h>

#include <algorithm>

#include "engine/at.hpp"
#include "engine/files.hpp"
#include "engine/preferences.hpp"
#include "engine/ui/widget.hpp"
#include "game.hpp"
#include "teams/all_player_data.hpp"
#include "teams/all_team_data.hpp"
#include "teams/customize_player_data.hpp"
#include "teams/stored_file.hpp"
#include "teams/team.hpp"

namespace {

std::vector<std::string> keysOf(const Team& team) {
  std::vector<std::string> keys;
  for (const auto& player : team.rosterPlayerInfos) keys.push_back(player->keyName);
  return keys;
}

struct Edits : Game {
  static Team& australia() { return *AllTeamData::atd->getTeamFromShortName("AUS"); }

  StoredFile file{"capsd.txt"};
};

TEST_F(Edits, ANewOrderAndCaptainAreThereAfterARestart) {
  auto order = keysOf(australia());
  std::reverse(order.begin(), order.begin() + 11);
  auto& edits = *CustomizePlayerData::cpd;
  edits.UpdateTeam("AUS", "_ODI", order, "", false);
  const auto captain = australia().rosterPlayerInfos[3];
  edits.updatePlayer("Renamed", true, true, captain->keyName, "AUS", true, *captain, "_ODI", "");
  restartGame();

  EXPECT_EQ(keysOf(australia()), order);
  EXPECT_EQ(australia().captainIndex, 3);
  EXPECT_EQ(australia().captainPlayerInfo->name, "Renamed");
  EXPECT_EQ(australia().wickteKeeperInfo->role, "KEEPER");
  EXPECT_NE(AllPlayerData::uneditedAllPlayerInfos.at(captain->keyName)->name, "Renamed");
}

TEST_F(Edits, ANameIsNeverMarkup) {
  const auto opener = australia().rosterPlayerInfos[0];
  CustomizePlayerData::cpd->updatePlayer("<size=100000>Joe", true, true, opener->keyName, "AUS", false, *opener, "_ODI",
                                         "");
  engine::ui::Text label;
  label.text = opener->name;
  EXPECT_TRUE(label.text.ends_with("size=100000>Joe"));
  EXPECT_EQ(label.plain(), label.text);
}

TEST_F(Edits, OnlyThoseWhoBowlChangeArmAndStyle) {
  for (const auto& player : australia().rosterPlayerInfos) {
    SCOPED_TRACE(player->role);
    const auto was = player->getCopy();
    const auto edit = [&](bool rightHanded, bool rightArm) {
      CustomizePlayerData::cpd->updatePlayer(was->name, rightHanded, rightArm, was->keyName, "AUS", false, *player,
                                             "_ODI", "LM");
    };
    edit(was->isRightHanded, was->isRightHandedBowler);
    EXPECT_EQ(player->bowlerAbility->bowlingStyle, was->bowlerAbility->bowlingStyle) << "a style alone is not kept";

    edit(!was->isRightHanded, !was->isRightHandedBowler);
    const bool bowls = was->role == "BOWLER" || was->role == "ALL_ROUNDER";
    EXPECT_NE(player->isRightHanded, was->isRightHanded);
    EXPECT_EQ(player->isRightHandedBowler != was->isRightHandedBowler, bowls);
    EXPECT_EQ(player->bowlerAbility->bowlingStyle, bowls ? "LM" : was->bowlerAbility->bowlingStyle);
  }
}

TEST_F(Edits, TheCaptainStaysWhoHeIsInANewOrder) {
  const auto captain = australia().captainPlayerInfo;
  auto order = keysOf(australia());
  std::rotate(order.begin(), order.begin() + 1, order.begin() + 11);
  CustomizePlayerData::cpd->UpdateTeam("AUS", "_ODI", order, "", false);
  EXPECT_EQ(australia().captainPlayerInfo, captain);
  EXPECT_EQ(engine::at(australia().rosterPlayerInfos, australia().captainIndex), captain);
}

TEST_F(Edits, ABadSquadOrADamagedFileHarmsNothingElse) {
  const auto before = keysOf(australia());
  CustomizePlayerData::cpd->UpdateTeam("AUS", "_ODI", std::vector<std::string>{"nobody"}, "", false);
  auto english = keysOf(*AllTeamData::atd->getTeamFromShortName("ENG"));
  std::swap(english[0], english[1]);
  CustomizePlayerData::cpd->UpdateTeam("ENG", "_ODI", english, "", false);
  EXPECT_EQ(keysOf(australia()), before);
  EXPECT_EQ(keysOf(*AllTeamData::atd->getTeamFromShortName("ENG")), english);

  file.write("{\"cplayers\": {");
  restartGame();
  EXPECT_EQ(keysOf(australia()), before);
  EXPECT_FALSE(engine::files::exists(file.path)) << "it would be overwritten by the next change";
}

TEST_F(Edits, AWriteThatFailsKeepsTheOldFile) {
  const auto opener = australia().rosterPlayerInfos[0];
  const auto rename = [&](const char* name) {
    CustomizePlayerData::cpd->updatePlayer(name, true, true, opener->keyName, "AUS", false, *opener, "_ODI", "");
  };
  rename("Kept");
  const std::filesystem::path beside = file.path.string() + ".new";
  std::filesystem::create_directories(beside / "in the way");
  rename("Lost");
  std::filesystem::remove_all(beside);
  EXPECT_EQ(opener->name, "Kept");
  restartGame();
  EXPECT_EQ(australia().rosterPlayerInfos[0]->name, "Kept");
}

TEST_F(Edits, OnlyTheSidesOfAnOldVersionAreDropped) {
  const auto upgradeWith = [&](std::string_view text) {
    engine::preferences::remove("teamDelete3.11");
    engine::preferences::remove("teamDelete3.33");
    file.write(text);
    restartGame();
  };
  auto order = keysOf(australia());
  const CustomPlayers old{{{order[0], {.shortname = "Old"}}}, {{"AUS", {.captainname = order[10]}}}};
  upgradeWith(engine::json::write(old));
  EXPECT_EQ(australia().rosterPlayerInfos[0]->name, "Old");
  EXPECT_NE(australia().captainIndex, 10);

  upgradeWith("damaged");
  std::swap(order[0], order[1]);
  CustomizePlayerData::cpd->UpdateTeam("AUS", "_ODI", order, "", false);
  EXPECT_EQ(keysOf(australia()), order) << "the first new edit was taken for an old one";
}

}  // namespace
