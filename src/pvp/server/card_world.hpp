#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "pvp/card_records.hpp"

/// The cards, leagues and opponents of a game that has no card server. All of it follows from the database of
/// cricketers and the list of rivals, so that it is stored nowhere.
namespace card_world {

inline constexpr int kTopLevel = 5;

/// All that has to be kept of a card.
struct Owned {
  std::string keyname;
  int level = 0;
  bool isGold = false;
  /// Copies for the next upgrade.
  int noOfCards = 0;
  FIELDS(keyname, level, isGold, noOfCards)
};

/// Whether there are cards of him.
bool isCricketer(std::string_view keyname);
/// As it stands on the wire.
Card cardOf(const Owned& card);
int skillPointsOf(const std::vector<Owned>& cards, const std::vector<std::string>& team);

/// What a newcomer gets: enough men of each role for an eleven, and some copies for his first upgrades.
std::vector<Owned> starters(std::string_view userId);
/// The men of one role of whom somebody has no card yet, the weakest first; of all roles without one.
std::vector<std::string> menBesides(const std::vector<Owned>& owned, std::string_view role = {});

/// The lowest first.
const std::vector<League>& leagues();
/// After a match: one up or down at most for a result, more after many stars.
int leagueAfter(int league, int stars);
/// Won, lost or tied there.
int starsFor(int league, std::string_view result);

struct Opponent {
  std::string name, picture;
  int stars = 0;
  Strategy strategy;
  /// In the order of his team.
  std::vector<Owned> cards;
};
/// Somebody of about so many stars, another one for each match; the first ones are the weakest there are. Nobody who
/// plays against him plays for him, too.
Opponent opponentFor(int stars, int match, const std::vector<std::string>& against);

/// The best first, with the player where he belongs.
std::vector<PvpLeaderBoardElement> board(std::string_view player, int stars, std::string_view league);

}  // namespace card_world
