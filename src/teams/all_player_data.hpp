#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/single.hpp"
#include "teams/player_info.hpp"

struct PlayerRecord;

/// The profiles of all cricketers. They stay loaded as long as the game runs.
class AllPlayerData : public engine::Single<AllPlayerData> {
 public:
  using PlayerInfo = Kova::Core::Common::PlayerInfo;
  using Profiles = std::map<std::string, std::shared_ptr<PlayerInfo>, std::less<>>;

  static inline engine::Ref<AllPlayerData>& apd = instance;
  /// Profiles by key. The sides point to these same profiles, and the user's edits change them.
  static inline Profiles allPlayerInfos;
  /// Copies of all profiles without the user's edits, by key.
  static inline Profiles uneditedAllPlayerInfos;

  // All profiles in the order of the database. `pvpAllPlayerInfo` has the copies without the user's edits.
  std::vector<std::shared_ptr<PlayerInfo>> allplayerInfo;
  std::vector<std::shared_ptr<PlayerInfo>> pvpAllPlayerInfo;

  void Initialize(const std::vector<PlayerRecord>& records);
  Profiles getCopyAllPlayerInfo() const;
  /// The profiles with these keys. Keys without one are left out.
  static std::vector<std::shared_ptr<PlayerInfo>> withKeys(const std::vector<std::string>& keys,
                                                           const Profiles& from = allPlayerInfos);
  static PlayerInfo::LookMap GetModelConfigDictionary(const PlayerRecord& record);
  static std::vector<Kova::Core::Common::BallDelivery> GetAllowedBowlingStyles(std::string_view ballString,
                                                                               std::string_view bowlingStyle);
};
