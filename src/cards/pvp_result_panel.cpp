#include "cards/pvp_result_panel.hpp"

#include "cards/pvp_manager.hpp"
#include "cards/pvp_result_screen.hpp"
#include "cards/squad/player_card_ui.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/my_math.hpp"
#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "engine/ui/vector_art.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(PvpResultPanel, ACTIONS(close))

void PvpResultPanel::SetUserProfile(const engine::ui::Sprite& image, std::string_view name) {
  constexpr int kLongestName = 10;
  userImage.sprite = image;
  userName.text = Kova::Core::Common::MyMath::shortName(engine::text::upper(name), kLongestName);
}

void PvpResultPanel::ResetPanel() {
  for (Widget* view : {&winUI, &lostUI, &tieUI, &congratsUI, &tryAgainUI, &promotionPanel, &leagueRewardUI,
                       &leagueTicketEconomyUI, &confettiParticleSystem})
    view->hide();
  destroyChildren(unlockedCardContainer);
}

void PvpResultPanel::UpdatePanel(PvPResultStatus resultStatus, const PvpMatchResultResponseDataReward& matchResult) {
  using enum PvPResultStatus;
  ResetPanel();
  if (resultStatus == NA) return MyDebug::logError("Shouldn't reach here!!!");
  const bool isWon = resultStatus == WIN || resultStatus == WIN_PROMOTED;
  winUI.setShown(isWon);
  lostUI.setShown(resultStatus == LOSE || resultStatus == LOSE_DEMOTED);
  tieUI.setShown(resultStatus == TIE);
  congratsUI.setShown(isWon);
  tryAgainUI.setShown(!isWon);
  confettiParticleSystem.setShown(isWon);
  Txt_Stars.text = std::to_string(matchResult.matchReward.stars);
  if (resultStatus == WIN_PROMOTED) HandlePromotion(matchResult.matchReward.currentLeagueName);
  if (resultStatus == LOSE_DEMOTED) HandleDemotion();
  panel.size.y = promotionPanel.isShown() ? 576 : leagueRewardUI.isShown() ? 360 : 296;
}

void PvpResultPanel::HandlePromotion(std::string_view leagueName) {
  Txt_LeagueReward.text = "League Promoted";
  leagueRewardUI.show();
  leagueTicketEconomyUI.setShown(PvPManager::instance->isLeaguePromoted);
  SetPromotedLeagueImage(promotedLeagueImage, leagueName);
  Txt_Promoted_League.text = PvPLeagueSystem::titleOf(leagueName);
  promotionPanel.show();
}

void PvpResultPanel::HandleDemotion() {
  Txt_LeagueReward.text = "League Demoted";
  leagueRewardUI.show();
}

void PvpResultPanel::SetUnlockedCardData(const std::vector<Card>& rewardCards) {
  for (const Card& card : rewardCards)
    engine::build("card_tile", unlockedCardContainer).component<PlayerCardUI>().RefreshCard(card);
  PvPManager::instance->AddNewCardsInCollection(rewardCards);
  PvPManager::instance->getCardCollection(true);
}

void PvpResultPanel::RefreshUI(Wallet wallet) {
  Txt_Coins.text = std::to_string(wallet.coins);
  leagueTicketEconomyText.text = std::to_string(wallet.tickets);
}

void PvpResultPanel::SetPromotedLeagueImage(Image& leagueImage, std::string_view leagueName) {
  const std::string picture = "PvP/Leagues/" + std::string(leagueName);
  if (!engine::ui::hasArt(picture)) return MyDebug::logError("loading error in gold cards " + picture);
  leagueImage.sprite = picture;
}
