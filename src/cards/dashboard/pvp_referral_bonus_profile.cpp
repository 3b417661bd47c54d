#include "cards/dashboard/pvp_referral_bonus_profile.hpp"

#include "cards/dashboard/pvp_referral_bonus_screen.hpp"
#include "core/my_math.hpp"
#include "engine/text.hpp"

ENGINE_COMPONENT(PvPReferralBonusProfile, ACTIONS(ClaimReward))

void PvPReferralBonusProfile::SetUI(std::string_view name, int index) {
  constexpr int kLongestName = 18;
  Txt_serial.text = std::to_string(index);
  Txt_Main.text = Kova::Core::Common::MyMath::shortName(engine::text::withoutTags(name), kLongestName) + " has joined!";
}

void PvPReferralBonusProfile::ClaimReward() { PvPReferralBonusScreen::instance->ClaimReward(reward, *this); }

void PvPReferralBonusProfile::markAsClaimed() {
  Btn_Claim.interactable = false;
  Btn_Claim.text = "CLAIMED";
}
