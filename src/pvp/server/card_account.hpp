#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/bag_kinds.hpp"
#include "economy/account_store.hpp"
#include "engine/json.hpp"
#include "engine/local_server.hpp"
#include "pvp/card_records.hpp"
#include "pvp/server/card_world.hpp"

/// What the card service keeps of a player: under "cards" in his account, in one write with his purse. His stars and
/// the points of his eleven stand in the account itself, since a login tells them, too.
struct CardAccount {
  using Cards = std::vector<card_world::Owned>;
  /// A result that counts, for whoever posts it again.
  struct Counted {
    int matchId = 0;
    PvpmatchResultD reward;
    FIELDS(matchId, reward)
  };

  /// A bag that is open, for whoever asks for it again.
  struct Opened {
    std::string id;
    std::vector<std::string> keynames;
    FIELDS(id, keynames)
  };

  Cards cards;
  std::optional<Strategy> strategy;
  // Places in the ladder.
  int league = 0, highestLeague = 0;
  /// Also the number of matches so far; 0 before the first.
  int lastMatchId = 0;
  bool isMatchOpen = false;
  /// The latest ones.
  std::vector<Counted> counted;
  std::vector<Opened> opened;
  FIELDS(cards, strategy, league, highestLeague, lastMatchId, isMatchOpen, counted, opened)

  /// A player's; a new one where he has none yet.
  static CardAccount of(const Account& player);
  void keepIn(Account& player);

  card_world::Owned* find(std::string_view keyname);
  std::vector<Card> onTheWire() const;
  const League& currentLeague() const { return card_world::leagues().at(static_cast<std::size_t>(league)); }
  /// One copy more, or the card itself where it is new. A golden copy makes his card a golden one.
  Card give(const card_world::Owned& card);
  /// A man of whom he has no card: the better, the higher he has been.
  card_world::Owned newMan(bool isGold) const;
  /// Its golden cards are new men; the others are copies, as long as there is something to upgrade.
  std::vector<Card> openBag(const BagKind& bag);
  /// Once for each id; a bag without one is always another.
  std::vector<Card> openBag(const BagKind& bag, const std::string& id);
  bool isOpened(std::string_view id) const { return std::ranges::find(opened, id, &Opened::id) != opened.end(); }

 private:
  int averageLevel() const;
};

/// A request of somebody who is logged in. Its changes are written with `keep`.
class CardRequest {
 public:
  explicit CardRequest(const engine::local_server::Request& request);

  /// None of the rest may be used without.
  bool isKnown() const { return player_; }
  const engine::json::Value& operator[](std::string_view name) const { return what_[name]; }
  Account& player() { return *player_; }
  /// False where it could not be written: then nothing has happened.
  bool keep();

  CardAccount account;

 private:
  engine::json::Value what_;
  AccountStore store_;
  Account* player_ = nullptr;
};
