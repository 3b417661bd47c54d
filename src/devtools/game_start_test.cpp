#include "devtools/game_start_test.hpp"

#include <algorithm>

#include "core/my_debug.hpp"
#include "core/my_math.hpp"
#include "core/scenes.hpp"
#include "core/user_preferences.hpp"
#include "match/match.hpp"
#include "match/played_mode.hpp"
#include "match/save_mode.hpp"
#include "match/team.hpp"
#include "modes/levels/level_based_manager.hpp"
#include "modes/match_set_up.hpp"
#include "shell/screen_manager.hpp"
#include "teams/all_team_data.hpp"

ENGINE_COMPONENT(GameStartTest)

namespace {

constexpr std::string_view kSide = "AUS_T";
constexpr std::string_view kStadium = "std_zid";
constexpr std::string_view kLevel = "level1";

}  // namespace

void GameStartTest::start() {
  StartGame();
  object.keepAcrossScenes();
}

void GameStartTest::StartGame() {
  const auto side = AllTeamData::atd->getTestTeamFromShortName(kSide, false);
  LevelBasedManager& levels = *LevelBasedManager::instance;
  if (!side || !levels.GetCurrentLevelData(kLevel)) return MyDebug::logError("The test match has no side or no level");
  UserPreferences::p->setIsFTUE(false);
  UserPreferences::p->setFTUEStartedFromSettings(false);
  SaveMode::instance->isUserPlayingSaveMode = false;
  SaveMode::currentMatchKey.clear();
  PlayedMode::endAll();

  Match& match = *Match::mmd;
  GameMode& rules = match.takeRules(GameMode::kovaJourney);
  rules.mode = Mode::CHASETARGET;
  rules.difficultyD =
      Difficulty::getDifficulty(levels.levelData.objectiveDefinition.difficulty, rules.allowedDifficulties);
  if (!rules.bowlingSequenceArray.empty()) rules.bowlingSequence = rules.bowlingSequenceArray.front();
  rules.SetCutSceneConfig();
  match.difficulty = rules.difficultyD.text;
  if (match.noOfOvers < 1) match.noOfOvers = levels.currentlevel.overs;
  levels.currentlevel.overs = match.noOfOvers;
  levels.matchComplete = false;
  match.overLimitPerBowler = std::clamp(match.noOfOvers / 5, 1, 10);
  match.target = levels.currentlevel.target;
  match.wicketsLost = levels.currentlevel.wicketsFallen;
  match.yourTeam = side;
  match.opponentTeam = std::make_shared<Team>(*side);  // its players are others
  match.isPVPMatch = false;
  match.CommentrySwictchable();
  match.matchUniqueKey = Kova::Core::Common::MyMath::getUniqueKey();
  ScreenManager::sm->LoadGameScene(scenes::match, "AnimatingCrowd", false);

  takeUsualGround(*StadiumInfo::GetStadiumFromKey(kStadium));
  match.TimeOfMatch = MatchTime::TimeIndex::Morning;
}
