#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

struct CashLeagueReferralHistoryData;

/// A row for a friend who joined by the player's invitation.
class ZCLReferralHistoryDataItem : public engine::Component {
 public:
  void Set(const CashLeagueReferralHistoryData& friendly);

 private:
  Text& userNameText = widget<Text>("userName");
  Text& dateText = widget<Text>("date");
  Text& prizeText = widget<Text>("prize");
};
