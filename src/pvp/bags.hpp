#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/bag_kinds.hpp"
#include "core/user_profile.hpp"
#include "engine/global.hpp"
#include "engine/json.hpp"
#include "engine/routine.hpp"
#include "pvp/card.hpp"

/// Lets the store sell bags.
void joinBagShop();
/// Under which the device notes that the account was asked to pay for it: a bag's id, or `kCardUpgrade`. Until the
/// answer has come nobody knows whether it has.
std::string purchaseKey(std::string_view what);
inline constexpr std::string_view kCardUpgrade = "cardUpgrade";
/// From what the server tells of the player: the answer to a purchase never came, but the account may have paid for it.
void takePurseAfterLostPurchase(const UserProfile& ofServer);
/// The player has them now, and sees them come out of a bag.
void openBagOf(const std::vector<Card>& cards);

/// A slot, as it is kept.
struct PVPCricketBagDropInfo {
  CricketBagIds bagType = CricketBagIds::probag;
  /// "PROBAG"; empty where the slot is free.
  std::string bagName;
  /// Tickets.
  int bagPrice = 0;
  /// Minutes, whatever its name says.
  int bagTimeToUnlockInSeconds = 0;
  int cardsInbag = 0, goldenCardProb = 0;
  /// By the server's clock.
  std::string startTime, endTime;
  /// No other bag has it: the server opens none twice.
  std::string uniqueId;
  FIELDS(bagType, bagName, bagPrice, bagTimeToUnlockInSeconds, cardsInbag, goldenCardProb, startTime, endTime, uniqueId)
};
/// One that a match has dropped, and that its winner has neither claimed nor discarded.
struct WonBag {
  CricketBagIds bag = CricketBagIds::none;
  std::string uniqueId;
  FIELDS(bag, uniqueId)
};

/// The bags that matches have dropped: a slot for each kind, in which one waits until it opens. Each player of this
/// device has his own.
class PVPBagsManager {
 public:
  static inline engine::Global<PVPBagsManager> instance;

  /// The menu is to make room for a bag of this kind, whose slot is full.
  bool isThereAnyOfferForBags = false;
  CricketBagIds offerBagType = CricketBagIds::none;

  /// Somebody else plays: his are the ones that wait now.
  void readCurrentUsers();

  /// A match has dropped it: it is his before anybody asks him, and he is asked until he answers.
  void win(CricketBagIds bag);
  /// The oldest that he has not answered about.
  CricketBagIds unanswered() const { return won.empty() ? CricketBagIds::none : won.front().bag; }
  bool isUnanswered(CricketBagIds bag) const { return std::ranges::find(won, bag, &WonBag::bag) != won.end(); }
  /// He does not want one that he has won.
  void discard(CricketBagIds bag) { takeWon(bag); }

  bool SlotOpenForEntry(CricketBagIds bag) const;
  bool isProSlotOpen() const { return SlotOpenForEntry(CricketBagIds::probag); }
  bool isChampSlotOpen() const { return SlotOpenForEntry(CricketBagIds::championbag); }
  bool isStarSlotOpen() const { return SlotOpenForEntry(CricketBagIds::starbag); }
  /// Into its free slot; he is told when it opens.
  void AddBag(CricketBagIds bag);
  /// Where its slot is full, the menu makes room, to which `leave` leads: a bag that is ready opens first, and both
  /// open at once for tickets where it still waits. `discarded` runs where the player does not want to pay.
  void CheckAndAddbagInTheSlot(CricketBagIds bag, const std::function<void()>& leave,
                               const std::function<void()>& discarded = {});
  /// Opens the bag that is ready, and puts the new one of its kind into the slot.
  void openToMakeRoom(CricketBagIds bag, const std::function<void()>& opened);
  void ResetBag(CricketBagIds bag);
  void resetAll();

  const PVPCricketBagDropInfo& infoOf(CricketBagIds bag) const { return bags.at(static_cast<std::size_t>(bag)); }
  bool isReady(CricketBagIds bag) const;
  /// Ticks; 0 from its end on.
  std::int64_t timeLeft(CricketBagIds bag);
  /// Minutes of its wait that are over.
  int elapsedTime(CricketBagIds bag);
  /// Tickets, as long as it still waits.
  int CostToOpen(CricketBagIds bag);

  /// Opens the bag in its slot. `paid` has an entry for each bag that is paid for, the minutes of its wait that are
  /// over; a second bag is one more of the kind. The cards come first: whatever fails, bag and tickets stay.
  void open(CricketBagIds bag, const std::vector<int>& paid, const std::function<void()>& opened);

 private:
  void store(CricketBagIds bag) const;
  /// It is no longer asked about. Its id, or a new one.
  std::string takeWon(CricketBagIds bag);

  std::array<PVPCricketBagDropInfo, kBagKinds.size()> bags;
  std::vector<WonBag> won;
  engine::RoutineHandle opening;
};

inline PVPBagsManager& heldBags() { return *PVPBagsManager::instance; }
