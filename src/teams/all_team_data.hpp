#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/forward.hpp"
#include "engine/ordered_map.hpp"
#include "engine/single.hpp"
#include "engine/ui/sprite.hpp"
#include "teams/database_records.hpp"
#include "teams/player_info.hpp"

using StringTeamDictionary = engine::OrderedMap<std::string, std::shared_ptr<Team>>;

/// All sides that can play, as long as the game runs, and the ten squads that came out of the user's auction.
class AllTeamData : public engine::Single<AllTeamData> {
 public:
  using PlayerInfo = Kova::Core::Common::PlayerInfo;
  using Squad = std::vector<std::shared_ptr<PlayerInfo>>;
  using LookMap = PlayerInfo::LookMap;

  static inline engine::Ref<AllTeamData>& atd = instance;
  /// The user's franchise in the auction.
  static inline std::string myTeam = "CSK_A";

  static const std::array<std::string, 12> testModeTeamsName;
  static const std::array<std::string, 20> odiModeTeamsName;
  static const std::array<std::string, 10> vazModeTeamsName;
  static const std::array<std::string, 10> vazAuctionTeamsName;
  /// Full names of the franchises by their codes.
  static const std::map<std::string, std::string, std::less<>> FetchAuctionTeams;

  /// Sides by `Team::teamId`.
  StringTeamDictionary allTeamsDict;
  /// The limited-overs sides for realtime matches. Their profiles are without the user's edits.
  StringTeamDictionary mpTeamsDict;
  // Sides in the order of the names above; null where the database has no such side.
  std::vector<std::shared_ptr<Team>> testModeTeams;
  std::vector<std::shared_ptr<Team>> odiModeTeams;
  /// The sides of the user's auction; null until there was one.
  std::array<std::shared_ptr<Team>, 10> vazAuctionTeams;
  /// True while the auction's sides are the ones in use.
  bool is_Auction = false;

  // Search for a side. They return null where there is none.
  std::shared_ptr<Team> getTeamFromShortName(std::string_view name) const;
  std::shared_ptr<Team> getTestTeamFromShortName(std::string_view name, bool needToAddSuffix) const;
  /// The side with this short name: of Test matches, or of limited-overs matches.
  std::shared_ptr<Team> sideOf(std::string_view name, bool inTests) const {
    return inTests ? getTestTeamFromShortName(name, true) : getTeamFromShortName(name);
  }
  std::shared_ptr<Team> getTeamFromShortName_MP(std::string_view name) const;
  std::string getTeamFullNameFromShortName(std::string_view name) const;
  /// The first side with this full name, and with this type if one is given.
  std::shared_ptr<Team> getTeamFullName(std::string_view fullName, std::string_view teamType = {}) const;
  const LookMap* getJerseyConfigFromTeamName(std::string_view name, std::string_view teamType = {}) const;
  static LookMap GetJerseyConfig(const std::optional<Jersey>& jersey, std::string_view teamName);
  static engine::ui::Sprite LoadSprite(std::string_view teamname);
  static engine::ui::Sprite LoadSpriteSml(std::string_view teamname);
  /// The path of the file with the auction squads of the current user, or of the given one.
  static std::string GetAuctionFilePath();
  static std::string GetAuctionFilePath(const std::string& user);

  void Initilise(const std::vector<TeamRecord>& records);
  /// Called when the auction is over: builds its sides and stores them.
  void PrepareAuctionTeam();
  void LoadAuctionPlayerDataFromFile();
  /// Loads the auction squads again, after the user has changed or has been given squads.
  void takeAuctionOfUser();
  /// Replaces the current user's file of squads. Returns false where that fails and the old file stays.
  static bool WriteIntoFile(const std::string& data);
  /// The profiles with these keys. Four batsmen, three bowlers, three all-rounders and a keeper come first, then the
  /// others.
  static Squad getPlayerInfos(const std::vector<std::string>& keys);

 private:
  /// Adds a side. Null for a record that cannot be used.
  std::shared_ptr<Team> addTeam(const TeamRecord& record);
  bool addAuctionTeam(std::size_t index, Squad squad);
  void removeAuctionTeams();
  void loadAuctionOfUser();

  std::string auctionUser_;
};
