#pragma once

#include "auction/data_holder.hpp"
#include "engine/component.hpp"
#include "engine/ui/lists.hpp"

namespace VazAuction {

/// The screen on which the user retains players of last year's squad, before the first bid.
class ShowPreviousPlayers : public engine::Component {
 private:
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
 private:
  void enable() override;

  engine::ui::Stack& TeamCards = widget<engine::ui::Stack>("TeamCards");
};

}  // namespace VazAuction
