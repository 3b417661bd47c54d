#pragma once

#include <functional>

#include "cards/squad/card_details.hpp"
#include "core/player/user_profile.hpp"
#include "engine/event.hpp"

struct CardUpgradeInfo;

/// The details of one of the player's cards, with the button that has the server upgrade it.
class PlayerStatsPopUp : public CardDetails {
 public:
  /// Raised once the player has closed the message about his upgrade.
  engine::Event<> upgraded;
  /// Opens the store for what an upgrade lacks. If it is set, the upgrade button also shows for a card with too few
  /// copies, and asks whether to go there.
  std::function<void(ItemType)> visitStore;

  void ShowPopupScreen(const Card& card);
  void UpdateCard();
  /// Starts the upgrade. `UpdateCard` has checked that the player has the copies and coins for it.
  void CardUpgrade();

 private:
  void askForCards();
  void goToStore(ItemType shelf);
  void checkInternet();
  void UpgradedApi();
  void takeUpgrade(const CardUpgradeInfo& upgrade);
  void tellOfFailure();
};
