#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

namespace VazAuction {

/// The pause screen: its buttons, and beside them what the user's squad consists of.
class Paused : public engine::Component {
 private:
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
 private:
  void enable() override;

  engine::Object& TvPanel = anchor("TvPanel");
};

}  // namespace VazAuction
