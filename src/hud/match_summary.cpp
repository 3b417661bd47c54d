#include "hud/match_summary.hpp"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "core/analytics_event_system.hpp"
#include "core/app_rating_handler.hpp"
#include "core/my_debug.hpp"
#include "core/no_internet_handler.hpp"
#include "core/user_preferences.hpp"
#include "economy/ad_system.hpp"
#include "economy/economy_manager.hpp"
#include "engine/preferences.hpp"
#include "engine/services_device.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "hud/custom_pop_up.hpp"
#include "hud/match_words.hpp"
#include "hud/pause_menu.hpp"
#include "match/ball_char.hpp"
#include "match/day_system.hpp"
#include "match/game_manager.hpp"
#include "match/in_play.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/over_management.hpp"
#include "match/save_mode.hpp"
#include "match/team.hpp"
#include "match/umpires/umpire.hpp"
#include "modes/custom_tour_manager.hpp"
#include "modes/level_based_manager.hpp"
#include "modes/live_series_data.hpp"
#include "multiplayer/mp_bot_manager.hpp"
#include "multiplayer/mp_manager.hpp"
#include "presentation/cutscenes/cut_scene_manager.hpp"
#include "presentation/sound/commentary_audio.hpp"
#include "pvp/pvp_manager.hpp"
#include "shell/screen_manager.hpp"
#include "shell/transition_effect_manager.hpp"
#include "shell/tutorial_manager.hpp"

namespace preferences = engine::preferences;
using Kova::Multiplayer::MpManager;

ENGINE_COMPONENT(MatchSummary, action(&MatchSummary::nextButton), action(&MatchSummary::OnClickFbFollow))

engine::Ref<MatchSummary> MatchSummary::ms;

namespace {

constexpr std::string_view kStreak = "matchWinningStreak";
/// 0 before the first won match, then 1 and 2: the first matches are easier.
constexpr std::string_view kEasing = "keepItEasyForFirstMatch";

/// Of the game's pages in social networks.
constexpr int kFollowedPage = 1;

// The looks of the middle panel.
constexpr std::string_view greenColor = "resultWin", blueColor = "resultTie", grayColor = "resultLost";

Match& match() { return *Match::mmd; }
bool isDrawn() { return Umpire::ump->isDrawn(*match().currentInnings); }

}  // namespace

void MatchSummary::wake() {
  ms = this;
  miniScoreCards = object.allBelow<Table4x2InMatchSummary>();
  for (Widget* hidden : {&screenPanel, &matchSummaryPanel, &tutorialComplete, &trophyBadge}) hidden->hide();
  BtnFBFollow.hide();
  if (Match::mmd) currentMode = match().GetCurrentGameMode();
}

// The end of a match.

void MatchSummary::showMatchSummary() {
  if (isMatchSummaryActive) return;
  isMatchSummaryActive = true;
  CommentaryAudio::instance->PlayEvent(CommentaryAudio::instance->commentaryPack->endScreenEvent);
  if (!TutorialManager::IsFTUEActive()) SaveMode::DeleteSavedMatchKeys(SaveMode::currentMatchKey);
  currentScreen = "Match_Summery_Screen";
  endTutorial();
  if (match().gameMode != GameMode::zcl && !PvPManager::instance->isUserPlayingPvPMode)
    PauseMenu::pm->CheckZelmoLeagueStatus();

  decide();
  userBatedFirst = match().userBatsFirst;
  if (!match().isWatched) countMatch();
  handToMode();
}

void MatchSummary::decide() {
  const Match::Runs runs = match().decidingRuns();
  yourScore = runs.yours;
  oppScore = runs.theirs;
  isTie = yourScore == oppScore || isDrawn();
  isWin = !isTie && yourScore > oppScore;
  resultLine.text = resultInWords();
}

/// For the user who has played it.
void MatchSummary::countMatch() {
  SetWinningStreak();
  BtnFBFollow.setShown(isWin && !SocialMediums::GetMediumURL(kFollowedPage).empty());
  const int easing = preferences::getInt(kEasing);
  if (isWin && !TutorialManager::IsFTUEActive() && easing < 2) preferences::set(kEasing, easing + 1);
}

void MatchSummary::SetWinningStreak() { preferences::set(kStreak, isWin ? GetWinningStreak() + 1 : 0); }
int MatchSummary::GetWinningStreak() { return preferences::getInt(kStreak); }

/// The card mode and the level career reward a match themselves. Tours, tournaments and the championship keep no
/// standings yet, and end in the common summary.
void MatchSummary::handToMode() {
  if (CustomTourManager::ctm->isUserPlayingCustomTour) return showMatchSummary2();
  if (PvPManager::instance->isUserPlayingPvPMode) {
    screenPanel.show();
    return PvpResultScreen::instance->GoToResultScreen();
  }
  currentMode == GameModes::KovaJourney ? LbModeMatchSummarySetup() : showMatchSummary2();
}

