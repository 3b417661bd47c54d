#pragma once

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// The part of the card mode's home where the player invites friends, and from where he gets to the bags that they
/// bring.
class PvpReferralSystem : public engine::Single<PvpReferralSystem> {
 public:
  void ShareReferralLink();
  void onShare();
  void onCross();
  /// Shows the buttons: `refer` always, `claim` only if a friend has a bag for the player.
  engine::Routine ReferralButtonRoutine(Button& refer, Button& claim, bool isAvailable);

 private:
  Widget& shareReferralPanel = widget<Widget>("shareReferral");
  Text& Txt_referralInfo = widget<Text>("referralInfo");
};
