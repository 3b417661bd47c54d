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

  Text& Txt_message = widget<Text>("message");
  Text& Txt_stadiumName = widget<Text>("stadiumName");
  Text& Txt_Coins = widget<Text>("price");
  Text& Txt_ErrorMessage = widget<Text>("error");
  Widget& GO_Coins = widget<Widget>("payCoins");
  Image& Img_Preview = widget<Image>("preview");
};