void MatchSummary::LbModeMatchSummarySetup() {
  LevelBasedManager::instance->matchComplete = true;
  showResult();
}

void MatchSummary::showTutorialComplete() {
  isMatchSummaryActive = true;
  screenPanel.hide();
  tutorialComplete.show();
  endTutorial();
}

void MatchSummary::endTutorial() {
  if (!UserPreferences::p->IsFTUE()) return;
  constexpr std::string_view kFirstEnd = "FirstLaunchCheckFor_Bowl_Tutorial_End";
  if (preferences::getInt(kFirstEnd, 1) == 1) {
    AnalyticsEventSystem::TD_Tutorial("Bowl_Tutorial_End");
    preferences::set(kFirstEnd, 0);
  }
  AnalyticsEventSystem::TD_Tutorial("Tutorial_End");
  AnalyticsEventSystem::TD_Tutorial("Tutorial_Result_Screen");
  UserPreferences::p->setIsFTUE(false);
  UserPreferences::p->setFTUEStartedFromSettings(false);
}

void MatchSummary::HandleOpponentLeftCase(std::string_view endReason) {
  MyDebug::_log("Match ended: ", endReason);
  CustomPopUp::instance->hide();
  engine::time::setScale(1);
  if (screenPanel.isShown()) return;  // who leaves after the last ball changes nothing
  isMatchSummaryActive = true;
  isWin = true;
  isTie = false;
  resultLine.text = "YOUR OPPONENT HAS LEFT";
  showMatchSummary2();
}

// The common summary.

void MatchSummary::showMatchSummary2() {
  rewardedCoins = 0;
  bagImage.hide();
  ticketRewardImageObj.hide();
  if (needToShowTransition()) TransitionEffectManager::TEM->PlayTransitionEffect(0);
  if (isWin && !match().isWatched && AppRatingHandler::instance) AppRatingHandler::instance->ShowRatePopup();

  EconomyManager::instance->OnMatchReward.leave(*this);
  EconomyManager::instance->OnMatchReward.join(*this, &MatchSummary::updateMatchRewardUI);
  gratify();
  if (LiveSeriesData::instance->isUserPlayingLiveEventMode) saveLiveResult();
  showResult();

  preferences::set("totalCoins", preferences::getInt("totalCoins", 200));
  preferences::set("USER_LIFETIME_SCORE", preferences::getInt("USER_LIFETIME_SCORE"));
}

void MatchSummary::showResult() {
  const std::array sides{match().yourTeam, match().opponentTeam};
  for (std::size_t i = 0; i < sides.size(); ++i) {
    flags.at(i)->sprite = sides[i]->flag;
    sideNames.at(i)->text = sides[i]->fullName;
  }
  SetMatchResultUI(isTie, isWin);
  screenPanel.show();
  commonModePanel.show();
  rewardButton.text = "OK";
  rewardButton.interactable = true;
  rewardButton.pressed.clear();
  rewardButton.pressed.join(*this, &MatchSummary::nextButton);
  showMatchOver(*match().currentInnings);
  matchSummaryPanel.show();
}

/// A match that ends with a boundary, a wicket or an extra goes on without a cut, where nothing shows it again.
bool MatchSummary::needToShowTransition() const {
  const Innings& innings = *match().currentInnings;
  const auto last = innings.overManager->lastBall;
  if (!last) return false;
  const bool eventful = last->reachedBoundary || last->isWicket || !last->isLegal() || last->isFreeHit;
  const bool replayed = UserPreferences::p->IsReplayActive() && !TutorialManager::IsFTUEActive() &&
                        !innings.declaredInnings && !last->isThirdUmpireRef && !last->isHitByLeg;
  return CutSceneManager::csm->IsCutsceneEnabled(CutSceneCode::UMP) || !eventful || replayed;
}

/// The economy answers with the reward inside these calls.
void MatchSummary::gratify() {
  if (match().isWatched) return;
  if (!match().isMP()) return EconomyManager::instance->GratifyReward();
  const bool friends = MpManager::instance && MpManager::instance->isFriendsMatch;
  qualificationSummary.setShown(friends);
  if (friends) qualificationSummary.text = isWin ? "YOU WON!" : "YOU LOSE!";
  Kova::Multiplayer::MPPlayerBot::UpdateMatchHistory(isWin ? 1 : -1);
  if (!friends) EconomyManager::instance->GratifyReward(match().noOfOvers, isWin, isTie, MpModes::oneVsoneMode);
}

