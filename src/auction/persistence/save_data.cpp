#include "auction/persistence/save_data.hpp"

#include <algorithm>

#include "auction/game_controller.hpp"
#include "auction/game_model.hpp"
#include "auction/persistence/saved_squads.hpp"
#include "core/my_binary.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "teams/all_team_data.hpp"
#include "teams/customize_player_data.hpp"

namespace files = engine::files;
namespace preferences = engine::preferences;

namespace VazAuction {

namespace {

const std::string kStatus = "Auc_Stat", kTeam = "My_Team", kCoins = "Auc_Coins", kLeagueTeam = "Team_After";
constexpr std::string_view kSquads = "auction squads", kUnsold = "auction unsold";

/// Reads a file of the auction. A damaged one is set aside and counts as missing.
template <class Read>
auto readFile(const std::filesystem::path& path, std::string_view name, Read read) -> decltype(read("")) {
  const auto text = MyBinary::LoadText(path, name);
  if (!text) return {};
  auto content = read(*text);
  if (!content) MyBinary::SetAside(path);
  return content;
}

std::filesystem::path squadsFile(const std::string& user) {
  return files::dataFolder() / ("SaveData" + files::safeName(user));
}
std::filesystem::path unsoldFile(const std::string& user) {
  return files::dataFolder() / ("SaveDataUnsold" + files::safeName(user));
}

/// True if the user has an unfinished auction, or squads from a finished one.
bool hasAuction(const std::string& user) {
  return preferences::getText(kStatus + user) == "Resume" || MyBinary::Exists(AllTeamData::GetAuctionFilePath(user));
}

}  // namespace

void SaveData::CheckResumeStat(const std::string& user) {
  userId_ = user;
  if (preferences::getText(kStatus + user) != "Resume") return;
  if (!readFile(squadsFile(*userId_), kSquads, saved::readSquads))
    return engine::logError("The auction in progress cannot be read");
  const auto team = AllTeamData::FetchAuctionTeams.find(preferences::getText(kTeam + user));
  const std::string with = team == AllTeamData::FetchAuctionTeams.end() ? "" : " WITH " + team->second;
  view.screens->ShowGenericAlert(
      "YOU HAVE AN AUCTION IN-PROGRESS" + with +
          "! \n WOULD YOU LIKE TO CONTINUE WITH EXISTING AUCTION ? \n A NEW ONE REPLACES IT.",
      [this] { Resume(); });
}

void SaveData::Resume() {
  if (model.hasBegun) return;
  const auto squads = readFile(squadsFile(*userId_), kSquads, saved::readSquads);
  if (!squads) return;
  const auto unsold =
      readFile(unsoldFile(*userId_), kUnsold, saved::readUnsold);  // offered again if the file is missing
  const std::string mine = preferences::getText(kTeam + *userId_);
  if (model.GetTeams(mine)) model.MyTeam = mine;
  int& coins = controller.walletManagement.coins;
  coins = preferences::getInt(kCoins + *userId_, coins);

  model.ResetAllTeams();
  for (const saved::Squad& squad : *squads) {
    Franchise* const team = model.GetTeams(squad.code);
    if (!team) continue;
    team->BalanceValue = squad.purse;
    team->RetainCard = squad.cards;
    for (const DataHolder& player : squad.players)
      if (DataHolder* const his = known(player)) {
        his->SoldTo = player.SoldTo;
        his->SoldAt = player.SoldAt;
        team->squad.push_back(his);
      }
  }
  model.AllUnsoldPlayer.clear();
  for (const DataHolder& player : unsold.value_or(std::vector<DataHolder>()))
    if (DataHolder* const his = known(player)) {
      his->SoldTo = "UNSOLD";
      model.AllUnsoldPlayer.push_back(his);
    }
  controller.goOn();
}

DataHolder* SaveData::known(const DataHolder& saved) {
  const auto found = std::ranges::find(model.players, saved.PlayerName, &DataHolder::PlayerName);
  if (found == model.players.end() || controller.DecideNext.isPlaced(*found)) {
    engine::logWarning("Not in this auction: " + saved.PlayerName);
    return nullptr;
  }
  found->stats.retentionprice = saved.stats.retentionprice;
  return &*found;
}

void SaveData::saveDataNow() const {
  if (!userId_ || !model.hasBegun) return;
  std::string squads;
  for (const Franchise& team : model.VazTeams) squads += saved::write(team);
  const preferences::Together together;
  MyBinary::SaveText(squadsFile(*userId_), kSquads, squads);
  MyBinary::SaveText(unsoldFile(*userId_), kUnsold, saved::writeUnsold(model.AllUnsoldPlayer));
  preferences::set(kCoins + *userId_, controller.walletManagement.coins);
  preferences::set(kStatus + *userId_, "Resume");
}

void SaveData::startAnew() const {
  if (!userId_) return;
  const preferences::Together together;
  forget();
  preferences::set(kTeam + *userId_, model.MyTeam);
}

void SaveData::close() const {
  if (!userId_) return;
  preferences::set(kLeagueTeam + *userId_, model.MyTeam + "_A");
  preferences::set(kStatus + *userId_, "Over");
}

void SaveData::forget() const {
  if (!userId_) return;
  const preferences::Together together;
  for (const auto& file :
       {squadsFile(*userId_), unsoldFile(*userId_), std::filesystem::path(AllTeamData::GetAuctionFilePath(*userId_))})
    MyBinary::Remove(file);
  for (const std::string& key : {kStatus, kTeam, kCoins}) preferences::remove(key + *userId_);
}

bool SaveData::takeOver(const std::string& guest, const std::string& player) {
  if (!hasAuction(guest) || hasAuction(player)) return false;
  const preferences::Together together;
  MyBinary::Rename(squadsFile(guest), squadsFile(player));
  MyBinary::Rename(unsoldFile(guest), unsoldFile(player));
  MyBinary::Rename(AllTeamData::GetAuctionFilePath(guest), AllTeamData::GetAuctionFilePath(player));
  for (const std::string& key : {kStatus, kTeam, kLeagueTeam}) {
    if (preferences::has(key + guest)) preferences::set(key + player, preferences::getText(key + guest));
    preferences::remove(key + guest);
  }
  if (preferences::has(kCoins + guest)) preferences::set(kCoins + player, preferences::getInt(kCoins + guest));
  preferences::remove(kCoins + guest);
  preferences::set("resetOldTourData" + player, 1);  // marks it as not being from an old version
  if (CustomizePlayerData::cpd) CustomizePlayerData::cpd->takeOver(guest, player);
  if (AllTeamData::atd) AllTeamData::atd->takeAuctionOfUser();
  return true;
}

}  // namespace VazAuction
