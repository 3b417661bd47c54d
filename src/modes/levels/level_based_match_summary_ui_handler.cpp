#include "modes/levels/level_based_match_summary_ui_handler.hpp"

#include <fmt/format.h>

#include "core/analytics/analytics_event_system.hpp"
#include "core/bag_kinds.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "core/game_utility.hpp"
#include "core/player/game_profile_manager.hpp"
#include "economy/ads/ad_system.hpp"
#include "economy/economy_manager.hpp"
#include "economy/payments/transaction_manager.hpp"
#include "economy/store/bag_shop.hpp"
#include "engine/text.hpp"
#include "hud/match_summary.hpp"
#include "hud/match_words.hpp"
#include "match/match.hpp"
#include "modes/levels/level_based_manager.hpp"
#include "modes/levels/level_based_match.hpp"
#include "modes/levels/level_based_mode_apis_handler.hpp"
#include "modes/levels/level_based_quick_mode_config.hpp"
#include "modes/levels/level_mode_energy_handler.hpp"
#include "modes/levels/level_results.hpp"
#include "modes/levels/objective_screen_handler.hpp"
#include "modes/levels/objective_status_controller.hpp"
#include "shell/loading/pvp_loading_screen.hpp"

using Summary = LevelBasedMatchSummaryUIHandler;

ENGINE_COMPONENT(LevelBasedMatchSummaryUIHandler,
                 ACTIONS(ShowNextLevelObjective, PlayNextMatch, ReplayMatch, leave, closeBag))

namespace {

constexpr const char* kServerError = "Error from server";
constexpr const char* kServerErrorLater = "Error from server\nPlease try after some time";

const std::string& chest() { return levels().matchResultRequest.quickMatchResultRequest.chestId; }

}  // namespace

void Summary::wake() {
  view.hide();
  chestReward.hide();
  chestRewardPanel.hide();
}

void Summary::openOver(MatchSummary& summary) {
  summary.screenPanel.show();
  summary.matchSummaryPanel.hide();
  summary.ok = &instance->mapButton;
  summary.SetMatchResultUI(false, levels().isWon());
  reportMatchEnd(levels().isWon() ? "Win" : "Lose", "completed");
  instance->SetDataForMatchSummary();
  instance->postResult();
}

void Summary::SetDataForMatchSummary() {
  const bool isWon = levels().isWon();
  const bool isLast = levels().currentLevelNumber >= LevelBasedQuickModeConfig::instance->levelCount();
  view.show();
  levelName.text =
      fmt::format("Level {}{}", levels().currentLevelNumber, isWon && isLast ? ": your journey is complete" : "");
  resultTitle.sprite = isWon ? "title/win" : "title/lost";
  lbMatchSummaryText.text = isWon ? "You have won the match" : "You have lost the match. Only a won level brings cups";
  nextMatchButton.setShown(isWon && !isLast);
  SetObjectives();
}

void Summary::SetObjectives() {
  auto& objectives = *view.getBelow<ObjectiveStatusController>();
  objectives.name(levels().runsAsked());
  objectives.mark(true);
  showTrophies();
  energyImage.grey = LevelModeEnergyHandler::instance->currentEnergy == 0;
}

void Summary::showTrophies() {
  const auto objectives = levels().objectives(0);
  for (std::size_t i = 0; i < objectives.size(); ++i)
    trophiesImage.at(i)->sprite = levels().isWon() && objectives[i].isMet ? "icon/cup" : "level/cupMissed";
  levels().trohpiesEarned = levels().trophiesWon();
}

// A won level counts once the server has taken it.

void Summary::postResult() {
  PvpLoadingScreen::instance->Show();
  if (!GameUtility::IsInternetAvailable())
    return offerRetry("No Internet\n Please turn on internet and retry", "No Internet\n Retry after some time",
                      &Summary::postResult, &Summary::leave);
  if (!levels().isWon()) return PvpLoadingScreen::instance->Hide();
  // The server answers with the whole purse, so it must first know all payments made on this device.
  TransactionManager::instance->SyncAllTransactions(
      [self = engine::Ref(this)] {
        if (self) self->sendResult();
      },
      [self = engine::Ref(this)] {
        if (self) self->offerRetry(kServerError, kServerErrorLater, &Summary::postResult);
      });
}

