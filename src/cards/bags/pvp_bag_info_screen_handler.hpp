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

  Widget& bagInfo = widget<Widget>("bagInfo");
  Image& bagImage = widget<Image>("bagImage");
  Text& bagNameText = widget<Text>("bagNameText");
  Text& cardsInBagText = widget<Text>("cardsInBagText");
  Text& goldCardProbabilityInBagAmountText = widget<Text>("goldCardProbabilityInBagAmountText");
  Text& unlocksInTimeText = widget<Text>("unlocksInTimeText");
  Text& costToOpen = widget<Text>("costToOpen");

  Widget& offerPanel = widget<Widget>("offerPanel");
  std::vector<Image*> _offerBagImages = widgets<Image>("offerBagImage");
  Text& _offerBagName = widget<Text>("offerBagName");
  Text& _cardsInTheOfferBags = widget<Text>("cardsInTheOfferBags");
  Text& _costOfOfferBags = widget<Text>("costOfOfferBags");
  Text& timerText = widget<Text>("timerText");
};
