#include <gtest/gtest.h>

#include <set>

#include "engine/ui/vector_art.hpp"
#include "game.hpp"
#include "teams/all_player_data.hpp"
#include "teams/all_team_data.hpp"
#include "teams/player_role_sprite_util.hpp"
#include "teams/rivals.hpp"
#include "teams/stored_file.hpp"
#include "teams/team.hpp"

namespace {

using Databases = Game;

TEST_F(Databases, EverySideCanPlay) {
  ASSERT_EQ(AllTeamData::atd->allTeamsDict.size(), 62u);
  for (const auto& [id, team] : AllTeamData::atd->allTeamsDict) {
    SCOPED_TRACE(id);
    ASSERT_GE(team->rosterPlayerInfos.size(), 12u);
    int bowlers = 0, keepers = 0;
    std::set<std::string> styles, names, faces;
    std::set<int> numbers;
    for (std::size_t i = 0; i < team->rosterPlayerInfos.size(); ++i) {
      const auto& player = *team->rosterPlayerInfos[i];
      names.insert(player.name);
      faces.insert(player.modelConfig.at("face").meshName);
      numbers.insert(player.careerStats->runsScored % 100);
      EXPECT_LE(player.bowlerAbility->maxBallSpeed, 160);
      if (player.bowlerAbility->isSpinBowler) EXPECT_FALSE(player.bowlerAbility->deliveryTypes.empty());
      if (i >= 11) continue;
      EXPECT_GE(player.battingSkill, team->rosterPlayerInfos[10]->battingSkill) << "bats worse than number eleven";
      keepers += player.role == "KEEPER";
      if (player.mayBowl()) ++bowlers, styles.insert(player.bowlerAbility->bowlingStyle);
    }
    EXPECT_EQ(names.size(), team->rosterPlayerInfos.size());
    EXPECT_EQ(faces.size(), team->rosterPlayerInfos.size());
    EXPECT_EQ(numbers.size(), team->rosterPlayerInfos.size()) << "two shirts with one number";
    EXPECT_GE(bowlers, 6);
    EXPECT_GE(styles.size(), 3u);
    EXPECT_EQ(keepers, 1);
    EXPECT_LT(team->captainIndex, 11);
    EXPECT_GE(team->bowlingOrder.size(), 6u);
    EXPECT_TRUE(team->archRival.lock());
  }
}

TEST_F(Databases, SidesAreFoundByFormat) {
  const auto& teams = *AllTeamData::atd;
  EXPECT_FALSE(teams.getTeamFromShortName("IND_T"));
  EXPECT_EQ(teams.getTestTeamFromShortName("IND", true)->teamId, "IND_T");
  EXPECT_EQ(teams.getTestTeamFromShortName("IND", false)->teamId, "IND");
  EXPECT_EQ(teams.getTeamFullName("India")->teamId, "IND");
}

TEST_F(Databases, AnInternationalKeepsHisCountryAndAHiredManTakesHisFranchise) {
  for (const auto& player : AllTeamData::atd->getTeamFromShortName("AUS")->rosterPlayerInfos)
    EXPECT_EQ(player->country, "AUS") << player->name;
  int own = 0;
  for (const auto& player : AllTeamData::atd->getTeamFromShortName("MI")->rosterPlayerInfos)
    own += player->country == "MI";
  EXPECT_GE(own, 5);
}

TEST_F(Databases, EverySideAndRoleHasItsPicture) {
  const auto drawn = [](const engine::ui::Sprite& sprite) { return engine::ui::drawArt(sprite.name(), 24, 16).rgba; };
  const auto unknown = drawn("Flags/nobody");
  for (const auto& [id, team] : AllTeamData::atd->allTeamsDict) {
    EXPECT_NE(drawn(team->flag), unknown) << id;
    EXPECT_NE(drawn(team->smallFlag), unknown) << id;
  }
  for (const char* role : {"BATSMAN", "BOWLER", "KEEPER", "ALL_ROUNDER"})
    EXPECT_NE(drawn(PlayerRoleSpriteUtil::getSprite(role)), unknown) << role;
  EXPECT_FALSE(PlayerRoleSpriteUtil::getSprite("bowler"));
  EXPECT_GE(allRivals().size(), 300u);
  for (const Rival& rival : allRivals()) {
    EXPECT_NE(drawn("profile pics/" + rival.picture), unknown) << rival.name;
    EXPECT_NE(drawn("Flags/" + rival.country), unknown) << rival.name;
  }
}

TEST_F(Databases, AFileThatIsNoDatabaseGivesWayToTheBuiltInOne) {
  const StoredFile players("PlayersData.txt"), teams("TeamsData.txt");
  for (const char* text : {"", "{\"results\": [{\"keyname\"", "[1, 2]", "{\"results\": [7]}"}) {
    players.write(text);
    teams.write(text);
    ASSERT_TRUE(restartGame()) << text;
    EXPECT_EQ(AllTeamData::atd->allTeamsDict.size(), 62u) << text;
  }
}

TEST_F(Databases, OfTwoThatDoNotFitOnlyTheOneToBlameGivesWay) {
  PlayerDatabase people = ServerDataConfigPlayers::instance->robj_pal;
  TeamDatabase sides = ServerDataConfigTeams::instance->robj;
  people.results.front().shortname = "Mine";
  sides.results.resize(2);
  const StoredFile players("PlayersData.txt"), teams("TeamsData.txt");
  const auto startWith = [&](const PlayerDatabase& somePlayers, const TeamDatabase& someTeams) {
    players.write(engine::json::write(somePlayers));
    teams.write(engine::json::write(someTeams));
    restartGame();
    return std::pair(AllPlayerData::apd->allplayerInfo.front()->name == "Mine",
                     static_cast<int>(AllTeamData::atd->allTeamsDict.size()));
  };
  const PlayerDatabase stranger{{{.keyname = "stranger"}}};
  const TeamDatabase strangers{{{.shortname = "WHO", .players = {"who"}}}};
  EXPECT_EQ(startWith(people, sides), std::pair(true, 2));
  EXPECT_EQ(startWith(stranger, sides), std::pair(false, 2));
  EXPECT_EQ(startWith(people, strangers), std::pair(true, 62));
  EXPECT_EQ(startWith(stranger, strangers), std::pair(false, 62));
}

TEST_F(Databases, BadRecordsAreLeftOutAndTheRestPlays) {
  PlayerDatabase people = ServerDataConfigPlayers::instance->robj_pal;
  const PlayerRecord first = people.results.front();
  people.results.push_back({.keyname = first.keyname, .shortname = "Double"});
  TeamRecord holed = ServerDataConfigTeams::instance->robj.results.front(), small = holed;
  const TeamRecord whole = ServerDataConfigTeams::instance->robj.results.back();
  const std::string captain = holed.players.at(holed.captain = 7), keeper = holed.players.at(holed.keeper);
  holed.players.front() = "nobody";
  small.shortname = "TEN";
  small.players.resize(10);
  const StoredFile players("PlayersData.txt"), teams("TeamsData.txt");
  players.write(engine::json::write(people));
  teams.write(engine::json::write(TeamDatabase{{small, holed, holed, whole}}));

  ASSERT_TRUE(restartGame());
  EXPECT_EQ(AllPlayerData::allPlayerInfos.at(first.keyname)->name, first.shortname);
  ASSERT_EQ(AllTeamData::atd->allTeamsDict.size(), 2u);
  const Team& team = *AllTeamData::atd->allTeamsDict.at(holed.shortname);
  EXPECT_EQ(team.indexPos, 1);
  EXPECT_EQ(team.rosterPlayerInfos.size(), 14u);
  EXPECT_EQ(team.captainPlayerInfo->keyName, captain);
  EXPECT_EQ(team.wickteKeeperInfo->keyName, keeper);
}

}  // namespace
