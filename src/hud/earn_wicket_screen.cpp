#include "hud/earn_wicket_screen.hpp"

#include <algorithm>

#include "core/dialogs/modal_panel.hpp"
#include "core/game_utility.hpp"
#include "economy/ads/ad_system.hpp"
#include "match/innings/innings.hpp"
#include "match/match.hpp"

ENGINE_COMPONENT(EarnWicketScreen, ACTIONS(earnWicketButton, backButton))

void alertForNoVideo(const std::function<void()>& closed) {
  ModalPanel::Instance().Alert(GameUtility::IsInternetAvailable()
                                   ? "No rewarded ads available to show.\nPlease try again later"
                                   : "Unable to find internet connection.\nCheck your connection and retry",
                               closed);
}

void WicketOffer::ask(std::string_view question) {
  time = engine::time::Hold("wicket offer");
  message.text = question;
  parentPanel.show();
  isVisible = true;
}

void WicketOffer::hide() {
  isVisible = false;
  time.release();
  parentPanel.hide();
}

void WicketOffer::watchVideo(std::string_view spot, const std::function<void()>& earned) {
  const auto refuse = [] { alertForNoVideo({}); };
  if (!GameUtility::IsInternetAvailable()) return refuse();
  AdSystem::instance->ShowRewardedVideoVI(spot, earned, refuse);
}

bool EarnWicketScreen::canUserEarnWickets() const {
  const Match& match = *Match::mmd;
  return match.powers.timesAwardedEarnWicket < match.powers.noOfWicketExtensions && !match.currentInnings->isAIBatting;
}

void EarnWicketScreen::earnWicketButton() {
  watchVideo("RV_EarnWicket", [this] { reward(); });
}

void EarnWicketScreen::reward() {
  RewardedVideoPowers& powers = Match::mmd->powers;
  powers.timesAwardedEarnWicket = std::min(powers.timesAwardedEarnWicket + 1, powers.noOfWicketExtensions);
  hide();
}
