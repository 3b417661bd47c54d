#pragma once

#include <string>
#include <vector>

#include "engine/global.hpp"
#include "engine/json.hpp"

/// The series of one format in a custom tour.
struct CustomSeriesConfig {
  std::vector<int> matchLimit;
  int defautlMatchesIndex = 0;
  std::string gameMode;
  int orderIndex = 0;
  FIELDS(matchLimit, defautlMatchesIndex, gameMode, orderIndex)
};

/// A series that belongs to a custom tour.
struct CustomSeries {
  CustomSeriesConfig config;
};

/// Owner of the custom tour. None is being played.
class CustomTourManager {
 public:
  static inline engine::Global<CustomTourManager> ctm;

  struct Tour {
    std::string tourId;
  };

  bool isUserPlayingCustomTour = false;
  Tour customTour;
  CustomSeries* selectedSeries = nullptr;
  /// What a new tour is made of.
  std::vector<CustomSeriesConfig> defaultCustomSeriesConfig;

  bool hasTour() const { return false; }
  void HandleOldPrefSystem() {}

  static std::vector<CustomSeriesConfig> getDefaultSeriesConfig() {
    return {{{3, 5, 7, 9, 11}, 0, "OneDayCT", 0},
            {{3, 5, 7, 9, 11}, 0, "T2oCT", 1},
            {{1, 2, 3, 4, 5}, 0, "TestMatchCT", 2}};
  }
};
