#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/json.hpp"
#include "engine/ordered_map.hpp"
#include "engine/single.hpp"
#include "teams/player_info.hpp"

class Team;

/// What the user has changed of a player.
struct CustomPlayer {
  /// Both of his names; empty: as they were.
  std::string shortname;
  bool isrighthandedbowler = false;
  bool isrighthanded = false;
  /// Empty: as it was.
  engine::json::Text bowlingStyle;
  FIELDS(shortname, isrighthandedbowler, isrighthanded, bowlingStyle)
};

/// What the user has changed of a side. Empty members change nothing.
struct CustomTeam {
  engine::json::Text captainname;
  std::optional<std::vector<std::string>> playerKeyNames;
  std::string teamType;
  engine::json::Text keeper;
  FIELDS(captainname, playerKeyNames, teamType, keeper)
};

/// The user's edits, as their file has them: players by key, sides by id.
struct CustomPlayers {
  engine::OrderedMap<std::string, CustomPlayer> cplayers;
  engine::OrderedMap<std::string, CustomTeam> cteam;
  FIELDS(cplayers, cteam)
};

/// Keeps the user's edits of players and sides on this device and applies them to the registries.
class CustomizePlayerData : public engine::Single<CustomizePlayerData> {
 public:
  using PlayerInfo = Kova::Core::Common::PlayerInfo;

  static inline engine::Ref<CustomizePlayerData>& cpd = instance;

  /// The edits in force.
  CustomPlayers cpInstance;
  bool isTeamEdited = false;

  /// Reads the file and applies it.
  void fetchAndUpdateCustomPlayers();
  /// `PI` is his profile as it is now. An empty name leaves those that he has. A new style alone is no change.
  void updatePlayer(const std::string& shortname, bool isrighthanded, bool isrighthandedbowler,
                    const std::string& keyname, const std::string& teamshortname, bool changeCaptain,
                    const PlayerInfo& PI, const std::string& teamType, const std::string& bowlingStyle);
  void UpdateTeam(const std::string& teamshortname, const std::string& teamType,
                  const std::optional<std::vector<std::string>>& playersKeyNames, const std::string& selectedKeeper,
                  bool resetAuction);
  /// Forgets the edits of the auction's sides.
  void OnAuctionReset();
  /// The edits of a guest's auction sides go to the player who signs in, with these sides.
  void takeOver(std::string_view guest, std::string_view player);
  /// Profiles by their keys; unknown ones are left out.
  static std::vector<std::shared_ptr<PlayerInfo>> getInfos(const std::vector<std::string>& keyNames);

  // The steps of applying the file.
  void SetupPlayers();
  void SetupTeam();
  /// True where edits of an old version were dropped just now; the rest has been applied then.
  bool NeedToDeleteOldTeam();
  static void SetupBowlingorder(Team& team);
  static void SetupKeeper(std::string_view keeperName, Team& team);
  static void SetupCaptain(std::string_view captainName, Team& team);

 private:
  void wake() override;
  void save();
};
