#include "auction/rules/squad_needs.hpp"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <limits>

#include "auction/game_controller.hpp"
#include "auction/game_model.hpp"
#include "engine/at.hpp"

namespace VazAuction {

const std::array<SquadNeeds::Need, kRoles> SquadNeeds::kNeeds{{
    {Role::BATSMAN, 4, "a batsman", "batsmen", "You must have at least four Batsman, buy from unsold list?"},
    {Role::BOWLER, 3, "a bowler", "bowlers", "You must have at least three Bowler, buy from unsold list?"},
    {Role::WICKETKEEPER, 1, "a wicketkeeper", "wicketkeepers",
     "You must have at least one Wicketkeeper, buy from unsold list?"},
    {Role::ALLROUNDER, 3, "an all-rounder", "all-rounders",
     "You must have at least three All rounder, buy from unsold list?"},
}};

namespace {

int missing(const Mislenious& squad, const SquadNeeds::Need& need) {
  return std::max(0, need.least - squad.of(need.role));
}

int missingOfKinds(const Mislenious& squad) {
  int count = 0;
  for (const SquadNeeds::Need& need : SquadNeeds::kNeeds) count += missing(squad, need);
  return count;
}

/// "a wicketkeeper and 2 all-rounders"
std::string missingInWords(const Mislenious& squad) {
  std::vector<std::string> kinds;
  for (const SquadNeeds::Need& need : SquadNeeds::kNeeds)
    if (const int count = missing(squad, need); count > 0)
      kinds.push_back(count == 1 ? std::string(need.one) : fmt::format("{} {}", count, need.many));
  const std::string last = kinds.back();
  kinds.pop_back();
  return kinds.empty() ? last : fmt::format("{} and {}", fmt::join(kinds, ", "), last);
}

Players cheapestFirst(GameModel& model) {
  Players players;
  for (DataHolder& player : model.players)
    if (!player.isMarquee()) players.push_back(&player);  // marquee players are offered only once
  std::ranges::stable_sort(players, {}, [](const DataHolder* player) { return SkipBid::DecideMaxPrice(*player); });
  return players;
}

}  // namespace

SquadNeeds::SquadNeeds(GameModel& itsModel, GameView& itsView, GameController& itsController)
    : Element(itsModel, itsView, itsController), cheapest_(cheapestFirst(itsModel)) {}

std::string_view SquadNeeds::whatLacks(const Franchise& team) {
  const Mislenious squad = team.tally();
  if (squad.total < kLeastPlayers) return "You must have at least sixteen players in your squad, buy from unsold list?";
  for (const Need& need : kNeeds)
    if (missing(squad, need) > 0) return need.warning;
  return {};
}

bool SquadNeeds::isNeeded(const Franchise& team, const DataHolder& player) {
  const Mislenious squad = team.tally();
  return squad.total < kLeastPlayers ||
         std::ranges::any_of(
             kNeeds, [&](const Need& need) { return need.role == player.PlayerType && missing(squad, need) > 0; });
}

std::optional<std::string> SquadNeeds::whyNot(const Franchise& team, const DataHolder& player, Rupees price) const {
  Mislenious squad = team.tally();
  const int places = Franchise::kMostPlayers - squad.total;
  ++squad.total;
  ++engine::at(squad.inRole, player.PlayerType);
  ++engine::at(squad.inLevel, player.NT);
  if (canComplete(squad, team.BalanceValue - price, &player)) return {};
  if (!canComplete(team.tally(), team.BalanceValue, nullptr)) return {};  // the squad cannot be completed anyway
  if (canComplete(squad, std::numeric_limits<Rupees>::max(), &player))
    return "The rest of your balance is for the players that you still need!";
  if (missingOfKinds(squad) < places) return "Too few players would be left for those that you still need!";
  return (places == 1 ? "Your last place is for " : fmt::format("Your last {} places are for ", places)) +
         missingInWords(squad) + "!";
}

bool SquadNeeds::isSpare(const DataHolder& player) const {
  const Franchise& mine = model.myTeam();
  const Mislenious squad = mine.tally();
  return canComplete(squad, mine.BalanceValue, &player) || !canComplete(squad, mine.BalanceValue, nullptr);
}

bool SquadNeeds::canComplete(const Mislenious& squad, Rupees purse, const DataHolder* taken) const {
  std::array<int, kRoles> places{};
  for (const Need& need : kNeeds) engine::at(places, need.role) = missing(squad, need);
  const int ofKinds = missingOfKinds(squad);
  int others = std::max(0, kLeastPlayers - squad.total - ofKinds);
  int left = ofKinds + others, overseas = model.OverSeasLimit - squad.overSeas();
  if (left == 0) return true;
  if (squad.total + ofKinds > Franchise::kMostPlayers) return false;

  Players held;
  for (const Franchise& team : model.VazTeams) held.insert(held.end(), team.squad.begin(), team.squad.end());
  std::ranges::sort(held);
  Rupees cost = 0;
  for (DataHolder* const player : cheapest_) {
    if (player == taken || (player->isOverseas() && overseas == 0) || std::ranges::binary_search(held, player))
      continue;
    int& ofKind = engine::at(places, player->PlayerType);
    int& place = ofKind > 0 ? ofKind : others;
    if (place == 0) continue;
    --place;
    if (player->isOverseas()) --overseas;
    cost += SkipBid::DecideMaxPrice(*player);
    if (--left == 0) return purse > cost;
  }
  return false;
}

}  // namespace VazAuction
