#include "cards/dashboard/pvp_referral_system.hpp"

#include <fmt/format.h>

#include "cards/card_mode_config.hpp"
#include "core/config/build_settings.hpp"
#include "core/game_utility.hpp"
#include "core/player/game_profile_manager.hpp"
#include "core/sharing/native_share.hpp"

ENGINE_COMPONENT(PvpReferralSystem, ACTIONS(ShareReferralLink, onShare, onCross))

namespace {

/// The text of an invitation. Its link tells the service who has invited.
std::string invitation() {
  const UserProfile& user = *GameProfileManager::instance->currentUser;
  const std::string& link = BuildSettings::get().downloadLink;
  const std::string text = fmt::format("{} invites you to play Kova Cricket.", user.name);
  if (link.empty()) return text;
  const char sign = link.find('?') == std::string::npos ? '?' : '&';
  return fmt::format("{}\n{}{}referrer={}", text, link, sign, user.userId);
}

}  // namespace

void PvpReferralSystem::ShareReferralLink() {
  GameUtility::playButtonSound();
  Txt_referralInfo.text = fmt::format("Share and get {} coins & a bag of cards", CardModeConfig::get().referralCoins);
  shareReferralPanel.show();
}

void PvpReferralSystem::onShare() {
  constexpr float kPause = 0.5f;
  GameUtility::playButtonSound();
  NativeShare::ShareText(invitation());
  later(kPause, [this] { shareReferralPanel.hide(); });
}

void PvpReferralSystem::onCross() {
  GameUtility::playButtonSound();
  shareReferralPanel.hide();
}

engine::Routine PvpReferralSystem::ReferralButtonRoutine(engine::ui::Button& refer, engine::ui::Button& claim,
                                                         bool isAvailable) {
  refer.show();
  if (claim.isShown() == isAvailable) co_return;
  claim.setShown(isAvailable);
  co_await engine::nextFrame();
}
