#pragma once

#include <vector>

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

struct SpecialItem;

/// The shop for special items, which come in packs of five.
class InventoryManagement : public engine::Single<InventoryManagement> {
 public:
  void Show();
  void Hide();
  void refreshCoinStatus();

 private:
  void start() override;
  void addTile(const SpecialItem& item);
  void buy(const SpecialItem& item);
  void take(const SpecialItem& item);
  void refreshCounts();

  Widget& shop = widget<Widget>("itemShop");
  engine::Object& items = anchor("specialItems");
  Text& coinStatus = widget<Text>("coinStatus");
  struct Tile {
    const SpecialItem* item;
    Text* count;
  };
  std::vector<Tile> tiles;
};
