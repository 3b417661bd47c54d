#pragma once

#include <string>
#include <vector>

#include "core/forward.hpp"
#include "engine/json.hpp"
#include "engine/ref.hpp"
#include "multiplayer/mp_state.hpp"

namespace Kova::Multiplayer {

class MpManager;
class MPPlayerBot;

struct MPBotProfile {
  /// The picture's file name in "profile pics/".
  std::string profilePic;
  std::string name;
  std::string userID;
  /// Positions in the list of teams for realtime matches.
  std::vector<int> teamPreference;
  FIELDS(profilePic, name, userID, teamPreference)
};

struct BotLibrary {
  std::vector<MPBotProfile> Bots;
  FIELDS(Bots)

  static BotLibrary ImportSetBots();
};

/// Lets the bots react to the user's device in place of a real opponent's. The session creates it when no opponent was
/// found, and adds the bots to its players.
class MPBotManager : public engine::Target {
 public:
  static inline MPBotManager* instance = nullptr;

  explicit MPBotManager(MpManager& session);
  ~MPBotManager() override;

  /// For each bot, the number of its profile in the library. No two are the same.
  std::vector<int> profileInfos;
  void SetBots(int number);
  const MPBotProfile& profile(int bot) const;

  /// The session owns them.
  std::vector<MPPlayerBot*> bots;
  /// Called when the umpire signals.
  void StartUmpireCoroutine();
  void BowlerChanged();

 private:
  void userSays(std::string text, MpState about);
  void stateChanged(const Innings& innings);

  BotLibrary library_;
};

}  // namespace Kova::Multiplayer
