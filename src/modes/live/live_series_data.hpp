#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/global.hpp"
#include "engine/routine.hpp"
#include "modes/live/live_schedule.hpp"

/// Schedule and results of the live events, which all players of the device share. Dates and spans are ticks.
class LiveSeriesData {
 public:
  static inline engine::Global<LiveSeriesData> instance;

  static constexpr std::string_view savedResultKeys = "savedLiveMatchResult";
  static constexpr std::string_view allSavedLiveMatches = "listOfSavedMatches";

  /// The match that is set up or played belongs to a live event.
  bool isUserPlayingLiveEventMode = false;
  std::string selectedSeriesName;
  std::string selectedMatchName;
  /// In the schedule; the series whose matches were last opened.
  int selectedSeriesIndex = 0;

  /// The server's switch.
  bool isLiveEventFeatureActive = true;
  /// There is a schedule, of one series at least.
  bool isEventsDataAvailable = false;
  std::vector<LiveEventInfo> allLiveEventInfo;

  /// The server's time, also after the game was minimised and the machine slept.
  std::int64_t getTimeSinceLastRequest() const;
  void setServerTime(std::int64_t time);

  /// Fetches the first schedule of a run; nobody waits for it.
  void StartLoadingLiveSeriesData();
  /// Asks for a schedule while there is none and nobody else asks.
  void getEventsData();
  /// Brings what is shown of the live events up to date, and asks for more where they have come to an end.
  void refreshAllUI();

  // To the minute.
  static bool isMatchAvailable(std::int64_t now, std::int64_t start, std::int64_t end);
  static bool isMatchExpired(std::int64_t now, std::int64_t end);
  /// To the end of a match that has begun, to the start of any other.
  static std::int64_t getEndsInTimeMatch(std::int64_t now, const Match_local& match);
  bool isAllmacthesExpired() const;
  /// The three that begin first of those that are not over; if all are, the very first.
  std::vector<Match_local> findMatchData() const;
  /// Null where no series has such a match.
  const Match_local* findMatch(std::string_view matchKey) const;

  void saveLiveGameResult(std::string_view series, std::string_view match, std::string_view result);
  /// Empty where it was not played to its end.
  static std::string resultOf(const Match_local& match);
  /// A live match is kept, to go on with.
  void addKeyInSavedMatchesPref(std::string_view matchKey);
  void deleteMatchKeyFromPref(std::string_view matchKey);
  /// False for one that would name something else that the game keeps.
  static bool mayUseKey(const std::string& matchKey);

  /// Keeps a list of texts, each of at most 255 UTF-16 units, in one preference; false where one is longer.
  static bool SetStringArray(std::string_view key, const std::vector<std::string>& texts);
  /// Empty where the preference is missing or damaged.
  static std::vector<std::string> GetStringArray(std::string_view key);

 private:
  engine::Routine requestSchedule();
  /// It is of another day, or nothing of it is left.
  bool isScheduleOld() const;
  /// False for a text that is no schedule.
  bool deserialiseJsonString(std::string_view text, bool isLoadFromLocalFile);
  void takeSchedule(std::vector<LiveEventInfo> schedule);
  void loadLocalFile();
  void deleteMatchResultPrefAndSavedData();

  std::int64_t serverDateTime = 0;
  /// When it was so, by the clock that nobody can set.
  std::int64_t readAt = 0;
  bool isLastServerRequestDone = true;
  // By the server's time.
  std::int64_t askedAt = 0, scheduledAt = 0;
  /// Of every schedule in this run: what belongs to them is not cleaned up.
  std::vector<std::string> keysOfAllMatches;
};
