#include "auction/json_data_for_players.hpp"

#include <algorithm>
#include <set>

#include "engine/files.hpp"
#include "engine/log.hpp"
#include "engine/text.hpp"
#include "teams/all_player_data.hpp"
#include "teams/all_team_data.hpp"

namespace VazAuction {

namespace {

struct PlayerInfo : PlayerStats {
  std::string fullname, role, pool, careerlevel, prevteam;
  Rupees baseprice = 0;  // in lakh
  FIELDS(keyname, fullname, isretentionplayer, ismarqueeplayer, pool, country, dob, age, role, battingstyle,
         bowlingstyle, t20caps, iplmatches, prevteam, careerlevel, baseprice, retentionprice)

  Rupees priceToRetain() const {
    const Rupees price = engine::text::toInteger(retentionprice).value_or(0);
    return price > 0 ? price : baseprice;
  }
};

/// What is wrong with an entry of the database; empty for a good one.
std::string_view faultOf(const PlayerInfo& info, const std::set<std::string>& names) {
  constexpr Rupees kDearest = 20'000;  // this price plus twice as much still fits 32 bits, as the saves need it
  const auto& franchises = AllTeamData::vazModeTeamsName;
  if (info.fullname.empty() || names.contains(info.fullname)) return "has no name of his own";
  if (!AllPlayerData::allPlayerInfos.contains(info.keyname)) return "is no cricketer of this game";
  if (!roleOf(info.role) || !gradeOf(info.pool) || !careerLevelOf(info.careerlevel)) return "is of no known kind";
  if (info.prevteam != "NA" && std::ranges::count(franchises, info.prevteam) == 0) return "has played for nobody known";
  if (info.baseprice < 1 || std::max(info.baseprice, info.priceToRetain()) > kDearest) return "has no fair price";
  if (engine::json::write(info).find_first_of("~?!|;") != std::string::npos) return "would break a saved auction";
  return {};
}

DataHolder recordOf(const PlayerInfo& info) {
  DataHolder player{.PlayerName = info.fullname,
                    .PlayerType = *roleOf(info.role),
                    .PrevTeam = info.prevteam,
                    .Pool = *gradeOf(info.pool),
                    .NT = *careerLevelOf(info.careerlevel),
                    .BasePrice = info.baseprice * kLakh,
                    .retentionPrice = info.priceToRetain() * kLakh,
                    .stats = info};
  player.stats.retentionprice = std::to_string(info.priceToRetain());
  if (info.ismarqueeplayer == "true") player.Pool = Grade::M;
  return player;
}

}  // namespace

std::deque<DataHolder> JsonDataForPlayers::FetchDataFromFile() {
  return read(engine::files::resource("data/Auction/VAZAuctionPlayersData.json").value_or(""));
}

std::deque<DataHolder> JsonDataForPlayers::read(std::string_view text) {
  const auto database = engine::json::parse(text).value_or(engine::json::Value());
  if (database.isNull()) engine::logError("The players of the auction cannot be read");
  std::deque<DataHolder> players;
  std::set<std::string> names;
  for (const auto& entry : database["PlayerDat"].items()) {
    PlayerInfo info;
    engine::json::readValue(entry, info);
    if (info.prevteam.empty()) info.prevteam = "NA";
    if (const auto fault = faultOf(info, names); !fault.empty()) {
      engine::logWarning("Not for sale: '" + info.fullname + "' " + std::string(fault));
      continue;
    }
    names.insert(info.fullname);
    players.push_back(recordOf(info));
  }
  return players;
}

}  // namespace VazAuction
