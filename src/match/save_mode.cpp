/*
 * Decides when the match in play goes to disk, under which key, and when it comes back.
 * Umpire::Serialise opens the save on its first write and then adds one step per call, headed by a
 * short summary for the menus. Resuming takes two stages: Umpire::Deserialise opens the save and
 * restores the set-up, and restorePlay later fills in innings and figures through the same object.
 * The keys are built from the user's id, so a change of user rebuilds them and drops the open
 * save. A list of keys per user in the preferences lets the saves of a former user be erased.
 */
#include "match/save_mode.hpp"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <memory>
#include <sstream>

#include "core/build_settings.hpp"
#include "core/custom_build_settings.hpp"
#include "core/game_profile_manager.hpp"
#include "core/my_debug.hpp"
#include "core/my_math.hpp"
#include "core/user_preferences.hpp"
#include "core/user_profile.hpp"
#include "engine/preferences.hpp"
#include "fielding/field_manager.hpp"
#include "fielding/field_view.hpp"
#include "match/in_play.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/over_management.hpp"
#include "match/saved_match.hpp"
#include "match/team.hpp"
#include "match/umpire.hpp"
#include "modes/live_series_data.hpp"
#include "presentation/cam_manager.hpp"
#include "pvp/pvp_manager.hpp"

using Kova::Core::Common::MyMath;

ENGINE_COMPONENT(SaveMode)

engine::Ref<SaveMode> SaveMode::instance;
std::string SaveMode::currentMatchKey;
std::string SaveMode::TournamentMatchUniqueKey;
std::string SaveMode::CustomTourMatchUniqueKey;
std::string SaveMode::T20MatchUniqueKey;
std::string SaveMode::QuickMatchUniqueKey;
std::string SaveMode::OneDayMatchUniqueKey;
std::string SaveMode::TestMatchUniqueKey;
std::string SaveMode::WtcMatchUniqueKey;
std::string SaveMode::VazAuctionMatchKey;

