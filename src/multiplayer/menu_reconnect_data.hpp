#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/json.hpp"

namespace Kova::Multiplayer {

/// How far a realtime match has come. `TeamSelection` to `in_Game` also name the lobby's screen in `MenuReconnectData`.
enum class ManagerInternalState : int {
  idle,
  finding_Match,
  found_match,
  TeamSelection,
  TeamEdit,
  StadiumSelection,
  in_Game,
  disconnected,
  reconnecting
};

/// The form in which the preferences keep the time of a lost connection.
inline constexpr std::string_view kDisconnectTimeForm = "yyyy-MM-dd HH:mm:ss";

/// What has been chosen in the lobby so far, for a device that reconnects. With the state `disconnected` it only tells
/// that device that it was away for too long, and has lost the match.
struct MenuReconnectData {
  ManagerInternalState currentstate{};
  /// Whole seconds, for the current screen.
  int timeleft = 0;
  std::array<bool, 4> playerLocked{};
  // By player number.
  std::array<std::string, 2> TeamIds;
  std::array<std::string, 2> TeamJsonStrings;
  std::string stadium;
  int pitchCondition = 0;
  int stadiumCondition = 0;
  FIELDS(currentstate, timeleft, playerLocked, TeamIds, TeamJsonStrings, stadium, pitchCondition, stadiumCondition)

  std::string GetTeamId(int player) const { return isSeat(player) ? TeamIds.at(index(player)) : ""; }
  std::string GetTeamEditedJson(int player) const { return isSeat(player) ? TeamJsonStrings.at(index(player)) : ""; }
  void SetTeamIds(int player, std::string_view id) {
    if (isSeat(player)) TeamIds.at(index(player)) = id;
  }
  void SetTeamJson(int player, std::string_view json) {
    if (isSeat(player)) TeamJsonStrings.at(index(player)) = json;
  }
  void Lock(int player) {
    if (isSeat(player)) playerLocked.at(index(player)) = true;
  }
  void Unlock() { playerLocked[0] = playerLocked[1] = false; }

 private:
  static bool isSeat(int player) { return player >= 0 && player < 2; }
  static std::size_t index(int player) { return static_cast<std::size_t>(player); }
};

}  // namespace Kova::Multiplayer
