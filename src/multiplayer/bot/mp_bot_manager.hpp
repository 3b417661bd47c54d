#pragma once

#include <string>
#include <vector>

#include "engine/json.hpp"

namespace Kova::Multiplayer {

class MpManager;
class MPPlayerBot;

struct MPBotProfile {
  /// Under "profile pics/".
  std::string profilePic;
  std::string name;
  std::string userID;
  /// Positions in the realtime list of teams.
  std::vector<int> teamPreference;
  FIELDS(profilePic, name, userID, teamPreference)
};

struct BotLibrary {
  std::vector<MPBotProfile> Bots;
  FIELDS(Bots)

  static BotLibrary ImportSetBots();
};

/// Says for a bot what the other device would say, as long as the match with it lasts. The session makes it when nobody
/// has come, and puts its bots beside the player.
class MPBotManager {
 public:
  static inline MPBotManager* instance = nullptr;

  explicit MPBotManager(MpManager& session);
  MPBotManager(const MPBotManager&) = delete;
  ~MPBotManager();

  /// The profile of each bot to come: no two alike.
  std::vector<int> profileInfos;
  void SetBots(int number);

  /// The session owns them.
  std::vector<MPPlayerBot*> bots;
  void StartUmpireCoroutine();
  void BowlerChanged();

 private:
  MpManager& session_;
  BotLibrary library_;
};

}  // namespace Kova::Multiplayer
