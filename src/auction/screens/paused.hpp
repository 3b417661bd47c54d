#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

namespace VazAuction {

/// What the user's squad consists of, beside the ways that a pause offers.
class Paused : public engine::Component {
 private:
  using Text = engine::ui::Text;

  void enable() override;

  Text& TeamName = widget<Text>("title");
  engine::ui::Image& TeamSprite = widget<engine::ui::Image>("TeamSprite");
  /// By role, and then all.
  std::vector<Text*> counts = widgets<Text>("count"), overseas = widgets<Text>("overseasCount");
  Text& rtmLeft = widget<Text>("rtmLeft");
  Text& BalanceLeft = widget<Text>("BalanceLeft");
};

/// Tops the user's purse up.
class WalletPanel : public engine::Component {
 public:
  void GetInput();
  void AddCash();

 private:
  void update() override;

  engine::ui::Text& Coinsleft = widget<engine::ui::Text>("Coinsleft");
  engine::ui::Text& balanceLeft = widget<engine::ui::Text>("balanceLeft");
  engine::ui::TextField& amount = widget<engine::ui::TextField>("amount");
};

/// How all ten stand.
class ShowOnTV : public engine::Component {
 private:
  void enable() override;

  engine::Object& TvPanel = anchor("TvPanel");
};

}  // namespace VazAuction
