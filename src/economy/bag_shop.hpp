#pragma once

#include <functional>
#include <string>

#include "core/wallet.hpp"
#include "engine/global.hpp"
#include "engine/json.hpp"

struct Account;
struct BagKind;
namespace engine {
class Object;
}

/// What others need of the card mode: the store sells its bags, and chests of the level career have them inside.
struct BagShop {
  static inline engine::Global<BagShop> instance;

  /// The card mode has a server that sells them.
  bool isOpen = false;
  /// The player has cards that others can join.
  std::function<bool()> hasTeam;
  /// Buys and opens one. The answer is the purse after that, null where nothing was bought.
  std::function<void(const std::string& bagId, const std::function<void(const Wallet*)>& answered)> buy;

  /// These cards are the player's from now on; they lie in `place`, where there is one.
  std::function<void(const engine::json::Value& cards, engine::Object* place)> give;
  /// For a server that has a bag to give: opens it for the account, and answers its cards. One that has been given
  /// before has the same again; none as long as nobody knows the cricketers.
  std::function<engine::json::Value(Account& account, const BagKind& bag, const std::string& id, bool isNew)> open;
};
