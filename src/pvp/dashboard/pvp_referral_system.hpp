#pragma once

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// How the player invites friends from the card mode's home, and the way to the bags that they have brought him.
class PvpReferralSystem : public engine::Single<PvpReferralSystem> {
 public:
  void ShareReferralLink();
  void onShare();
  void onCross();
  /// `refer` always shows, `claim` only where a friend has a bag for him.
  engine::Routine ReferralButtonRoutine(engine::ui::Button& refer, engine::ui::Button& claim, bool isAvailable);

 private:
  engine::ui::Widget& shareReferralPanel = widget<engine::ui::Widget>("shareReferral");
  engine::ui::Text& Txt_referralInfo = widget<engine::ui::Text>("referralInfo");
};
