#include "economy/payments/transactions.hpp"

#include "core/my_crypto.hpp"
#include "economy/prices/economy_config.hpp"
#include "engine/crypto.hpp"
#include "engine/dates.hpp"
#include "engine/time.hpp"

namespace {

std::string inWords(int number) { return std::to_string(number); }
std::string inWords(bool value) { return value ? "True" : "False"; }

}  // namespace

std::int64_t MyDateTimeExtensions::ToEpochTime(std::int64_t ticks) {
  return (ticks - engine::dates::kUnixEpoch) / engine::dates::kTicksPerSecond;
}
std::int64_t MyDateTimeExtensions::ToDateTime(std::int64_t seconds) {
  return engine::dates::kUnixEpoch + seconds * engine::dates::kTicksPerSecond;
}

ITransactions::ITransactions(std::string_view kind)
    : txnId(engine::crypto::guid()),
      type(kind),
      economyVersion(EconomyConfig::version),
      timeStamp(MyDateTimeExtensions::ToEpochTime(engine::time::utcTicks())) {}

void ITransactions::sign(const std::string& text) { checksum = Kova::Core::Common::MyCrypto::Encrypt(text); }

MatchTransaction::MatchTransaction(std::string_view mode, const MatchEconomyControlPoints& points)
    : ITransactions("matchTransactions"), gameMode(mode), ControlPoints(points) {
  sign(gameMode + inWords(points.result) + inWords(points.matchMode) + inWords(points.difficulty) + now());
}

TournamentTransaction::TournamentTransaction(std::string_view name, const TournamentEconomyControlPoints& points)
    : ITransactions("tournamentTransactions"), tournamentName(name), ControlPoints(points) {
  sign(points.name + inWords(points.hasWon) + now());
}

CustomTourTransaction::CustomTourTransaction(std::string_view series, const CustomTourEconomyControlPoints& points)
    : ITransactions("customTourTransactions"), seriesID(series), ControlPoints(points) {
  sign(seriesID + inWords(points.totalMatches) + inWords(points.matchesLost) + now());
}

PurchaseTransaction::PurchaseTransaction(const PurchaseData& purchase)
    : ITransactions(nameOf(purchase.type)), id(purchase.id), currency(nameOf(purchase.currency)), rent(purchase.rent) {
  sign(type + id + currency + now());
}

PvPResultTransaction::PvPResultTransaction(std::string_view leagueId, int outcome, bool isPromoted)
    : ITransactions("kovaCareerMatchTransaction"),
      currentLeagueId(leagueId),
      result(outcome),
      isLeguePromoted(isPromoted) {
  sign(currentLeagueId + inWords(result) + now());
}

MpResultTransaction::MpResultTransaction(std::string_view feeKey, std::string_view mpMode, std::string_view outcome)
    : ITransactions("mpResultTransaction"), selectedOvers(feeKey), mode(mpMode), result(outcome) {
  sign(type + now() + selectedOvers + result);
}

EnergyTransaction::EnergyTransaction() : ITransactions("energyTransaction") { sign(type + now()); }

EntryFeeTransaction::EntryFeeTransaction(std::string_view feeKey, std::string_view mpMode)
    : ITransactions("entryFeeTransaction"), selectedOvers(feeKey), mode(mpMode) {
  sign(type + now() + mode + selectedOvers);
}

BagDropTransaction::BagDropTransaction(std::string_view bag, int minutes)
    : ITransactions("bagdropTransaction"), bagId(bag), elapsedTime(minutes) {
  sign(bagId + inWords(elapsedTime) + now());
}

DailyBonusTransaction::DailyBonusTransaction(std::string_view rewardDay)
    : ITransactions("dailyBonusTransaction"), day(rewardDay) {
  sign(day + now());
}
