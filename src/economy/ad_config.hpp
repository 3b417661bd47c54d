#pragma once

#include <string>
#include <vector>

#include "engine/json.hpp"
#include "engine/preferences.hpp"

/// A screen or moment at which an advertisement may stand.
struct AdSpot {
  std::string name;
  std::string adPattern;
  std::vector<std::string> adPatternArr;
  FIELDS(name, adPattern, adPatternArr)

  /// Starts the spot's pattern again.
  void resetAdPattern() const { engine::preferences::set("AdSpot" + name + "index", 0); }
};

/// When and where advertisements may show, as the remote configuration carries it. There are no spots yet.
struct AdConfig {
  std::vector<AdSpot> spots;
  bool enableRVTimeLapseTracking = false;
  float minTimeBetweenAds = 30;
  float maxTimeBetweenAds = 300;
  float inTime = 240;
  AdSpot gameAdPattern{"GameAdPattern", "I.I.I", {}};
  float minTimeBetweenVideoAds = 0;
  float minTimeBetweenInterstatialAds = 0;
  float NoWin_InTimeMultiplier = 2;
  float OneWin_InTimeMultiplier = 1.5f;
  float Normal_InTimeMultiplier = 1;
  float ZCL_InTimeMultiplier = 1;
  float Test_InTimeMultiplier = 1;
  float Quick_InTimeMultiplier = 1;
  float Tour_InTimeMultiplier = 1;
  float Career_InTimeMultiplier = 1;
  float WTC_InTimeMultiplier = 1;
  float ZJ_InTimeMultiplier = 1;
  float MP_InTimeMultiplier = 0;

  FIELDS(spots, enableRVTimeLapseTracking, minTimeBetweenAds, maxTimeBetweenAds, inTime, gameAdPattern,
         minTimeBetweenVideoAds, minTimeBetweenInterstatialAds, NoWin_InTimeMultiplier, OneWin_InTimeMultiplier,
         Normal_InTimeMultiplier, ZCL_InTimeMultiplier, Test_InTimeMultiplier, Quick_InTimeMultiplier,
         Tour_InTimeMultiplier, Career_InTimeMultiplier, WTC_InTimeMultiplier, ZJ_InTimeMultiplier, MP_InTimeMultiplier)

  static AdConfig getDefaultAdConfig() { return {}; }
};
