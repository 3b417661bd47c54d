#include "match/rewarded_video_powers.hpp"

#include <algorithm>

#include "core/my_debug.hpp"
#include "match/game_mode.hpp"
#include "match/match.hpp"
#include "modes/level_based_manager.hpp"

RewardedVideoPowers RewardedVideoPowers::initialiseValues(const GameMode& mode, int selectedOvers) {
  // An over count that the mode does not offer, or for which a fetched configuration misses an entry.
  const int some = std::clamp(selectedOvers / 10, 0, 2);
  RewardedVideoPowers powers{.availableWickets = 10,
                             .noOfWicketExtensions = some,
                             .noOfWicketSaves = 0,
                             .noOfForcedNoballs = some,
                             .noOfPerfectOvers = some,
                             .enableRVreviews = mode.enableRVreviews,
                             .drsReviewCount = 2};

  const int choice = mode.overChoice(selectedOvers);
  if (choice < 0) MyDebug::logError("SHOULD NOT REACH HERE ");
  const auto take = [choice](int& value, const std::vector<int>& values) {
    if (choice >= 0 && choice < static_cast<int>(values.size())) value = values[static_cast<std::size_t>(choice)];
  };
  take(powers.availableWickets, mode.availableWickets);
  take(powers.noOfWicketExtensions, mode.noOfWicketExtensions);
  take(powers.noOfWicketSaves, mode.noOfWicketSaves);
  take(powers.noOfForcedNoballs, mode.noOfForcedNoBall);
  take(powers.noOfPerfectOvers, mode.noOfPerfectOvers);
  take(powers.drsReviewCount, mode.drsReviewCount);

  const Match* match = Match::mmd;
  if (match && match->gameMode && match->gameMode->name == "KovaJourney")
    powers.availableWickets = LevelBasedManager::instance->currentlevel.wicketsAvailable;
  return powers;
}

int RewardedVideoPowers::displayAvailableWickets() const { return std::clamp(availableWickets, 1, 10); }
