#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/global.hpp"

/// Schedule and results of the live events. There are none.
class LiveSeriesData {
 public:
  static inline engine::Global<LiveSeriesData> instance;

  bool isUserPlayingLiveEventMode = false;
  bool isEventsDataAvailable = false;
  /// 100-nanosecond ticks.
  std::int64_t timeSinceLastRequest = 0;
  std::int64_t serverDateTime = 0;
  std::string selectedSeriesName;
  std::string selectedMatchName;

  /// Fetches the schedule; nobody waits for it.
  void StartLoadingLiveSeriesData() {}
  void addTimeSpan() {}
  void refreshAllUI() {}
  void addKeyInSavedMatchesPref(std::string_view /*matchKey*/) {}
  void saveLiveGameResult(std::string_view /*series*/, std::string_view /*match*/, std::string_view /*result*/) {}

  /// Keeps a list of texts, each of at most 255 bytes, in one preference; false where one is longer.
  static bool SetStringArray(std::string_view key, const std::vector<std::string>& texts);
  /// Empty where the preference is missing or damaged.
  static std::vector<std::string> GetStringArray(std::string_view key);
};
