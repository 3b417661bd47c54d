#pragma once

#include <functional>

#include "core/user_profile.hpp"
#include "engine/event.hpp"
#include "pvp/squad/card_details.hpp"

struct CardUpgradeInfo;

/// The details of one of the player's cards, and its upgrade by the server.
class PlayerStatsPopUp : public CardDetails {
 public:
  /// The player has read of it.
  engine::Event<> upgraded;
  /// Leads to what an upgrade lacks. Where it is set, an upgrade without enough copies asks whether to go there, too.
  std::function<void(ItemType)> visitStore;

  void ShowPopupScreen(const Card& card);
  void UpdateCard();
  /// Once he has what it takes.
  void CardUpgrade();

 private:
  void askForCards();
  void goToStore(ItemType shelf);
  void checkInternet();
  void UpgradedApi();
  void takeUpgrade(const CardUpgradeInfo& upgrade);
  void tellOfFailure();
};
