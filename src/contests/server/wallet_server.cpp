/*
 * Answers requests about a player's PIN, winnings, payouts, place in the hall of fame and
 * invitations. The routes are registered while the program starts; a handler then takes its fields
 * from the ContestRequest, works on request.account and builds the reply. Handlers that change the
 * account call request.keep() before they report success, and answer notWritten() if that fails. A
 * payout is added by payOut, and its state moves on only when somebody asks for it: ask() does
 * this for both the history and the status request.
 */
#include <algorithm>
#include <array>

#include "contests/server/contest_account.hpp"
#include "contests/wallet/wallet_records.hpp"
#include "engine/crypto.hpp"
#include "engine/dates.hpp"
#include "engine/random.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "teams/rivals.hpp"

// The wallet of the built-in contest server. It holds play money, and nothing is really paid out.

namespace json = engine::json;
using Payout = ContestAccount::Payout;

namespace {

// Used for the first row of the fee table, for the minimum that wallet() announces and for the
// check in payOut, so the three agree.
constexpr int kLeastPayout = 100;

// A band of amounts with one fixed fee. `upTo` still belongs to the band.
struct Fee {
  int upTo, amount;
};
// Must stay in ascending order: feeOf takes the first band that fits, and feeTable starts each row
// one above the band before.
constexpr std::array<Fee, 5> kFees{{{1000, 3}, {25000, 5}, {50000, 10}, {75000, 15}, {200000, 16}}};
// Finds the fee by the first upper bound that is not below the amount: 1000 costs 3, 1001 costs 5.
// Above the last bound the result is 0.
int feeOf(int amount) {
  const auto band = std::ranges::find_if(kFees, [amount](const Fee& fee) { return amount <= fee.upTo; });
  return band == kFees.end() ? 0 : band->amount;
}
// Writes the bands as text, each with its lower bound worked out from the row before. The first
// two rows are "₹100 - ₹1000:₹3" and "₹1001 - ₹25000:₹5".
std::vector<std::string> feeTable() {
  std::vector<std::string> rows;
  int from = kLeastPayout;
  for (const Fee& fee : kFees) {
    rows.push_back("₹" + std::to_string(from) + " - ₹" + std::to_string(fee.upTo) + ":₹" + std::to_string(fee.amount));
    from = fee.upTo + 1;
  }
  return rows;
}

// The PIN.

bool isPin(std::string_view text) {
  return text.size() == 4 && std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
}
bool isAddress(std::string_view text) {
  const std::size_t at = text.find('@');
  return at != std::string_view::npos && at > 0 && text.find('.', at) != std::string_view::npos;
}

// Checks the input first and an existing PIN last, each with its own error code. An existing PIN
// is not replaced here; only forgetPin does that, and it needs no old one.
engine::http::Reply setUpPin(ContestRequest& request) {
  const std::string pin = request["pin"].asText(), address = request["pinrecoveryEmail"].asText();
  if (!isPin(pin)) return contestAnswer(false, 411, "A PIN has four digits");
  if (!isAddress(address)) return contestAnswer(false, 412, "This is no address");
  if (request.account.hasPin()) return contestAnswer(false, 413, "There is a PIN already");
  request.account.setPin(pin);
  request.account.recoveryEmail = address;
  if (!request.keep()) return notWritten();
  return contestAnswer(203, CashLeagueSetupPinData{request.googleId(), address});
}

/// Checks the PIN. A wrong one is answered as a refusal, because a `false` beside `success` could be overlooked.
engine::http::Reply checkPin(ContestRequest& request) {
  const bool isRight = request.account.isPin(request["pin"].asText());
  json::Value reply;
  json::Value& result = reply["Result"];
  result["success"] = isRight;
  result["errorCode"] = isRight ? 210 : 421;
  result["errorMsg"] = isRight ? "" : "The PIN is wrong";
  result["pinValidationStatus"] = isRight;
  return engine::local_server::answer(reply.write());
}

/// Sets a new PIN and puts it into the answer, because this server sends no mail.
engine::http::Reply forgetPin(ContestRequest& request) {
  std::string pin;
  // The cast to unsigned keeps the remainder between 0 and 9. A byte of 251 gives '1'; as a signed
  // char it would be -5, and the result would be no digit.
  for (const char byte : engine::crypto::randomBytes(4))
    pin += static_cast<char>('0' + static_cast<unsigned char>(byte) % 10);
  request.account.setPin(pin);
  if (!request.keep()) return notWritten();
  return contestAnswer(220, CashLeagueForgotPinData{"Your new PIN is " + pin, request.account.recoveryEmail,
                                                    request.googleId(), request.name()});
}

// The balances.

engine::http::Reply wallet(ContestRequest& request) {
  const ContestAccount& account = request.account;
  return contestAnswer(230, CashLeagueWalletData{.googleplayProfileID = request.googleId(),
                                                 .googleplayProfileName = request.name(),
                                                 .pinrecoveryEmail = account.recoveryEmail,
                                                 .walletPinStatus = account.hasPin(),
                                                 .walletCurrentBalance = account.balance(),
                                                 .walletAllTimeBalance = account.allWinnings(),
                                                 .transactionCharge = feeTable(),
                                                 .minWithdrawalAmount = kLeastPayout});
}

// The state as the replies write it. Whatever is neither pending nor paid becomes "2". The views
// point to literals, so they stay valid.
std::string_view wordOf(Payout::State state) {
  return state == Payout::State::pending ? "0" : state == Payout::State::paid ? "1" : "2";
}

// Only the payee is put in lower case, so `with` has to be given in lower case already.
// "Wait@bank" begins with "wait".
bool begins(std::string_view payee, std::string_view with) { return engine::text::lower(payee).starts_with(with); }

/// Answers for a payout's status: pending at the first question, paid at the second.
void ask(Payout& payout) {
  // The exchange sets the mark and returns its old value, so the first call changes nothing but
  // the mark and the second one pays. It comes first in the condition, which marks "wait" payees
  // too, though they never become paid here.
  if (std::exchange(payout.isAsked, true) && !begins(payout.payee, "wait")) payout.state = Payout::State::paid;
}

/// Sends the history of payments. It counts as asking for each payout's status, because an earlier answer may have been
/// lost.
engine::http::Reply transactions(ContestRequest& request) {
  ContestAccount& account = request.account;
  std::ranges::for_each(account.payouts, ask);
  // Saved before the reply is built, so that the app is not told of a state that the account has
  // not kept.
  if (!request.keep()) return notWritten();
  // A negative limit becomes 0; cast directly, it would turn into a huge number. The limit holds
  // for payouts and winnings separately, so a limit of 5 can bring ten entries.
  const auto limit = static_cast<std::size_t>(std::max(request["limit"].asInt(5), 0));
  TransactionHistoryData payload{.walletCurrentBalance = account.balance(),
                                 .walletAllTimeBalance = account.allWinnings()};
  // Sorted as a copy, the latest first, so the order in the account stays as it is.
  auto payouts = account.payouts;
  std::ranges::sort(payouts, std::greater(), &Payout::at);
  for (const Payout& payout : payouts) {
    if (payload.transactionHistory.paymentTransactions.size() >= limit) break;
    const bool isBank = payout.type == "BANK";
    // The payee goes into one of two fields, the account number for "BANK" and the UPI ID for the
    // rest, and the other field stays empty. The payout's own ID serves as the reference too.
    payload.transactionHistory.paymentTransactions.push_back({.transactionID = payout.id,
                                                              .referenceId = payout.id,
                                                              .transactionAction = "Payout",
                                                              .transactionAmount = std::to_string(payout.amount),
                                                              .status = std::string(wordOf(payout.state)),
                                                              .transactionType = "debit",
                                                              .paymentMode = isBank ? "bankmode" : "upimode",
                                                              .date = contestTimeText(payout.at),
                                                              .bhimupiID = isBank ? "" : payout.payee,
                                                              .registerName = payout.name,
                                                              .accountNumber = isBank ? payout.payee : "",
                                                              .ifsc = payout.branch});
  }
  auto posts = account.posts;
  // Posts are ordered by contest ID, the highest first, and not by a time.
  std::ranges::sort(posts, std::greater(), &ContestAccount::Post::contestID);
  for (const auto& post : posts) {
    const auto contest = contest_world::contestWithId(post.contestID);
    // Posts without winnings, and those whose contest ID is unknown, are passed over and do not
    // count towards the limit.
    if (post.winnings == 0 || !contest || payload.transactionHistory.contestsWinnings.size() >= limit) continue;
    // The post holds only the rank and the winnings. Name and prize pool come from the contest,
    // which is worked out again from its ID.
    const CampaignContest data = contest->onTheWire(engine::time::utcTicks());
    payload.transactionHistory.contestsWinnings.push_back({.prizePool = std::to_string(data.totalWinnings),
                                                           .rank = std::to_string(post.rank),
                                                           .status = "1",
                                                           .transactionID = contest->leaderboardID(),
                                                           .transactionAction = "CONTEST WON",
                                                           .transactionAmount = std::to_string(post.winnings),
                                                           .paymentMode = "winnings",
                                                           .date = contestTimeText(contest->declared()),
                                                           .transactionType = "credit",
                                                           .contestName = data.contestName,
                                                           .campaignId = contest->campaignID});
  }
  return contestAnswer(260, payload);
}

// Payouts. All succeed, except that payees beginning with "wait" or "fail" show the other outcomes.

std::string lastFour(const std::string& text) { return text.size() > 4 ? text.substr(text.size() - 4) : text; }

// Has three outcomes: an empty payee or one with "fail" is refused with status 2, one with "wait"
// gets status 0 and a fresh lookup code, and any other gets status 1. The customer's name is the
// player's own in capitals. Nothing is saved.
engine::http::Reply verifyPayee(ContestRequest& request) {
  const std::string payee = request["bhim_upi_id"].asText();
  VerifyPaymentRootData payload{.status = 1,
                                .googleplayProfileID = request.googleId(),
                                .googleplayProfileName = request.name(),
                                .customerName = engine::text::upper(request.name()),
                                .bhimUpiID = payee};
  if (payee.empty() || begins(payee, "fail")) {
    payload.status = 2;
    payload.bankErrorMsg = "UPI id is incorrect";
    return contestAnswer(false, 451, payload.bankErrorMsg, json::valueOf(payload));
  }
  const bool waits = begins(payee, "wait");
  payload.status = waits ? 0 : 1;
  payload.lookUpCode = waits ? engine::crypto::guid() : "";
  return contestAnswer(waits ? 241 : 240, payload);
}

// Confirms whichever payee is asked about, with status 1, so a payee that verifyPayee left waiting
// is accepted at the next question.
engine::http::Reply payeeStatus(ContestRequest& request) {
  return contestAnswer(301, VerifyStatusData{1, engine::text::upper(request.name()), request["bhimUpiId"].asText()});
}

// Takes a payout from the request to the account: checks payee and amount, shortens the bank
// details, adds the entry and saves it. No balance is written here; the new entry is the only
// change to the account.
engine::http::Reply payOut(ContestRequest& request) {
  ContestAccount& account = request.account;
  const std::string upi = request["bhim_upi_id"].asText(), bank = request["account_number"].asText();
  const std::string payee = upi.empty() ? bank : upi;
  const int amount = request["totalAmount"].asInt();
  const auto refuse = [&](const char* why) {
    const InitiatePaymentRootData payload{
        .userID = request.userId(), .status = 2, .bankErrorCode = "PAYOUT REFUSED", .bankErrorMsg = why};
    return contestAnswer(false, 463, why, json::valueOf(payload));
  };
  // Comparing the two empty() results catches both fields filled as well as both missing, so
  // exactly one kind of payee gets through.
  if (payee.empty() || upi.empty() == bank.empty()) return refuse("There must be one payee.");
  if (amount < kLeastPayout || amount > account.balance()) return refuse("This amount cannot be paid out.");
  if (begins(payee, "fail")) return refuse("The bank has refused the payment.");

  // Only the end of an account number is saved. A "wait" at its beginning stays, for a payout that is never paid.
  const std::string numberEnd = (begins(bank, "wait") ? "wait" : "") + lastFour(bank);
  // For a bank account "wait12345678" the payee is saved as "wait5678", which ask() still
  // recognises. A UPI ID is saved whole. The type set here later decides which field of a reply
  // the payee goes into.
  const Payout payout{.id = engine::crypto::guid(),
                      .type = upi.empty() ? "BANK" : "UPI",
                      .payee = upi.empty() ? numberEnd : upi,
                      .name = request["beneficiary_name"].asText(),
                      .branch = lastFour(request["account_ifsc"].asText()),
                      .amount = amount,
                      .fee = feeOf(amount),
                      .at = engine::time::utcTicks()};
  account.payouts.push_back(payout);
  if (!request.keep()) return notWritten();
  return contestAnswer(250, InitiatePaymentRootData{.userID = request.userId(),
                                                    .transactionId = payout.id,
                                                    .transactionType = payout.type,
                                                    .bhimupiID = upi.empty() ? "" : payout.payee,
                                                    .accountNumber = upi.empty() ? payout.payee : "",
                                                    .accountIFSC = payout.branch,
                                                    .transactionDataTime = contestTimeText(payout.at)});
}

// Looks a payout up by the ID that payOut returned, and counts as a question about it. If the
// history was sent in between, that was the first question, so this one already finds the payout
// paid, unless the payee begins with "wait".
engine::http::Reply payoutStatus(ContestRequest& request) {
  ContestAccount& account = request.account;
  const auto found = std::ranges::find(account.payouts, request["transactionId"].asText(), &Payout::id);
  if (found == account.payouts.end()) return contestAnswer(false, 400, "There is no such payout");
  // A reference, so that ask() changes the entry in the account and keep() saves it.
  Payout& payout = *found;
  ask(payout);
  if (!request.keep()) return notWritten();

  const bool isUpi = payout.type == "UPI";
  // The fee is reported beside the amount and is not added to it: for a payout of 1000 the fee is
  // 3 and the net amount 1000.
  const InitiatePaymentStatusData payload{.status = std::string(wordOf(payout.state)),
                                          .googleplayProfileID = request.googleId(),
                                          .transactionID = payout.id,
                                          .referenceID = payout.id,
                                          .transactionType = payout.type,
                                          .transactionAmount = std::to_string(payout.amount),
                                          .transactionFee = std::to_string(payout.fee),
                                          .netAmountDeducted = std::to_string(payout.amount),
                                          .bhimupiID = isUpi ? payout.payee : "",
                                          .accountNumber = isUpi ? "" : payout.payee,
                                          .accountIFSC = payout.branch,
                                          .customerName = payout.name,
                                          .walletCurrentBalance = account.balance(),
                                          .walletAllTimeBalance = account.allWinnings(),
                                          .totalReferralWinningCash = 0,
                                          .transactionDataTime = contestTimeText(payout.at)};
  return contestAnswer(payout.state == Payout::State::paid ? 252 : 254, payload);
}

// The hall of fame, and invited friends.

/// Sends the hall of fame. It consists of half of the leaderboards' rivals, each with a starting sum and a weekly gain,
/// so that a player can catch up after some weeks.
engine::http::Reply hallOfFame(ContestRequest& request) {
  constexpr std::int64_t kOpened = 638'396'640'000'000'000;  // 1 January 2024
  // Whole weeks only, so the sums rise in weekly steps. With a clock set before the start the
  // number can be negative, which is why it is raised to 0 below.
  const auto weeks = static_cast<int>((engine::time::utcTicks() - kOpened) / (7 * engine::dates::kTicksPerDay));
  struct Fame {
    std::string name;
    int sum;
  };
  // The player goes in first. The stable sort then keeps him ahead of rivals with an equal sum,
  // and the search for his own row cannot fail.
  std::vector<Fame> all{{request.name(), request.account.allWinnings()}};
  for (std::size_t i = 0; i < allRivals().size(); ++i) {
    // Seeded by the rival's index, so each rival draws the same numbers at every request.
    // Reordering allRivals() would give them other sums.
    engine::Random dice(7919 + i);
    const int start = dice.range(500, 20000), aWeek = dice.range(0, 60);
    // A rival with the player's name, in whatever case, is left out, so the name stands for the
    // player alone. A start of 500 and 60 a week make 1100 after ten weeks.
    if (engine::text::lower(allRivals()[i].name) != engine::text::lower(request.name()))
      all.push_back({allRivals()[i].name, start + aWeek * std::max(weeks, 0)});
  }
  std::ranges::stable_sort(all, std::greater(), &Fame::sum);

  CashLeagueHallOfFameData payload;
  const auto limit = static_cast<std::size_t>(std::max(request["limit"].asInt(10), 0));
  for (std::size_t i = 0; i < std::min(limit, all.size()); ++i) {
    // Only the player's own row carries a Google ID.
    const bool isHim = all[i].name == request.name();
    payload.fameHistory.push_back({isHim ? request.googleId() : "", all[i].name, std::to_string(all[i].sum)});
  }
  const auto own = std::ranges::find(all, request.name(), &Fame::name);
  // The rank counts the whole list, even where the limit cuts the player's row off. Without
  // winnings it is 0.
  const int rank = own->sum > 0 ? static_cast<int>(own - all.begin()) + 1 : 0;
  payload.userStats = {request.name(), std::to_string(own->sum), rank};
  return contestAnswer(280, payload);
}

// The code is the end of the user ID in capitals, so a player gets the same one each time. The ID
// must have at least six characters.
engine::http::Reply referralInfo(ContestRequest& request) {
  const std::string code = engine::text::upper(request.userId().substr(request.userId().size() - 6));
  return contestAnswer(297, CashLeagueReferralInfoData{code, "1", "cash", "0"});
}
/// Always refuses: this server has no invitations.
engine::http::Reply referralReward(ContestRequest&) { return contestAnswer(false, 400, "There is no such invitation"); }
// Succeeds with an empty history.
engine::http::Reply referralHistory(ContestRequest&) { return contestAnswer(299, CashLeagueReferralHistoryPayload{}); }

// Initialising this constant registers the routes before any request can arrive; its value is not
// needed. The order of initialisation between source files is not fixed, so addContestRoute must
// not rely on another file's globals being ready.
[[maybe_unused]] const bool servesWallet = [] {
  addContestRoute("setupPIN", setUpPin);
  addContestRoute("checkPIN", checkPin);
  addContestRoute("forgetPIN", forgetPin);
  addContestRoute("wallet", wallet);
  addContestRoute("transactionHistory", transactions);
  addContestRoute("verifyAccount", verifyPayee);
  addContestRoute("VerifyUpiStatus", payeeStatus);
  addContestRoute("initiatePayment", payOut);
  addContestRoute("initiatePaymentUpiStatus", payoutStatus);
  addContestRoute("hallOfFame", hallOfFame);
  addContestRoute("referralInfo", referralInfo);
  addContestRoute("updateReferralReward", referralReward);
  addContestRoute("referralHistory", referralHistory);
  return true;
}();

}  // namespace