namespace {

/// The match in play, once something of it is on the disk.
std::unique_ptr<SavedMatch> inPlay;

// The user for whom the keys were last built. The profile handler compares with it, so that
// setting the same profile again leaves the current match alone.
std::string userOfKeys;

struct ModeKey {
  std::string& key;
  const char* prefix;
};
// Each entry refers to one of the static strings above, so assigning to `key` changes the SaveMode
// member itself, even though the array is const.
const std::array<ModeKey, 8> modeKeys{{
    {SaveMode::TournamentMatchUniqueKey, "TournamentMatch"},
    {SaveMode::CustomTourMatchUniqueKey, "CustomTourMatch"},
    {SaveMode::T20MatchUniqueKey, "T20Match"},
    {SaveMode::QuickMatchUniqueKey, "QuickMatch"},
    {SaveMode::OneDayMatchUniqueKey, "ODIMatch"},
    {SaveMode::TestMatchUniqueKey, "TestMatch"},
    {SaveMode::WtcMatchUniqueKey, "WTCTourMatch"},
    {SaveMode::VazAuctionMatchKey, "VazAuctionMatch"},
}};

std::string userId() {
  const auto& profiles = GameProfileManager::instance;
  return profiles && profiles->currentUser ? profiles->currentUser->userId : std::string(UserProfile::OrphanId);
}

// Tournaments and live events save under keys of their own, so that a user's saves are kept as a list.
std::string listOf(std::string_view user) { return fmt::format("savedMatches_{}", user); }

// One key per line, so a key must not contain a line break. An empty text gives an empty list.
std::vector<std::string> savesOf(std::string_view user) {
  std::vector<std::string> keys;
  std::istringstream lines(engine::preferences::getText(listOf(user)));
  for (std::string key; std::getline(lines, key);) keys.push_back(key);
  return keys;
}

void keepInList(const std::string& key, bool listed) {
  auto keys = savesOf(userId());
  // The count of 0 or 1 is compared with the wanted state, so adding a listed key or removing an
  // unlisted one leaves the preferences untouched.
  if (std::ranges::count(keys, key) == listed) return;
  if (listed)
    keys.push_back(key);
  else
    std::erase(keys, key);
  engine::preferences::set(listOf(userId()), fmt::format("{}", fmt::join(keys, "\n")));
}

// The readers below pick these texts by position, and they are stored in the save, so their order
// matters. A Test gives 11 texts and other matches 8; GetSavePopupMsg tells the two kinds apart by
// that number.
std::vector<std::string> summarise() {
  const Match& match = *Match::mmd;
  const Innings& innings = *match.currentInnings;
  const Team &batting = *innings.battingTeam, &bowling = *innings.bowlingTeam;
  const std::string runs = std::to_string(innings.overManager->totalRuns);
  const std::string wickets = std::to_string(innings.wicketsFallen);
  const std::string& stadium = match.SelectedStadiumInMatch.displayName;
  const std::string& key = SaveMode::currentMatchKey;

  if (isTestMatch()) {
    const bool second = innings.inningIndex == 1;
    const Innings& first = *match.firstInnings();
    return {batting.displayName,
            bowling.displayName,
            runs,
            std::to_string(batting.getTotalRunsScoredInAllInnings()),
            std::to_string(bowling.getTotalRunsScoredInAllInnings()),
            wickets,
            second && first.declaredInnings ? "yes" : "no",
            std::to_string(innings.inningIndex),
            second ? std::to_string(first.wicketsFallen) : "0",
            stadium,
            key};
  }
  const bool first = match.gameMode->mode == Mode::FULLGAME && innings.isFirstInnings();
  return {batting.displayName,
          bowling.displayName,
          runs,
          wickets,
          first ? innings.overManager->oversStatusString() : std::to_string(match.target),
          first ? "first" : "second",
          stadium,
          key};
}

/// "57/2 (6.3)", or with the target in place of the overs.
std::string standOfInnings(const std::vector<std::string>& texts) {
  return fmt::format("{}/{} ({}{})", texts[2], texts[3], texts[5] == "first" ? "" : "TRG :", texts[4]);
}

/// "2ND 57/2(LEAD :12)"
std::string standOfTest(const std::vector<std::string>& texts) {
  // Innings 0 and 1 count as "1ST", 2 and 3 as "2ND". The lead is the batting side's total less
  // the bowling side's: 212 against 200 gives 12, and 190 against 200 gives "TRAIL :10".
  const int innings = MyMath::ParseInt(texts[7]);
  const int lead = MyMath::ParseInt(texts[3]) - MyMath::ParseInt(texts[4]);
  const std::string now = fmt::format("{} {}/{}", innings < 2 ? "1ST" : "2ND", texts[2], texts[5]);
  switch (innings) {
    case 0:
      return now;
    case 1:
      // With 300 for 8 declared by a side called Reds, this gives "1ST 57/2(Reds 300/8d)". Without
      // a declaration the wickets are left out.
      return fmt::format("{}({} {}{})", now, texts[1], texts[4], texts[6] == "yes" ? "/" + texts[8] + "d" : "");
    case 2:
      return fmt::format("{}({} :{})", now, lead < 0 ? "TRAIL" : "LEAD", std::abs(lead));
    default:
      return fmt::format("{}(TRG :{})", now, texts[4]);
  }
}

}  // namespace

// The first instance outlives scene changes; a later one destroys its own object and leaves the
// keys as they are.
void SaveMode::wake() {
  if (instance) {
    object.destroy();
    return;
  }
  instance = this;
  object.keepAcrossScenes();
  useKeysOf(userId());
}

void SaveMode::start() {
  const auto& profiles = GameProfileManager::instance;
  if (!profiles) return;
  // The profile of the same user may be set again in the middle of a match.
  profiles->OnSetUserProfileEx.join(*this, [](const auto& profile, const auto& before, bool) {
    // Going on for the same user would clear currentMatchKey and close the save in the middle of a
    // match.
    if (!profile || profile->userId == userOfKeys) return;
    if (before) {
      MyDebug::_savemodeLog("ON LAST LOGGED IN PROFILE is not same as current profile");
      // The list is needed to find the files, so it is removed after them.
      for (const auto& key : savesOf(before->userId)) SavedMatch(key).erase();
      engine::preferences::remove(listOf(before->userId));
    }
    useKeysOf(profile->userId);
  });
}

