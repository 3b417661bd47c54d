#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/analytics_event_system.hpp"
#include "engine/global.hpp"
#include "engine/json.hpp"
#include "engine/preferences.hpp"
#include "pvp/bags.hpp"
#include "pvp/card.hpp"

/// The result of a match with cards, as its server wants it.
struct MatchResultRequest {
  int runsScored = 0, ballsFaced = 0, noOf4s = 0, noOf6s = 0, noOf50s = 0, noOf100s = 0, noOfWkts = 0;
  std::string result;
  int match_id = 0;
  FIELDS(runsScored, ballsFaced, noOf4s, noOf6s, noOf50s, noOf100s, noOfWkts, result, match_id)
};

/// Sends what happens in the card mode. There is no server yet.
class PvPApisHandler {
 public:
  static inline engine::Global<PvPApisHandler> instance;

  /// `answered` gets null after any failure.
  void getBagData(const BagReqesetData& /*request*/, std::string_view /*userId*/, std::string_view /*accessToken*/,
                  const std::function<void(const PvpBagResponseData*)>& answered) {
    answered(nullptr);
  }
  /// `answered` is never called.
  void updateMatchResult(const MatchResultRequest& /*request*/, std::string_view /*userId*/,
                         std::string_view /*accessToken*/, const std::function<void()>& /*answered*/) {}
};

/// State of the card mode. It is not being played.
class PvPManager {
 public:
  static inline engine::Global<PvPManager> instance;

  bool isUserPlayingPvPMode = false;
  /// Name of the picture on the profile badge.
  std::string userProfilePic;
  // One card for each place in the side.
  std::vector<std::shared_ptr<Card>> yourTeamCards;
  std::vector<std::shared_ptr<Card>> oppoTeamCards;
  /// All that the player owns.
  std::vector<Card> cardCollection;

  bool IsCardCollectionFetched() const { return !cardCollection.empty(); }
  void getCardCollection(bool /*isSilentcall*/) {}
  void AddNewCardsInCollection(const std::vector<Card>& cards) {
    cardCollection.insert(cardCollection.end(), cards.begin(), cards.end());
  }
  std::string GetCurrentPlayerShortName(const std::string& keyname) const { return keyname; }
  /// The league in which the player stands.
  std::string GetCurrentLeagueName() const { return {}; }
  /// A result waits to be sent, also after a restart.
  bool GetMatchUpdatePending() const { return engine::preferences::has(kPendingResult); }
  void SetMatchUpdatePending(const MatchResultRequest& request) {
    engine::preferences::set(kPendingResult, engine::json::write(request));
  }
  void ClearMatchUpdatePending() { engine::preferences::remove(kPendingResult); }
  void UpdateBagDropTimer() {}
  void getDashboardData(bool /*isSilentcall*/) {}
  /// From the text in which it is kept.
  void readCardCollection(const std::string& /*json*/) {}
  void UpdateEnergyTimerUI() {}
  void SetPvpUserProfile(const auto& /*profile*/, bool /*onLogout*/) {}

 private:
  static constexpr std::string_view kPendingResult = "matchResultRequest";
};

/// What the server says of a match with cards.
enum class PvPResultStatus { NA, WIN, WIN_PROMOTED, LOSE, LOSE_DEMOTED, TIE };

/// Posts the result of a match with cards and has the summary show what it earned. None is played.
class PvpResultScreen {
 public:
  static inline engine::Global<PvpResultScreen> instance;

  void GoToResultScreen() {}
};

/// Energy that a match with cards costs.
class EnergySystemHandler {
 public:
  static inline engine::Global<EnergySystemHandler> instance;

  struct EnergySystem {
    int availableEnergy = 5;
    int maxEnergy = 5;
  };

  EnergySystem energySystem;
  /// 100-nanosecond ticks.
  long long nextRefilAt = 0;
  /// The refill's countdown is running.
  bool runTime = false;
};

/// The squad's screen of the card mode.
class CustomTeamManager {
 public:
  static inline engine::Global<CustomTeamManager> instance;

  void EnableEnergy(int /*amount*/) {}
};

/// The card mode's search for an opponent.
class PvPMatchMaking {
 public:
  static inline engine::Global<PvPMatchMaking> inst;

  /// Name of the opponent's picture.
  std::string oppoProfileImageFB;
};

/// The bags that matches have dropped, one of each kind.
class PVPBagsManager {
 public:
  static inline engine::Global<PVPBagsManager> instance;

  bool isProSlotOpen = true;
  bool isChampSlotOpen = true;
  bool isStarSlotOpen = true;
  /// The menu is to offer to open the bags of this kind.
  bool isThereAnyOfferForBags = false;
  CricketBagIds offerBagType = CricketBagIds::none;

  bool SlotOpenForEntry(CricketBagIds bag) { return slotOf(bag); }
  void AddBag(CricketBagIds bag) { slotOf(bag) = false; }

 private:
  bool& slotOf(CricketBagIds bag) {
    using enum CricketBagIds;
    return bag == probag ? isProSlotOpen : bag == championbag ? isChampSlotOpen : isStarSlotOpen;
  }
};
