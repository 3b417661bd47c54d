#pragma once

#include <string_view>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"
#include "presentation/ground/stadium_info.hpp"

/// Asks the player to pay for a locked ground.
class StadiumUnlockPanel : public engine::Component {
 public:
  StadiumInfo selectedStadium;

  void ShowPanel(const engine::ui::Sprite& itemImage, const StadiumInfo& stadium);
  void HidePanel();
  void OnClickPurchase();
  /// Does nothing: a video cannot unlock a ground.
  void OnClickWatchVideo() {}
  /// Tells the player how much of a currency is missing.
  void tellShortage(std::string_view currency);

 private:
  int price(std::string_view currency) const;

  engine::ui::Text& Txt_message = widget<engine::ui::Text>("message");
  engine::ui::Text& Txt_stadiumName = widget<engine::ui::Text>("stadiumName");
  engine::ui::Text& Txt_Coins = widget<engine::ui::Text>("price");
  engine::ui::Text& Txt_ErrorMessage = widget<engine::ui::Text>("error");
  engine::ui::Widget& GO_Coins = widget<engine::ui::Widget>("payCoins");
  engine::ui::Image& Img_Preview = widget<engine::ui::Image>("preview");
};
