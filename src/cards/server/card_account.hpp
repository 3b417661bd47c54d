#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "cards/card_records.hpp"
#include "cards/server/card_world.hpp"
#include "core/bag_kinds.hpp"
#include "economy/server/player_request.hpp"
#include "engine/json.hpp"

/// What the card service stores of a player, under "cards" in his account, so that it is written together with his
/// purse. His stars and the points of his eleven are in the account itself, because a login sends them, too.
struct CardAccount {
  using Cards = std::vector<card_world::Owned>;
  /// A match result that has been counted. If the same result is posted again, the answer is the same.
  struct Counted {
    int matchId = 0;
    PvpmatchResultD reward;
    FIELDS(matchId, reward)
  };

  /// A bag that has been opened. If it is asked for again, it holds the same cards.
  struct Opened {
    std::string id;
    std::vector<std::string> keynames;
    FIELDS(id, keynames)
  };

  Cards cards;
  std::optional<Strategy> strategy;
  // Indexes into `card_world::leagues()`.
  int league = 0, highestLeague = 0;
  /// Also the number of matches so far; 0 before the first one.
  int lastMatchId = 0;
  bool isMatchOpen = false;
  /// Only the latest ones are kept.
  std::vector<Counted> counted;
  std::vector<Opened> opened;
  FIELDS(cards, strategy, league, highestLeague, lastMatchId, isMatchOpen, counted, opened)

  /// Reads the record from a player's account, or makes a new one if he has none yet.
  static CardAccount of(const Account& player);
  void keepIn(Account& player);

  card_world::Owned* find(std::string_view keyname);
  std::vector<Card> onTheWire() const;
  const League& currentLeague() const { return card_world::leagues().at(static_cast<std::size_t>(league)); }
  /// Gives the player a card. If he has one of this cricketer already, it gets one more copy, and becomes golden if the
  /// new one is.
  Card give(const card_world::Owned& card);
  /// Draws a cricketer of whom the player has no card. The higher the best league that he has reached, the better the
  /// cricketer. Whoever has them all gets another copy, of nobody in `besides`.
  card_world::Owned newMan(bool isGold, const std::vector<Card>& besides = {}) const;
  /// Draws the cards of a bag, each of another cricketer. The golden ones are new cricketers. The others are copies for
  /// cards of the eleven that need some, and new cricketers where there are too few of those.
  std::vector<Card> openBag(const BagKind& bag);
  /// Opens a bag only once for each id: the second time it returns the same cards. An empty id always stands for a new
  /// bag.
  std::vector<Card> openBag(const BagKind& bag, const std::string& id);
  bool isOpened(std::string_view id) const { return std::ranges::find(opened, id, &Opened::id) != opened.end(); }

 private:
  int averageLevel() const;
  /// Draws a card of which the player gets another copy: one that it helps, if there is any.
  card_world::Owned anotherCopy(bool isGold, const std::vector<Card>& besides) const;
};

/// A request from a player who is logged in. Call `keep` to store what it has changed.
class CardRequest : public PlayerRequest {
 public:
  explicit CardRequest(const engine::local_server::Request& request);

  Account& player() { return *player_; }
  /// Stores the changes. Returns false if the account could not be written: then nothing has changed.
  bool keep();

  CardAccount account;
};
