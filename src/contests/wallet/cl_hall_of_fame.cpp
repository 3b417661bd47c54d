#include "contests/wallet/cl_hall_of_fame.hpp"

#include "contests/cash_league_api_handler.hpp"
#include "contests/cash_league_contest_handler.hpp"
#include "contests/wallet/wallet_requests.hpp"
#include "contests/zcl_dashboard.hpp"
#include "contests/zcl_share.hpp"
#include "core/my_math.hpp"
#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(CashLeagueFameUserRank)
ENGINE_COMPONENT(CLHallOfFame, ACTIONS(DisableHallOfFame))

namespace {

using Screen = ZCLScreenNames;

/// Writes an amount shortly: "999", "1,234.57K".
std::string inThousands(const std::string& balance) {
  const std::int64_t sum = engine::text::toInteger(balance).value_or(0);
  if (sum < 1000) return balance;
  const std::int64_t hundredths = (sum + 5) / 10;
  return engine::text::grouped(hundredths / 100) + "." + engine::text::padded(static_cast<int>(hundredths % 100), 2) +
         "K";
}

}  // namespace

void CLHallOfFame::EnableHallOfFame() {
  contests().currentScreen = Screen::HALLOFFAMESCREEN;
  ZCLDashboard::instance->CampaignScreen.hide();
  hallOfFamePanel.show();
  const CashLeagueHallOfFameData& data = *contestClient().cashLeagueHallOfFame->Result->payload;
  constexpr std::size_t kPodiumPlaces = 3;
  destroyChildren(content);
  for (std::size_t i = kPodiumPlaces; i < data.fameHistory.size(); ++i)
    engine::build("fame_row", content)
        .component<CashLeagueFameUserRank>()
        .Set(data.fameHistory[i], static_cast<int>(i) + 1);
  content.setPosition(0);
  motivationPanel.setShown(data.fameHistory.size() <= kPodiumPlaces);
  TopThreePlayers(data.fameHistory);
  SetUserStats(data);
}

void CLHallOfFame::TopThreePlayers(const std::vector<HallOfFame>& fame) {
  for (std::size_t i = 0; i < topThree.size(); ++i) {
    auto& place = topThree[i]->component<CashLeagueFameUserRank>();
    i < fame.size() ? place.Set(fame[i], CashLeagueFameUserRank::kPodium) : place.reset();
  }
}

/// Shows the player's own row below the list, unless the player is on the list.
void CLHallOfFame::SetUserStats(const CashLeagueHallOfFameData& data) {
  const UserStatsHOF& own = data.userStats;
  const LoginZCLProfileData& profile = contests().profile();
  if (own.rank >= 1 && own.rank <= 3) ZCLShare::instance->Show(SharePoint::HOF_3);
  userStats.setShown(own.rank < 1 || own.rank > static_cast<int>(data.fameHistory.size()));
  const UserStatsHOF unknown{profile.googleplayProfileName, std::to_string(profile.walletAllTimeBalance), 0};
  userStats.component<CashLeagueFameUserRank>().Set(own.name.empty() ? unknown : own);
}

void CLHallOfFame::DisableHallOfFame() {
  contests().currentScreen = Screen::DASHBOARD;
  wallet_requests::hideLoading();
  hallOfFamePanel.hide();
  ZCLDashboard::instance->CampaignScreen.show();
}

// A row of the hall of fame.

void CashLeagueFameUserRank::Set(const HallOfFame& player, int place) {
  const bool hasPlace = place != kPodium;
  if (hasPlace) Txt_rank.text = "#" + std::to_string(place);
  Txt_name.text = player.googleplayProfileName;
  Txt_prize.text = "₹" + inThousands(player.walletAllTimeBalance);
  paint(hasPlace && player.googleplayProfileName == contests().profile().googleplayProfileName, hasPlace);
}

void CashLeagueFameUserRank::Set(const UserStatsHOF& own) {
  Txt_rank.text = own.rank == 0 ? " - " : "#" + std::to_string(own.rank);
  Txt_name.text = own.name;
  Txt_prize.text = "₹" + own.walletAllTimeBalance;
  paint(true, true);
}

void CashLeagueFameUserRank::reset() {
  Txt_name.text = "N/A";
  Txt_prize.text.clear();
}

void CashLeagueFameUserRank::paint(bool isOwn, bool hasPlace) {
  const engine::ui::Colour letters = Kova::Core::Common::MyMath::GetColorFromString(isOwn ? "b42f2f" : "303030");
  Txt_name.colour = Txt_prize.colour = letters;
  if (!hasPlace) return;
  Txt_rank.colour = letters;
  IMG_bg.colour = Kova::Core::Common::MyMath::GetColorFromString(isOwn ? "FBE599" : "F5F5F5");
}
