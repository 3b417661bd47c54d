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

  engine::ui::Widget& shop = widget<engine::ui::Widget>("itemShop");
  engine::Object& items = anchor("specialItems");
  engine::ui::Text& coinStatus = widget<engine::ui::Text>("coinStatus");
  struct Tile {
    const SpecialItem* item;
    engine::ui::Text* count;
  };
  std::vector<Tile> tiles;
};