// For user "42" the T20 key becomes "T20Match42". The current key and the open save are dropped as
// well, or the next write would still go to the former user's match.
void SaveMode::useKeysOf(std::string_view user) {
  userOfKeys = user;
  for (const ModeKey& mode : modeKeys) mode.key = fmt::format("{}{}", mode.prefix, user);
  currentMatchKey.clear();
  inPlay.reset();
}

// Only closes the save; the file stays. The next Serialise opens a new SavedMatch.
void SaveMode::startNewMatch() { inPlay.reset(); }

bool SaveMode::hasSavedMatch(std::string_view key) { return !getSavedMatchData(key).empty(); }

std::vector<std::string> SaveMode::getSavedMatchData(std::string_view key) {
  if (key.empty() || !SavedMatch::exists(key)) return {};
  return SavedMatch(key).summary();
}

std::string SaveMode::GetSavePopupMsg() const {
  if (currentMatchKey.empty()) return "";
  const auto texts = getSavedMatchData(currentMatchKey);
  // Both formatters read fixed positions, so a shorter summary gets the general question instead.
  if (texts.size() < 8) return "Would you like to continue with unfinished game?";
  const bool isTest = texts.size() > 8;
  return fmt::format("You have an unfinished game!\n{0} v {1} : {0} {2}\nWould you like to continue?", texts[0],
                     texts[1], isTest ? standOfTest(texts) : standOfInnings(texts));
}

bool SaveMode::isSaveIncompatible() {
  const std::string version = SavedMatch::exists(currentMatchKey) ? SavedMatch(currentMatchKey).version() : "";
  return version != BuildSettings::get().appVersion && !CustomBuildSettings::isSaveModeCompatible;
}

void SaveMode::DeleteSavedMatchKeys(std::string_view key) {
  if (key.empty()) return;
  // The open save is let go before its file is erased, so that no later step is added through it.
  if (inPlay && inPlay->key == key) inPlay.reset();
  if (SavedMatch::exists(key)) SavedMatch(key).erase();
  keepInList(std::string(key), false);
}

// Relies on the save that Deserialise has opened, and does nothing when there is none.
void SaveMode::restorePlay() {
  if (inPlay) inPlay->restorePlay();
}

void Umpire::Serialise() {
  Match& match = *Match::mmd;
  const std::string& key = SaveMode::currentMatchKey;
  const Innings& innings = *match.currentInnings;
  // On low-end devices a step is written only while the current over has no ball yet.
  const bool inOver = !innings.overManager->currentOver->balls.empty();
  // After a declaration the next innings writes.
  if (key.empty() || innings.isComplete || PvPManager::instance->isUserPlayingPvPMode || UserPreferences::p->IsFTUE() ||
      (inOver && CustomBuildSettings::isLowEndDevice()))
    return;
  // A manual field is saved place by place instead, so the last chosen index is kept for it.
  if (match.selectedFieldingType != FieldingType::Manual) match.currentFeildArrangement = FieldManager::fm->activeIndex;
  // A resumed match already has its save open from Deserialise and goes on with it, without
  // entering the list again.
  if (!inPlay || inPlay->key != key) {
    inPlay = std::make_unique<SavedMatch>(key);
    keepInList(key, true);
    if (LiveSeriesData::instance->isUserPlayingLiveEventMode) LiveSeriesData::instance->addKeyInSavedMatchesPref(key);
  }
  inPlay->write(summarise());
}

void Umpire::Deserialise() {
  if (!SaveMode::isResumed()) return;
  inPlay = std::make_unique<SavedMatch>(SaveMode::currentMatchKey);
  inPlay->restoreSetUp();
  BeginningCamera::instance->Hide();
  MyDebug::_savemodeLog("Data Deserialized properly ");
}
