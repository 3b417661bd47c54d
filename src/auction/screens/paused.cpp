#include <vector>

#include "auction/screens/in_auction.hpp"
#include "engine/at.hpp"
#include "engine/component.hpp"
#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "engine/ui/controls.hpp"
#include "shell/widgets/widgets_below.hpp"
#include "teams/all_team_data.hpp"

namespace VazAuction {

/// The pause screen: its buttons, and beside them what the user's squad consists of.
class Paused : public engine::Component {
  void enable() override;

  Text& TeamName = widget<Text>("title");
  Image& TeamSprite = widget<Image>("TeamSprite");
  /// One text for each role, and a last one for the total.
  std::vector<Text*> counts = widgets<Text>("count"), overseas = widgets<Text>("overseasCount");
  Text& rtmLeft = widget<Text>("rtmLeft");
  Text& BalanceLeft = widget<Text>("BalanceLeft");
};

/// The screen that adds money to the user's purse.
class WalletPanel : public engine::Component {
 public:
  void GetInput();
  void AddCash();

 private:
  void update() override;

  Text& Coinsleft = widget<Text>("Coinsleft");
  Text& balanceLeft = widget<Text>("balanceLeft");
  engine::ui::TextField& amount = widget<engine::ui::TextField>("amount");
  Button& convert = widget<Button>("convert");
};

/// Shows a table of all ten franchises.
class ShowOnTV : public engine::Component {
  void enable() override;

  engine::Object& TvPanel = anchor("TvPanel");
};

ENGINE_COMPONENT(Paused)
ENGINE_COMPONENT(WalletPanel, ACTIONS(GetInput, AddCash))
ENGINE_COMPONENT(ShowOnTV)

void Paused::enable() {
  const Franchise& mine = gameModel().myTeam();
  const Mislenious tally = mine.tally();
  TeamName.text = AllTeamData::FetchAuctionTeams.at(mine.code);
  TeamSprite.sprite = AllTeamData::LoadSprite(mine.code);
  for (std::size_t role = 0; role < kRoles; ++role) {
    counts.at(role)->text = std::to_string(tally.inRole[role]);
    overseas.at(role)->text = std::to_string(tally.overseasInRole[role]);
  }
  counts.back()->text = std::to_string(tally.total);
  overseas.back()->text = std::to_string(tally.overSeas());
  rtmLeft.text = std::to_string(mine.RetainCard);
  BalanceLeft.text = inLakh(mine.BalanceValue);
}

void WalletPanel::update() {
  Coinsleft.text = "REMAINING " + std::to_string(rules().walletManagement.coins);
  balanceLeft.text = "BALANCE " + inLakh(gameModel().myTeam().BalanceValue);
  convert.interactable = engine::text::toInt(amount.text()).value_or(0) > 0;
}

void WalletPanel::GetInput() {
  rules().walletManagement.GetInput(amount.text());
  amount.setText("");
}

void WalletPanel::AddCash() { rules().walletManagement.AddCash(); }

void ShowOnTV::enable() {
  destroyChildren(TvPanel);
  for (const Franchise& team : gameModel().VazTeams) {
    engine::Object& row = engine::build("auction_team_row", TvPanel);
    const Mislenious tally = team.tally();
    const auto show = [&row](std::string_view name, std::string text) {
      widgetBelow<engine::ui::Text>(row, name).text = std::move(text);
    };
    dynamic_cast<engine::ui::Panel&>(row).setStyle(team.code == gameModel().MyTeam ? "rowOwn" : "row");
    widgetBelow<engine::ui::Image>(row, "emblem").sprite = AllTeamData::LoadSprite(team.code);
    show("code", team.code);
    show("purse", inLakh(team.BalanceValue));
    show("total", std::to_string(tally.total));
    show("capped", std::to_string(engine::at(tally.inLevel, CareerLevel::Capped)));
    show("uncapped", std::to_string(engine::at(tally.inLevel, CareerLevel::Uncapped)));
    show("overseas", std::to_string(tally.overSeas()));
    show("cards", std::to_string(team.RetainCard));
  }
}

}  // namespace VazAuction
