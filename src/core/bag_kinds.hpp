#pragma once

#include <array>
#include <string>
#include <string_view>

/// The kinds of bags that hold cards of cricketers. Each number is also the index of the bag's slot, and of its row in
/// `kBagKinds`.
enum class CricketBagIds { probag, championbag, starbag, none };

/// Everything about one kind of bag. The store, the card server, the draw after a match, the dialogs and the analytics
/// all read it from here.
struct BagKind {
  /// Names the kind in the economy, in requests to the server and in saved data.
  const char* id;
  const char* name;
  const char* art;
  int cards;
  /// The least number of golden cards among them.
  int gold;
  /// In the store, in coins.
  int price;
  /// `tickets` open a bag at once that a match has dropped; this price holds in the first economy that has bags, later
  /// ones bring their own. After `minutes` the bag opens by itself.
  int tickets, minutes;
  /// How many of a hundred bags that matches drop are of this kind.
  float share;

  /// The name in capitals: "PRO BAG".
  std::string title() const;
};

// Never change a price here: old transaction records take their amounts from it. Another price needs a new version of
// the economy.
// clang-format off
inline constexpr std::array<BagKind, 3> kBagKinds{{
    //id             name            art                  cards gold price tickets minutes share
    {"probag",      "Pro Bag",      "store/probag",       2,    1,   200,  6,      60,     70},
    {"championbag", "Champion Bag", "store/championbag",  4,    1,   400,  24,     240,    10},
    {"starbag",     "Star Bag",     "store/starbag",      8,    2,   800,  48,     480,    20},
}};
// clang-format on

/// The bag's row. There is none for `CricketBagIds::none`.
const BagKind& kindOf(CricketBagIds bag);
/// The row with this id, or null.
const BagKind* findBag(std::string_view id);
/// The bag's name in the analytics, such as "pro_bag".
std::string reportedName(std::string_view id);
