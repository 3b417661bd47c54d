#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/forward.hpp"
#include "engine/json.hpp"
#include "engine/ordered_map.hpp"
#include "engine/single.hpp"
#include "teams/player_info.hpp"

/// The user's changes of one player.
struct CustomPlayer {
  /// The new name, for both `name` and `fullName`. Empty: no change.
  std::string shortname;
  bool isrighthandedbowler = false;
  bool isrighthanded = false;
  /// The new style. Empty: no change.
  engine::json::Text bowlingStyle;
  FIELDS(shortname, isrighthandedbowler, isrighthanded, bowlingStyle)
};

/// The user's changes of one side. Empty members change nothing.
struct CustomTeam {
  engine::json::Text captainname;
  std::optional<std::vector<std::string>> playerKeyNames;
  std::string teamType;
  engine::json::Text keeper;
  FIELDS(captainname, playerKeyNames, teamType, keeper)
};

/// All of the user's changes, in the form of their file: players by key, sides by id.
struct CustomPlayers {
  engine::OrderedMap<std::string, CustomPlayer> cplayers;
  engine::OrderedMap<std::string, CustomTeam> cteam;
  FIELDS(cplayers, cteam)
};

/// Stores the user's changes of players and sides on this device, and applies them to `AllPlayerData` and
/// `AllTeamData`.
class CustomizePlayerData : public engine::Single<CustomizePlayerData> {
 public:
  using PlayerInfo = Kova::Core::Common::PlayerInfo;

  static inline engine::Ref<CustomizePlayerData>& cpd = instance;

  /// The changes in force.
  CustomPlayers cpInstance;
  bool isTeamEdited = false;

  /// Reads the changes from their file and applies them.
  void fetchAndUpdateCustomPlayers();
  /// Changes a player and stores the change. `PI` is the profile before it. An empty `shortname` keeps the name. If
  /// only the bowling style differs, nothing is stored.
  void updatePlayer(const std::string& shortname, bool isrighthanded, bool isrighthandedbowler,
                    const std::string& keyname, const std::string& teamshortname, bool changeCaptain,
                    const PlayerInfo& PI, const std::string& teamType, const std::string& bowlingStyle);
  void UpdateTeam(const std::string& teamshortname, const std::string& teamType,
                  const std::optional<std::vector<std::string>>& playersKeyNames, const std::string& selectedKeeper,
                  bool resetAuction);
  /// Deletes the changes of the auction's sides.
  void OnAuctionReset();
  /// Hands a guest's changes of auction sides to the player who signs in. The sides themselves are handed over
  /// elsewhere.
  void takeOver(std::string_view guest, std::string_view player);
  /// The profiles with these keys. Unknown keys are left out.
  static std::vector<std::shared_ptr<PlayerInfo>> getInfos(const std::vector<std::string>& keyNames);

  // The steps in which stored changes are applied.
  void SetupPlayers();
  void SetupTeam();
  /// Deletes changes that an old version of the game has stored. Returns true if it has done so now; the remaining
  /// changes are then applied already.
  bool NeedToDeleteOldTeam();
  static void SetupBowlingorder(Team& team);
  static void SetupKeeper(std::string_view keeperName, Team& team);
  static void SetupCaptain(std::string_view captainName, Team& team);

 private:
  void save();
};
