#pragma once

#include <functional>
#include <vector>

#include "core/bag_kinds.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// The dialog that opens a waiting bag early, for tickets: the longer it has waited, the cheaper it is. Where a new bag
/// has found its slot full, the dialog offers both bags together, for three minutes.
class PVPBagInfoScreenHandler : public engine::Single<PVPBagInfoScreenHandler> {
 public:
  /// Returns the screen, which is made at first use, below the menu.
  static PVPBagInfoScreenHandler& ensure();

  void BagInfo(CricketBagIds bag);
  void OpenNow();
  /// Offers to open the bag in the slot together with the new one. `ended` runs once the panel has closed, whether or
  /// not the player has bought: the new bag is his until he gives it up.
  void BagOfferInfo(CricketBagIds bag, std::function<void()> ended);
  /// Pays and opens: both bags of the offer, or the one that waits.
  void PurchaseBag(bool offerBag);
  void ClosePanel();
  void CloseOfferPanel() { ClosePanel(); }

 private:
  void wake() override;
  void hide();
  void showPrice();
  engine::Routine countDown();

  CricketBagIds shown = CricketBagIds::none;
  /// The minutes that the bag has waited and its price in tickets, as the panel shows them.
  int elapsedTime = 0, cost = 0;
  int alertTimer = 0;
  std::function<void()> offerEnded;

  engine::ui::Widget& bagInfo = widget<engine::ui::Widget>("bagInfo");
  engine::ui::Image& bagImage = widget<engine::ui::Image>("bagImage");
  engine::ui::Text& bagNameText = widget<engine::ui::Text>("bagNameText");
  engine::ui::Text& cardsInBagText = widget<engine::ui::Text>("cardsInBagText");
  engine::ui::Text& goldCardProbabilityInBagAmountText = widget<engine::ui::Text>("goldCardProbabilityInBagAmountText");
  engine::ui::Text& unlocksInTimeText = widget<engine::ui::Text>("unlocksInTimeText");
  engine::ui::Text& costToOpen = widget<engine::ui::Text>("costToOpen");

  engine::ui::Widget& offerPanel = widget<engine::ui::Widget>("offerPanel");
  std::vector<engine::ui::Image*> _offerBagImages = widgets<engine::ui::Image>("offerBagImage");
  engine::ui::Text& _offerBagName = widget<engine::ui::Text>("offerBagName");
  engine::ui::Text& _cardsInTheOfferBags = widget<engine::ui::Text>("cardsInTheOfferBags");
  engine::ui::Text& _costOfOfferBags = widget<engine::ui::Text>("costOfOfferBags");
  engine::ui::Text& timerText = widget<engine::ui::Text>("timerText");
};
