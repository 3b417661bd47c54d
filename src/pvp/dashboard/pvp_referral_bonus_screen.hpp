#pragma once

#include <string>
#include <vector>

#include "engine/single.hpp"
#include "engine/ui/lists.hpp"
#include "pvp/card_records.hpp"

class PvPReferralBonusProfile;

/// Friends who have joined by the player's invitation. Each has a bag of cards for him.
class PvPReferralBonusScreen : public engine::Single<PvPReferralBonusScreen> {
 public:
  /// Asks who has joined, and tells the card mode's home. Does nothing where there is no such service.
  static void updateReferralBonus();
  void GoToReferralBonusScreen();
  void GoToDashBoardScreen();
  /// One bag at a time.
  void ClaimReward(const Reward& reward, PvPReferralBonusProfile& row);

  /// The last bag that was claimed, as it looks and what is in it.
  engine::ui::Sprite rewardBagSprite{"store/probag"};
  CricketBagsRewardInfo bagRewardInfo;

 private:
  void disable() override;
  void take(const PvPReferralBonus& answer);
  void SetScreenWithBonus();

  PvPReferralBonus referralBonusInfo;
  /// Whose bags are not claimed yet.
  std::vector<std::string> bonussesPending;
  bool updatedReferralBonusInfo = false;
  engine::RoutineHandle claiming;
  engine::ui::Scroll& friends = widget<engine::ui::Scroll>("friends");
};
