#include "economy/store/inventory_data.hpp"

#include "engine/preferences.hpp"

// clang-format off
const std::array<SpecialItem, 11> kSpecialItems{{
    {&InventoryData::helicopters,      "helicopter",       "Helicopter Shots",    "shop/helicopter",   120},
    {&InventoryData::reverses,         "reverses",         "Reverse Shots",       "shop/reverse",      80},
    {&InventoryData::scoops,           "scoops",           "Scoop Shots",         "shop/scoop",        80},
    {&InventoryData::upper_Cuts,       "upper_Cuts",       "Upper Cut Shots",     "shop/upperCut",     60},
    {&InventoryData::yorkers,          "yorkers",          "Yorker Balls",        "shop/yorker",       100},
    {&InventoryData::reverse_Swings,   "reverse_Swings",   "Reverse Swing Balls", "shop/reverseSwing", 100},
    {&InventoryData::carrom_Bowls,     "carrom_Bowls",     "Carrom Balls",        "shop/carrom",       80},
    {&InventoryData::doosras,          "doosras",          "Doosra Balls",        "shop/doosra",       80},
    {&InventoryData::googlys,          "googlys",          "Googly Balls",        "shop/googly",       60},
    {&InventoryData::flippers,         "Flippers",         "Flipper Balls",       "shop/flipper",      60},
    {&InventoryData::twoX_Speed_Boost, "twoX_Speed_Boost", "Sprints",             "icon/running",      50, true},
}};
// clang-format on

void InventoryData::getInventory() {
  for (const SpecialItem& item : kSpecialItems) this->*item.count = engine::preferences::getInt(item.key, 3);
}
void InventoryData::setInventory() const {
  for (const SpecialItem& item : kSpecialItems) engine::preferences::set(item.key, this->*item.count);
}
