#include "auction/screens/pool_view.hpp"

#include <utility>

#include "auction/screens/auction_screens.hpp"
#include "auction/screens/in_auction.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "engine/scene.hpp"
#include "shell/widgets/widgets_below.hpp"

using engine::ui::Text;

namespace VazAuction {

ENGINE_COMPONENT(PoolView, ACTIONS(CloseList, skipPool, StartAutoPopulate))

void PoolView::ShowPoolList(std::function<void()> whenClosed) {
  takePool(gameModel().CurrentPool);
  closed = std::move(whenClosed);
}

void PoolView::takePool(const Players& pool) { BackUpPool.assign(pool.begin(), pool.end()); }

void PoolView::enable() {
  const GameModel& model = gameModel();
  // Before the first pool is on offer, shows the players of that pool already.
  if (model.poolValue < 0) takePool(rules().DecideNext.playersOf(0));
  const std::string category = model.WhichCategory();
  poolName.text = model.WhichPool().empty() ? category : category + "(" + std::string(model.WhichPool()) + ")";
  destroyChildren(poolPlayerPanel);
  poolPlayerPanel.setPosition(0);
  for (const DataHolder* player : BackUpPool) addRow(*player);
  backbuttonPool.setShown(!closed);
  mark.setShown(static_cast<bool>(closed));
  next.setShown(static_cast<bool>(closed));
  update();
}

void PoolView::addRow(const DataHolder& player) {
  const engine::Object& row = engine::build("auction_pool_row", poolPlayerPanel);
  showPlayer(row, player);
  widgetBelow<Text>(row, "batting").text = player.stats.battingstyle;
  widgetBelow<Text>(row, "bowling").text = player.stats.bowlingstyle;
  widgetBelow<Text>(row, "base").text = inLakh(player.BasePrice);
  widgetBelow<Text>(row, "soldAt").text = inLakh(player.SoldAt);
  widgetBelow<Text>(row, "soldTo").text = player.SoldTo;
}

/// Hides the shortcuts for marquee players, who are always sold one by one.
void PoolView::update() {
  for (engine::ui::Button* shortcut : {&autoBuy, &SkipPool}) {
    shortcut->setShown(gameModel().poolValue > 0);
    shortcut->interactable = rules().autoPopulate.mayStart();
  }
}

void PoolView::CloseList() {
  if (const auto goOn = std::exchange(closed, {})) return goOn();
  AuctionScreens::instance->goBack();
}

void PoolView::skipPool() { rules().autoPopulate.skipPool(); }

void PoolView::StartAutoPopulate() {
  ModalPanel::Instance().Caution(
      "The computer buys for you in this pool and in all that follow, to the end.", "Auto buy all the rest?",
      [] { rules().autoPopulate.StartAutoPopulate(); }, "AUTO BUY", "PLAY ON");
}

}  // namespace VazAuction
