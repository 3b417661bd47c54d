#pragma once

#include <string>
#include <vector>

#include "cards/card_records.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"

class PvPReferralBonusProfile;

/// The list of friends who have joined by the player's invitation. Each has a bag of cards for the player.
class PvPReferralBonusScreen : public engine::Single<PvPReferralBonusScreen> {
 public:
  /// Asks the service for invitations who has joined, and tells the card mode's home. Does nothing if there is no such
  /// service.
  static void updateReferralBonus();
  void GoToReferralBonusScreen();
  void GoToDashBoardScreen();
  /// Opens the bag of one friend. Only one bag can be claimed at a time.
  void ClaimReward(const Reward& reward, PvPReferralBonusProfile& row);

  /// The bag that was claimed last: its picture and its content.
  engine::ui::Sprite rewardBagSprite{"store/probag"};
  CricketBagsRewardInfo bagRewardInfo;

 private:
  void disable() override;
  void take(const PvPReferralBonus& answer);
  void SetScreenWithBonus();

  PvPReferralBonus referralBonusInfo;
  /// The friends whose bags are not claimed yet.
  std::vector<std::string> bonussesPending;
  bool updatedReferralBonusInfo = false;
  engine::RoutineHandle claiming;
  Scroll& friends = widget<Scroll>("friends");
};
