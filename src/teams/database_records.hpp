#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/json.hpp"

/// One cricketer in the player database.
struct PlayerRecord {
  std::string keyname;
  std::string shortname;
  std::string fullname;
  int age = 0;
  int dobday = 0;
  int dobmonth = 0;
  int dobyear = 0;
  bool isrighthanded = false;
  bool isrighthandedbowler = false;
  std::string role;
  std::string country;
  int battingSkill = 0;
  int bowlingSkill = 0;
  int battingAccuracy = 0;
  int bowlingAccuracy = 0;
  int height = 0;
  float chest = 0;
  int centuries = 0;
  int fifties = 0;
  int runsscored = 0;
  int fivewickethall = 0;
  float battingaverage = 0;
  float bowlingaverage = 0;
  // Look strings, in the form that `ModelCustomizationHandlerExtension` describes.
  std::optional<std::string> face;
  std::optional<std::string> body;
  std::optional<std::string> cap;
  std::optional<std::string> sunglasses;
  std::optional<std::string> tshirt;
  std::string bowlingStyle;
  /// Codes of deliveries, separated by commas.
  std::string deliveryType;
  float minBallSpeed = 0;
  float maxBallSpeed = 0;
  float turn = 0;
  float inSwing = 0;
  float outSwing = 0;
  float minTurn = 0;
  float maxTurn = 0;

  FIELDS(keyname, shortname, fullname, age, dobday, dobmonth, dobyear, isrighthanded, isrighthandedbowler, role,
         country, battingSkill, bowlingSkill, battingAccuracy, bowlingAccuracy, height, chest, centuries, fifties,
         runsscored, fivewickethall, battingaverage, bowlingaverage, face, body, cap, sunglasses, tshirt, bowlingStyle,
         deliveryType, minBallSpeed, maxBallSpeed, turn, inSwing, outSwing, minTurn, maxTurn)
};

/// The look strings of a kit, in the form that `ModelCustomizationHandlerExtension` describes.
struct Jersey {
  std::optional<std::string> props;
  std::optional<std::string> jersey;
  FIELDS(props, jersey)
};

/// One side in the team database.
struct TeamRecord {
  /// The side's code: "IND", or "IND_T" for the Test side.
  std::string shortname;
  std::string name;
  /// The kind of matches that the side plays: "_ODI", "_TEST" ...
  std::string teamType;
  std::vector<std::string> players;
  std::vector<std::string> bowlingOrder;
  /// Indices into `players`.
  int captain = 0;
  int keeper = 0;
  /// The `name` of the rival side.
  std::string archrivals;
  int rank = 0;
  int wins = 0;
  int losses = 0;
  int matches = 0;
  std::optional<Jersey> jersey;

  FIELDS(shortname, name, teamType, players, bowlingOrder, captain, keeper, archrivals, rank, wins, losses, matches,
         jersey)
};

/// A whole database, in the form of its file.
template <class Record>
struct Database {
  std::vector<Record> results;
  FIELDS(results)
};
using PlayerDatabase = Database<PlayerRecord>;
using TeamDatabase = Database<TeamRecord>;
