#pragma once

#include <array>
#include <string>
#include <string_view>

/// The kinds of bags with cards of cricketers. A number is also the place of its slot and of its row below.
enum class CricketBagIds { probag, championbag, starbag, none };

/// All that there is to say of a kind: what the store, the card server, the dice after a match, the questions and the
/// analytics know of it stands in its row.
struct BagKind {
  /// In the economy, for the server, and in what is kept.
  const char* id;
  const char* name;
  const char* art;
  int cards;
  /// So many of them are golden ones, at least.
  int gold;
  /// Coins in the store.
  int price;
  /// Tickets that open one at once which a match has dropped, in the first economy that has bags: later ones have a
  /// price of their own. And minutes after which it opens by itself.
  int tickets, minutes;
  /// Percent of the bags that matches drop.
  float share;

  /// "PRO BAG"
  std::string title() const;
};

// Records of what was paid stay worth what they were: another price needs another version of the economy.
// clang-format off
inline constexpr std::array<BagKind, 3> kBagKinds{{
    //id             name            art                  cards gold price tickets minutes share
    {"probag",      "Pro Bag",      "store/probag",       2,    1,   200,  6,      60,     70},
    {"championbag", "Champion Bag", "store/championbag",  4,    1,   400,  24,     240,    10},
    {"starbag",     "Star Bag",     "store/starbag",      8,    2,   800,  48,     480,    20},
}};
// clang-format on

/// Not of `none`.
const BagKind& kindOf(CricketBagIds bag);
/// Null where there is no such bag.
const BagKind* findBag(std::string_view id);
/// "pro_bag", for the analytics.
std::string reportedName(std::string_view id);
