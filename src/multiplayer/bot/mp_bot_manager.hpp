#pragma once

#include <string>
#include <vector>

#include "engine/json.hpp"
#include "engine/ref.hpp"
#include "multiplayer/mp_state.hpp"

class Innings;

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

/// Follows for the bots what the user's device says and plays, and has them answer. The session makes it when nobody
/// has come, and puts its bots beside the player.
class MPBotManager : public engine::Target {
 public:
  static inline MPBotManager* instance = nullptr;

  explicit MPBotManager(MpManager& session);
  ~MPBotManager() override;

  /// The profile of each bot to come: no two alike.
  std::vector<int> profileInfos;
  void SetBots(int number);
  const MPBotProfile& profile(int bot) const;

  /// The session owns them.
  std::vector<MPPlayerBot*> bots;
  /// The umpire signals.
  void StartUmpireCoroutine();
  void BowlerChanged();

 private:
  void userSays(std::string text, MpState about);
  void stateChanged(const Innings& innings);

  BotLibrary library_;
};

}  // namespace Kova::Multiplayer
