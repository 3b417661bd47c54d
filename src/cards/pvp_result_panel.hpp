#pragma once

#include <string_view>
#include <vector>

#include "cards/card_records.hpp"
#include "core/player/wallet.hpp"
#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

enum class PvPResultStatus;

/// The panel that shows how a match with cards has ended: one view each for a win, a defeat and a tie, and whether the
/// player has changed his league.
class PvpResultPanel : public engine::Component {
 public:
  void SetUserProfile(const engine::ui::Sprite& image, std::string_view name);
  void UpdatePanel(PvPResultStatus resultStatus, const PvpMatchResultResponseDataReward& matchResult);
  void ResetPanel();
  /// Shows the promotion to this league.
  void HandlePromotion(std::string_view leagueName);
  void HandleDemotion();
  /// Shows the cards that the player has won.
  void SetUnlockedCardData(const std::vector<Card>& rewardCards);
  void RefreshUI(Wallet wallet);
  void close() { object.destroy(); }
  static void SetPromotedLeagueImage(Image& leagueImage, std::string_view leagueName);

 private:
  void wake() override { ResetPanel(); }

  Widget& panel = widget<Widget>("panel");
  Image& userImage = widget<Image>("userImage");
  Text& userName = widget<Text>("userName");
  Text& Txt_Coins = widget<Text>("Txt_Coins");
  Text& Txt_Stars = widget<Text>("Txt_Stars");

  Widget& winUI = widget<Widget>("winUI");
  Widget& lostUI = widget<Widget>("lostUI");
  Widget& tieUI = widget<Widget>("tieUI");
  Widget& congratsUI = widget<Widget>("congratsUI");
  Widget& tryAgainUI = widget<Widget>("tryAgainUI");
  Widget& confettiParticleSystem = widget<Widget>("confettiParticleSystem");

  Widget& leagueRewardUI = widget<Widget>("leagueRewardUI");
  Text& Txt_LeagueReward = widget<Text>("Txt_LeagueReward");
  Widget& leagueTicketEconomyUI = widget<Widget>("leagueTicketEconomyUI");
  Text& leagueTicketEconomyText = widget<Text>("leagueTicketEconomyText");

  Widget& promotionPanel = widget<Widget>("promotionPanel");
  Image& promotedLeagueImage = widget<Image>("promotedLeagueImage");
  Text& Txt_Promoted_League = widget<Text>("Txt_Promoted_League");
  Widget& unlockedCardContainer = widget<Widget>("unlockedCardContainer");
};
