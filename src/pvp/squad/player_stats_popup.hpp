#pragma once

#include "engine/event.hpp"
#include "pvp/squad/card_details.hpp"

struct CardUpgradeInfo;

/// The details of one of the player's cards, and its upgrade by the server.
class PlayerStatsPopUp : public CardDetails {
 public:
  /// The player has read of it.
  engine::Event<> upgraded;

  void ShowPopupScreen(const Card& card);
  void UpdateCard();

 private:
  void checkInternet();
  void UpgradedApi();
  void takeUpgrade(const CardUpgradeInfo& upgrade);
  void tellOfFailure();
};
