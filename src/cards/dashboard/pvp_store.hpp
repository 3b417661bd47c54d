#pragma once

#include <string_view>

#include "core/player/user_profile.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

class StoreItem;

/// The card mode's store, which sells bags, and coins for upgrades. It uses the tiles of the general store.
class PvPStore : public engine::Single<PvPStore> {
 public:
  /// Opens the store, which is made at first use. `tab` is `bagPacks` or `coinPacks`.
  static void open(ItemType tab);
  void backFromStoreScreen();
  void OnOkButton();

 private:
  void wake() override;
  void show(ItemType tab);
  void fill(std::string_view tab);
  void BackFromStoreIAP(const StoreItem& pack);

  engine::ui::Widget& coinsShowScreen = widget<engine::ui::Widget>("coinsShow");
  engine::ui::Text& coinPackName = widget<engine::ui::Text>("coinPackName");
  engine::ui::Image& coinPackImage = widget<engine::ui::Image>("coinPackImage");
  engine::ui::Text& coinPackText = widget<engine::ui::Text>("coinPackText");
  engine::ui::Text& coinsInWallet = widget<engine::ui::Text>("coinsInWallet");
};
