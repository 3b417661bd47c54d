#pragma once

#include <string_view>

#include "cards/card_records.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// A row for a friend who has joined, with the button that claims his bag.
class PvPReferralBonusProfile : public engine::Component {
 public:
  void SetUI(std::string_view name, int index);
  void SetReward(const Reward& bag) { reward = bag; }
  void ClaimReward();
  void markAsClaimed();

 private:
  Reward reward;
  Text& Txt_serial = widget<Text>("serial");
  Text& Txt_Main = widget<Text>("joined");
  Button& Btn_Claim = widget<Button>("claim");
};