void MatchSummary::updateMatchRewardUI(Wallet wallet) {
  ticketRewardImageObj.setShown(tickets != 0);
  rewardedCoins = wallet.coins;
  const bool isLostToPeer = match().isMP() && !isWin && !isTie;
  matchSummary.setShown(isLostToPeer || tickets != 0 || wallet.IsCoinRewarded());
  rewardImage.setShown(wallet.IsCoinRewarded());
  if (isLostToPeer) {
    matchSummary.text = "You lost the match";
    return;
  }
  matchSummary.text = fmt::format("You have won {}{}", wallet.coins, wallet.coins > 1 ? " Coins" : " Coin");
  if (tickets != 0) matchSummary.text += fmt::format(" and {} tickets", tickets);
}

void MatchSummary::saveLiveResult() const {
  LiveSeriesData& live = *LiveSeriesData::instance;
  const std::string side = engine::text::upper(match().yourTeam->displayName);
  live.saveLiveGameResult(live.selectedSeriesName, live.selectedMatchName,
                          isTie   ? (isDrawn() ? "Draw" : "Tie")
                          : isWin ? side + " Won"
                                  : side + " Lost");
}

void MatchSummary::SetMatchResultUI(bool tie, bool win) {
  // Who has only watched has neither won nor lost.
  const bool watched = match().isWatched;
  const bool lost = !tie && !win && !watched;
  matchResultTitle.show();
  if (overrideTitleImage) {
    matchResultTitle.grey = false;
    matchResultTitle.sprite = watched ? engine::ui::Sprite("title/result")
                              : tie   ? tieTitle
                              : win   ? winTitle
                                      : lostTitle;
  }
  midPanelImage.setStyle(tie || watched ? blueColor : win ? greenColor : grayColor);
  // A series that was won with a lost last match keeps its colours.
  const bool grey = lost && matchResultTitle.sprite != winTitle;
  rewardImage.grey = ticketRewardImage.grey = bagImage.grey = grey;
  grayOutConfettiImage.setShown(lost);
  animatedConfetti.setShown(!lost);
  glowIcon.setShown(!lost);
  prizes.setShown(std::ranges::any_of(prizes.children(), &engine::Object::isShown));
  CommentaryAudio& commentary = *CommentaryAudio::instance;
  tie ? commentary.MatchOverTie() : lost ? commentary.MatchOverLoss() : commentary.MatchOverWon();
}

void MatchSummary::GrayOutTrophyBadge() { feather1.grey = feather2.grey = trophyIcon.grey = true; }

void MatchSummary::showMatchOver(const Innings& currentInnings) {
  Table4x2InMatchSummary &left = *miniScoreCards.at(0), &right = *miniScoreCards.at(1);
  if (isTestMatch()) {
    const auto index = static_cast<std::size_t>(std::max(currentInnings.inningIndex, 1));
    const int over = DaySystem::lastOver(), session = DaySystem::getSessionInt(over), day = DaySystem::getDayInt(over);
    left.update(*match().allInnings[index - 1], true, session, day);
    right.update(*match().allInnings[index], true, session, day);
  } else if (match().gameMode->mode == Mode::FULLGAME) {
    left.update(*match().firstInnings(), true);
    right.update(*match().secondInnings(), true);
  } else {
    left.update(*match().firstInnings(), false);
    right.update(*match().firstInnings(), true);
  }
}

// Away from here.

void MatchSummary::OnClickFbFollow() {
  AnalyticsEventSystem::SocialSharing(SocialMediums::GetMediumName(kFollowedPage), "matchresult");
  engine::device::openLink(SocialMediums::GetMediumURL(kFollowedPage));
}

void MatchSummary::hideMatchSummary() {
  GameManager::leaveMatch();
  for (const char* name : {"BatsmanOut", "OverComplete", "BatsmanSelection", "BatsmanWalkin"})
    if (const AdSpot* spot = AdSystem::instance->getAdSpot(name)) spot->resetAdPattern();
  ScreenManager::sm->LoadGameScene("MainMenu", "GameScene");
}

void MatchSummary::nextButton() {
  hideMatchSummary();
  if (match().isMP()) ReturningFromGameScene::instance->mpIsReturningFromGameScene = true;
  match().isPVPMatch = false;
  if (PvPManager& cards = *PvPManager::instance; cards.isUserPlayingPvPMode) {
    if (NoInternetHandler::isInternetActive() && !cards.GetMatchUpdatePending())
      ReturningFromGameScene::instance->PvpReturningFromGameScene = true;
    else
      cards.isUserPlayingPvPMode = false;
  }
  if (!TutorialManager::IsFTUEActive()) AdSystem::instance->atAdSpot("matchSummary", true);
}
