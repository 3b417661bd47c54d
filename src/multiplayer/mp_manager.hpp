#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "engine/event.hpp"
#include "engine/random.hpp"
#include "engine/ui/sprite.hpp"
#include "multiplayer/mp_state.hpp"

namespace Kova::Multiplayer {

class NetworkPeer;

/// A realtime match's session. While it lives the match is played with the other device. Nothing connects the two yet:
/// what is sent is told to `Data_Sent` alone.
class MpManager {
 public:
  MpManager();
  ~MpManager();

  /// None outside realtime matches.
  static inline MpManager* instance = nullptr;
  /// Seeded alike on both devices.
  static inline engine::Random randomSeeded;

  /// 0 or 1
  int localPlayerIndex = 0;
  bool isFriendsMatch = false;
  bool isOppForfeited = false;
  std::array<std::string, 2> userName;
  std::array<engine::ui::Sprite, 2> userPicture{"icon/person", "icon/person"};
  std::array<bool, 2> PlayerOnline{true, true};

  /// The opponent is the computer.
  static bool isBotMatch() { return false; }
  /// Milliseconds
  static std::string NetworkPing() { return "0"; }
  static bool CheckAllPlayers(const auto& flags) { return flags[0] && flags[1]; }

  void SendData(std::string_view data, MpState state) { Data_Sent.raise(std::string(data), state); }
  void SetActiveScene(std::string_view /*scene*/) {}
  /// Destroys the players' objects, the session's runner and this.
  void EndSession() {}
  void LeaveGame(int /*winOrLost*/, std::string_view /*nextScene*/, std::string_view /*reason*/, bool /*fromMenu*/) {}

  /// Text, what it is about, and the sender's player number.
  engine::Event<std::string, MpState, int> Data_Recieved;
  engine::Event<std::string, MpState> Data_Sent;

 private:
  std::unique_ptr<NetworkPeer> match_;
};

}  // namespace Kova::Multiplayer
