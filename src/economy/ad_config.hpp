#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/json.hpp"

/// A screen or moment at which an advertisement may stand, and its pattern: one token for each visit, "0.IV*3.D". How
/// far it has come is kept on the device.
struct AdSpot {
  std::string name;
  std::string adPattern;
  /// The tokens, which `initialise` finds in the pattern.
  std::vector<std::string> adPatternArr;
  FIELDS(name, adPattern, adPatternArr)

  void initialise();
  /// Whether it admits a token of the global pattern. Each question is a visit.
  bool supports(std::string_view globalToken) const;

  /// Empty where there are no tokens.
  std::string getPatternAtActiveIndex() const;
  void advance() const { move(1); }
  void reduceIndex() const { move(-1); }
  void resetAdPattern() const { setIndex(0); }

 private:
  int index() const;
  void setIndex(int index) const;
  void move(int steps) const;
};

/// When and where advertisements may show, as the remote configuration carries it. Times are seconds.
struct AdConfig {
  std::vector<AdSpot> spots;
  /// A rewarded video counts as an advertisement that has shown.
  bool enableRVTimeLapseTracking = false;
  float minTimeBetweenAds = 30;
  /// After so long, tokens that skip are passed over.
  float maxTimeBetweenAds = 300;
  /// Is spread evenly over the tokens of the global pattern.
  float inTime = 240;
  AdSpot gameAdPattern{"GameAdPattern", "I.I.I", {}};
  float minTimeBetweenVideoAds = 0;
  float minTimeBetweenInterstatialAds = 0;
  // By the user's wins.
  float NoWin_InTimeMultiplier = 2;
  float OneWin_InTimeMultiplier = 1.5f;
  float Normal_InTimeMultiplier = 1;
  // In a match, by its mode.
  float ZCL_InTimeMultiplier = 1;
  float Test_InTimeMultiplier = 1;
  float Quick_InTimeMultiplier = 1;
  float Tour_InTimeMultiplier = 1;
  float Career_InTimeMultiplier = 1;
  float WTC_InTimeMultiplier = 1;
  float ZJ_InTimeMultiplier = 1;
  float MP_InTimeMultiplier = 0;

  /// The share of each token of the global pattern in `inTime`.
  float adAfterTime = 0;

  FIELDS(spots, enableRVTimeLapseTracking, minTimeBetweenAds, maxTimeBetweenAds, inTime, gameAdPattern,
         minTimeBetweenVideoAds, minTimeBetweenInterstatialAds, NoWin_InTimeMultiplier, OneWin_InTimeMultiplier,
         Normal_InTimeMultiplier, ZCL_InTimeMultiplier, Test_InTimeMultiplier, Quick_InTimeMultiplier,
         Tour_InTimeMultiplier, Career_InTimeMultiplier, WTC_InTimeMultiplier, ZJ_InTimeMultiplier, MP_InTimeMultiplier)

  /// Before its first use.
  void Initialise();
  /// None where no such spot is configured.
  AdSpot* getAdSpot(std::string_view adSpotName);

  static AdConfig getDefaultAdConfig();
};
