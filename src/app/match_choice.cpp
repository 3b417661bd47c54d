#include "app/match_choice.hpp"

#include "core/user_preferences.hpp"
#include "engine/scene.hpp"
#include "match/match.hpp"
#include "match/save_mode.hpp"
#include "match/team.hpp"
#include "presentation/stadium_info.hpp"
#include "shell/screen_manager.hpp"
#include "teams/all_team_data.hpp"
#include "teams/team_services.hpp"

namespace app {

bool startMatch(const MatchChoice& choice) {
  TeamServices::ensure();
  const auto side = AllTeamData::atd->getTeamFromShortName(choice.side);
  const auto against = AllTeamData::atd->getTeamFromShortName(choice.against);
  const auto& mode = GameMode::tournament;
  const int overChoice = mode->overChoice(choice.overs);
  if (!side || !against || side == against || overChoice < 0) return false;
  const auto entry = static_cast<std::size_t>(overChoice);

  mode->mode = Mode::FULLGAME;
  mode->SetCutSceneConfig();
  mode->difficultyD = Difficulty::getDifficulty(choice.difficulty, mode->allowedDifficulties);
  mode->bowlingSequence = mode->bowlingSequenceArray.at(entry);

  Match& match = *Match::mmd;
  match.gameMode = mode;
  match.yourTeam = side;
  match.opponentTeam = against;
  match.difficulty = mode->difficultyD.text;
  match.noOfOvers = choice.overs;
  match.overLimitPerBowler = mode->maxOversPerBowler.at(entry);
  match.stadiumMatchCondition = MatchTime::getMatchtime(choice.time);
  match.TimeOfMatch = MatchTime::getMatchtimeIndex(match.stadiumMatchCondition);
  match.stadiumPitchCondition = mode->defaultPitchType;
  if (const auto stadium = StadiumInfo::GetStadiumFromKey(choice.stadium)) match.SelectedStadiumInMatch = *stadium;
  match.isMultiplayerMatch = match.isPVPMatch = false;
  match.isWatched = choice.watch;
  if (SaveMode::instance) SaveMode::instance->isUserPlayingSaveMode = false;
  UserPreferences::p->SetControlsInUse(choice.controls);
  ScreenManager::sm->LoadGameScene("GameScene", engine::sceneName());
  return true;
}

}  // namespace app
