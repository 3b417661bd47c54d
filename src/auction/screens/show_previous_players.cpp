#include "auction/data_holder.hpp"
#include "auction/screens/auction_screens.hpp"
#include "auction/screens/in_auction.hpp"
#include "engine/component.hpp"
#include "engine/scene.hpp"
#include "engine/ui/lists.hpp"
#include "shell/widgets/widgets_below.hpp"
#include "teams/all_team_data.hpp"

namespace VazAuction {

/// The screen on which the user retains players of last year's squad, before the first bid.
class ShowPreviousPlayers : public engine::Component {
  void enable() override { refresh(); }
  void refresh();
  void ListenRetain(DataHolder& player);
  void CancleRetainedPlayer(DataHolder& player);

  Scroll& RetainList = widget<Scroll>("RetainList");
  engine::ui::Stack& CardList = widget<engine::ui::Stack>("CardList");
  Text& CurrentBalanceInRetain = widget<Text>("CurrentBalanceInRetain");
  Text& cardsLeft = widget<Text>("cardsLeft");
};

/// Shows whom each of the ten franchises has retained, and the money that is left.
class RetainedSquads : public engine::Component {
  void enable() override;

  engine::ui::Stack& TeamCards = widget<engine::ui::Stack>("TeamCards");
};

}  // namespace VazAuction

using engine::ui::Button;
using engine::ui::Text;

namespace VazAuction {

ENGINE_COMPONENT(ShowPreviousPlayers)
ENGINE_COMPONENT(RetainedSquads)

void ShowPreviousPlayers::refresh() {
  const Franchise& mine = gameModel().myTeam();
  CurrentBalanceInRetain.text = inLakh(mine.BalanceValue);
  cardsLeft.text = std::to_string(mine.RetainCard);

  destroyChildren(RetainList);
  for (DataHolder* player : rules().retainManager.candidates(mine)) {
    auto& row = dynamic_cast<Button&>(engine::build("auction_candidate", RetainList));
    row.name = player->PlayerName;
    row.selected = mine.holds(*player);
    showPlayer(row, *player);
    widgetBelow<Text>(row, "level").text = nameOf(player->NT);
    widgetBelow<Text>(row, "price").text = inLakh(player->retentionPrice);
    row.pressed.join(*this, [this, player] { ListenRetain(*player); });
  }

  destroyChildren(CardList);
  for (DataHolder* player : mine.squad) {
    engine::Object& card = engine::build("auction_retained", CardList);
    showPlayer(card, *player);
    widgetBelow<Text>(card, "level").text = nameOf(player->NT);
    widgetBelow<Text>(card, "price").text = inLakh(player->retentionPrice);
    widgetBelow<Button>(card, "release").pressed.join(*this, [this, player] { CancleRetainedPlayer(*player); });
  }
}

void ShowPreviousPlayers::ListenRetain(DataHolder& player) {
  RetainManager& retaining = rules().retainManager;
  Franchise& mine = gameModel().myTeam();
  if (mine.holds(player)) return;
  if (const auto refusal = retaining.whyNot(mine, player); !refusal.empty())
    return AuctionScreens::instance->ShowAlert(refusal);
  retaining.retain(mine, player);
  refresh();
}

void ShowPreviousPlayers::CancleRetainedPlayer(DataHolder& player) {
  rules().retainManager.release(gameModel().myTeam(), player);
  refresh();
}

void RetainedSquads::enable() {
  destroyChildren(TeamCards);
  for (const Franchise& team : gameModel().VazTeams) {
    engine::Object& card = engine::build("auction_retained_squad", TeamCards);
    const bool isOwn = team.code == gameModel().MyTeam;
    dynamic_cast<engine::ui::Panel&>(card).setStyle(isOwn ? "cardSelected" : "card");
    widgetBelow<engine::ui::Image>(card, "emblem").sprite = AllTeamData::LoadSprite(team.code);
    widgetBelow<Text>(card, "code").text = team.code;
    widgetBelow<Text>(card, "purse").text = inLakh(team.BalanceValue);
    widgetBelow<Text>(card, "cards").text = std::to_string(team.RetainCard);
    std::size_t place = 0;
    for (Text* name : widgetsBelow<Text>(card.need("names"))) {
      name->text = place < team.squad.size() ? team.squad[place]->PlayerName : "N/A";
      ++place;
    }
  }
}

}  // namespace VazAuction
