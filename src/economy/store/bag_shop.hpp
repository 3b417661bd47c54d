#pragma once

#include <functional>
#include <string>

#include "core/player/wallet.hpp"
#include "engine/global.hpp"
#include "engine/json.hpp"

struct Account;
struct BagKind;
namespace engine {
class Object;
}

/// The card mode's bags for other parts of the game: the store sells them, and chests of the level career contain them.
/// The card mode fills in the functions.
struct BagShop {
  static inline engine::Global<BagShop> instance;

  /// True where the card mode has a server that sells bags.
  bool isOpen = false;
  /// True once the player has a team of cards, so that new cards can join it.
  std::function<bool()> hasTeam;
  /// True if a bag can bring the player something: a cricketer whom he lacks, or a copy that a card needs.
  std::function<bool()> isOfUse;
  /// Buys a bag and opens it. `answered` gets the purse after that, or null where nothing was bought.
  std::function<void(const std::string& bagId, const std::function<void(const Wallet*)>& answered)> buy;

  /// Gives the player these cards. They are shown in `place`, if it is not null.
  std::function<void(const engine::json::Value& cards, engine::Object* place)> give;
  /// Used by the server inside the game: opens a bag for the account and returns its cards. The same `id` gives the
  /// same cards again. Returns nothing while the list of cricketers is not loaded.
  std::function<engine::json::Value(Account& account, const BagKind& bag, const std::string& id, bool isNew)> open;
};
