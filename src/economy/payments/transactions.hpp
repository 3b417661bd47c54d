#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/player/user_profile.hpp"
#include "economy/payments/control_points.hpp"
#include "engine/json.hpp"

// The records of all payments. They say what happened, never an amount: device and server both calculate that from the
// same configuration, in economy/payments/settlement.hpp.

struct MyDateTimeExtensions {
  /// Converts a date in ticks to whole seconds since 1970.
  static std::int64_t ToEpochTime(std::int64_t ticks);
  static std::int64_t ToDateTime(std::int64_t seconds);
};

/// An item that the player wants to buy or rent, and the currency.
struct PurchaseData {
  std::string id;
  ItemType type = ItemType::coinPacks;
  Currency currency = Currency::Coins;
  /// True to rent the item for one use.
  bool rent = false;
};

struct ITransactions {
  /// The record's id. By it the server pays the record only once, however often it arrives.
  std::string txnId;
  std::string type;
  /// A checksum of the record's facts, by which the server notices changes made on the device.
  std::string checksum;
  std::string economyVersion;
  /// Seconds since 1970, UTC.
  std::int64_t timeStamp;

 protected:
  explicit ITransactions(std::string_view kind);
  std::string now() const { return std::to_string(timeStamp); }
  void sign(const std::string& text);
};

struct MatchTransaction : ITransactions {
  std::string gameMode;
  MatchEconomyControlPoints ControlPoints;
  MatchTransaction(std::string_view mode, const MatchEconomyControlPoints& points);
  FIELDS(gameMode, ControlPoints, txnId, type, checksum, economyVersion, timeStamp)
};

struct TournamentTransaction : ITransactions {
  std::string tournamentName;
  TournamentEconomyControlPoints ControlPoints;
  TournamentTransaction(std::string_view name, const TournamentEconomyControlPoints& points);
  FIELDS(tournamentName, ControlPoints, txnId, type, checksum, economyVersion, timeStamp)
};

struct CustomTourTransaction : ITransactions {
  std::string seriesID;
  CustomTourEconomyControlPoints ControlPoints;
  CustomTourTransaction(std::string_view series, const CustomTourEconomyControlPoints& points);
  FIELDS(seriesID, ControlPoints, txnId, type, checksum, economyVersion, timeStamp)
};

struct PurchaseTransaction : ITransactions {
  std::string id;
  std::string currency;
  bool rent;
  explicit PurchaseTransaction(const PurchaseData& purchase);
  FIELDS(id, currency, rent, txnId, type, checksum, economyVersion, timeStamp)
};

/// A match of the card mode. `result` is a `prices::LeagueResult`.
struct PvPResultTransaction : ITransactions {
  std::string currentLeagueId;
  int result;
  bool isLeguePromoted;
  PvPResultTransaction(std::string_view leagueId, int outcome, bool isPromoted);
  FIELDS(currentLeagueId, result, isLeguePromoted, txnId, type, checksum, economyVersion, timeStamp)
};

/// A realtime match. `selectedOvers` is the key of its fee.
struct MpResultTransaction : ITransactions {
  std::string selectedOvers;
  std::string mode;
  std::string result;
  MpResultTransaction(std::string_view feeKey, std::string_view mpMode, std::string_view outcome);
  FIELDS(selectedOvers, mode, result, txnId, type, checksum, economyVersion, timeStamp)
};

struct EnergyTransaction : ITransactions {
  EnergyTransaction();
  FIELDS(txnId, type, checksum, economyVersion, timeStamp)
};

struct EntryFeeTransaction : ITransactions {
  std::string selectedOvers;
  std::string mode;
  EntryFeeTransaction(std::string_view feeKey, std::string_view mpMode);
  FIELDS(selectedOvers, mode, txnId, type, checksum, economyVersion, timeStamp)
};

struct BagDropTransaction : ITransactions {
  std::string bagId;
  /// Minutes since the bag was won.
  int elapsedTime;
  BagDropTransaction(std::string_view bag, int minutes);
  FIELDS(bagId, elapsedTime, txnId, type, checksum, economyVersion, timeStamp)
};

struct DailyBonusTransaction : ITransactions {
  std::string day;
  explicit DailyBonusTransaction(std::string_view rewardDay);
  FIELDS(day, txnId, type, checksum, economyVersion, timeStamp)
};