void Summary::sendResult() {
  const UserProfile& user = *GameProfileManager::instance->currentUser;
  LevelBasedModeApisHandler::instance->_updateMatchResultAPICall(
      levels().matchResultRequest, user.userId, user.accessToken,
      [self = engine::Ref(this)](const auto& response, const Status& status) {
        PvpLoadingScreen::instance->Hide();
        if (!self) return;
        if (response && status.value) return self->takeReward(*response);
        MyDebug::logError("Error in match result api");
        self->offerRetry(kServerError, kServerErrorLater, &Summary::sendResult);
      });
}

void Summary::offerRetry(const char* question, const char* farewell, Step again, Step givenUp) {
  PvpLoadingScreen::instance->Hide();
  int& tries = LevelBasedModeApisHandler::instance->NoOfTries;
  const auto retry = [this, &tries, again] {
    --tries;
    (this->*again)();
  };
  const auto giveUp = [this, &tries, givenUp] {
    tries = LevelBasedModeApisHandler::kTries;
    if (givenUp) (this->*givenUp)();
  };
  ModalPanel::whenFree(*this, [=, &tries] {
    if (tries > 0)
      ModalPanel::Instance().Choice(question, retry, giveUp, "RETRY", "CANCEL");
    else
      ModalPanel::Instance().Alert(farewell, giveUp);
  });
}

void Summary::takeReward(const LBQuickMatchResultResponse& response) {
  const bool isFirstWin = !levels().isCleared(levels().currentLevelNumber);
  const Wallet earned =
      level_results::settle(levels().matchResultRequest.quickMatchResultRequest, response.matchReward);
  coinsAwarded = earned.coins;
  ticketsAwarded = earned.tickets;
  reportChest();
  if (response.matchReward.rewardAvailable && isFirstWin) ShowLbModeReward(response);
}

void Summary::reportChest() const {
  const auto tell = [](int amount, const char* currency) {
    if (amount > 0)
      AnalyticsEventSystem::Economy_Resources("source", "reward", "match_result", std::to_string(amount), currency, {},
                                              Match::mmd->matchUniqueKey);
  };
  tell(coinsAwarded, "coins");
  tell(ticketsAwarded, "tickets");
}

void Summary::ShowLbModeReward(const LBQuickMatchResultResponse& response) {
  if (chest() == "slvr_2") {
    chestImage.sprite = "level/openTickets";
    lbMatchSummaryText.text = "You have won " + counted(ticketsAwarded, "ticket");
    if (coinsAwarded > 0) lbMatchSummaryText.text += " and " + counted(coinsAwarded, "coin");
  } else if (chest() == "brnz_3") {
    chestImage.sprite = "level/openCoins";
    lbMatchSummaryText.text = "You have won " + counted(coinsAwarded, "coin");
  } else if (const BagKind* bag = findBag(response.matchReward.reward.bagId)) {
    chestImage.sprite = "level/openBag";
    lbMatchSummaryText.text = "You have won a " + engine::text::replaced(bag->name, "Bag", "bag");
    showBag(*bag, response.matchReward.reward.acquiredCards);
  } else {
    return;
  }
  chestReward.show();
}

void Summary::showBag(const BagKind& bag, const engine::json::Value& cards) {
  AnalyticsEventSystem::Economy_Resources("source", "reward", "match_result", "1", "bags", bag.id,
                                          Match::mmd->matchUniqueKey);
  bagImage.sprite = bag.art;
  bagName.text = bag.title();
  BagShop::instance->give(cards, &unlockedCardContainer);
  isBagUnseen = true;
  ModalPanel::whenSeen(view, [this] { openBag(); });
}

bool Summary::openBag() {
  if (!std::exchange(isBagUnseen, false)) return false;
  chestRewardPanel.show();
  return true;
}

// The buttons that leave the summary.

void Summary::ShowNextLevelObjective() {
  if (openBag()) return;
  GameUtility::playButtonSound();
  const int next = levels().currentLevelNumber + 1;
  if (!levels().GetCurrentLevelData("level" + std::to_string(next))) {
    ModalPanel::Instance().Alert("More levels coming soon!");
    return;
  }
  AdSystem::instance->atAdSpot(AdSpotName::nextLevel_KovaJourney);
  levels().currentLevelNumber = next;
  view.hide();
  auto& panel = *object.getBelow<ObjectiveScreenHandler>();
  panel.EnableScreen();
  panel.ShowSelectedLevelObjective();
}

void Summary::PlayNextMatch() { LevelBasedMatch::PlayNextMatch(); }
void Summary::ReplayMatch() {
  if (!openBag()) LevelBasedMatch::ReplayMatch();
}
void Summary::leave() {
  if (!openBag()) MatchSummary::ms->nextButton();
}
