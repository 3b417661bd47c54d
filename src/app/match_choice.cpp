#include "app/match_choice.hpp"

#include "app/ball_by_ball.hpp"
#include "core/analytics_event_system.hpp"
#include "core/modal_panel.hpp"
#include "core/user_preferences.hpp"
#include "economy/ad_system.hpp"
#include "engine/scene.hpp"
#include "match/match.hpp"
#include "match/played_mode.hpp"
#include "match/save_mode.hpp"
#include "match/scripted_match.hpp"
#include "match/team.hpp"
#include "presentation/ground/stadium_info.hpp"
#include "shell/screen_manager.hpp"
#include "teams/all_team_data.hpp"
#include "teams/team_services.hpp"

namespace app {

namespace {

/// A match that nobody plays never takes the place of a player's.
std::string saveKeyOf(const MatchChoice& choice) {
  if (choice.kept) return "KeptMatch";
  if (choice.watch || choice.scripted) return {};
  return choice.mode == "test" ? SaveMode::TestMatchUniqueKey : SaveMode::QuickMatchUniqueKey;
}

/// The loading scene is for those who come by the menu.
void openMatch() {
  if (engine::sceneName() == "MainMenu") return ScreenManager::sm->LoadGameScene("GameScene", "MainMenu");
  engine::loadScene("GameScene").open();
}

void resumeMatch(const MatchChoice& choice) {
  Match& match = *Match::mmd;
  SaveMode::instance->isUserPlayingSaveMode = true;
  SaveMode::restoreSetUp();
  match.isMultiplayerMatch = false;
  match.isWatched = choice.watch;
  PlayedMode::endAll();
  AdSystem::instance->atAdSpot("ResumeSavedGame", true);
  openMatch();
}

/// Nobody is asked. False where there is none to go on with.
bool resumeKeptMatch(const MatchChoice& choice) {
  if (!Match::mmd->object.get<BallByBall>()) Match::mmd->object.add<BallByBall>();
  SaveMode::currentMatchKey = saveKeyOf(choice);
  if (!SaveMode::hasSavedMatch(SaveMode::currentMatchKey) || SaveMode::isSaveIncompatible()) return false;
  resumeMatch(choice);
  return true;
}

}  // namespace

bool startOrResumeMatch(const MatchChoice& choice) {
  SaveMode::currentMatchKey = saveKeyOf(choice);
  if (!SaveMode::hasSavedMatch(SaveMode::currentMatchKey)) return startMatch(choice);
  const auto startAnew = [choice] {
    SaveMode::DeleteSavedMatchKeys(saveKeyOf(choice));
    startMatch(choice);
  };
  ModalPanel& dialog = ModalPanel::Instance();
  if (SaveMode::isSaveIncompatible())
    dialog.Alert(SaveMode::incompatibleSaveMsg, startAnew, ModalPanel::Action());
  else
    dialog.Choice(
        SaveMode::instance->GetSavePopupMsg(), [choice] { resumeMatch(choice); }, startAnew, ModalPanel::Action());
  return true;
}

bool startMatch(const MatchChoice& choice) {
  TeamServices::ensure();
  Match& match = *Match::mmd;
  if (choice.scripted && !match.object.get<ScriptedMatch>()) match.object.add<ScriptedMatch>();
  if (choice.controls) UserPreferences::p->SetControlsInUse(*choice.controls);
  if (choice.kept && resumeKeptMatch(choice)) return true;

  const bool chase = choice.mode == "chase", test = choice.mode == "test";
  const auto& teams = *AllTeamData::atd;
  const auto named = [&](const std::string& name) {
    return test ? teams.getTestTeamFromShortName(name, true) : teams.getTeamFromShortName(name);
  };
  const auto side = named(choice.side), against = named(choice.against);
  const auto& mode = test ? GameMode::testMatch : chase ? GameMode::quick : GameMode::tournament;
  const Mode kind = test ? Mode::TEST : chase ? Mode::CHASETARGET : Mode::FULLGAME;
  if (!side || !against || side == against || !match.chooseRules(mode, kind, choice.overs, choice.difficulty))
    return false;

  PlayedMode::endAll();
  match.yourTeam = side;
  match.opponentTeam = against;
  match.stadiumMatchCondition = MatchTime::getMatchtime(choice.time);
  match.TimeOfMatch = MatchTime::getMatchtimeIndex(match.stadiumMatchCondition);
  match.SelectedStadiumInMatch =
      *StadiumInfo::GetStadiumFromKey(choice.stadium.empty() ? StadiumInfo::kMaharashtra : choice.stadium);
  match.isMultiplayerMatch = match.isPVPMatch = false;
  match.isWatched = choice.watch;
  SaveMode::instance->isUserPlayingSaveMode = false;
  if (test)
    AnalyticsEventSystem::Test_Match_start(std::to_string(choice.overs), match.difficulty, side->fullName,
                                           against->fullName, match.matchUniqueKey);
  AnalyticsEventSystem::MatchStart(test ? "TestMatch" : "Quick");
  openMatch();
  return true;
}

}  // namespace app
