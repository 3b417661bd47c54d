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

  Widget& coinsShowScreen = widget<Widget>("coinsShow");
  Text& coinPackName = widget<Text>("coinPackName");
  Image& coinPackImage = widget<Image>("coinPackImage");
  Text& coinPackText = widget<Text>("coinPackText");
  Text& coinsInWallet = widget<Text>("coinsInWallet");
};
