#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "engine/event.hpp"
#include "engine/object.hpp"
#include "engine/random.hpp"
#include "engine/ui/sprite.hpp"
#include "multiplayer/mp_state.hpp"

namespace engine::session {
class Session;
struct News;
}  // namespace engine::session

namespace Kova::Multiplayer {

class NetworkPeer;

/// A realtime match's session. While it lives the match is played with the other device: with whoever shares the room
/// that it was given. Without one, what is sent is told to `Data_Sent` alone.
class MpManager {
 public:
  MpManager();
  ~MpManager();
  MpManager(const MpManager&) = delete;
  MpManager& operator=(const MpManager&) = delete;

  /// Follows it from now on, in every scene. It may still search.
  void Join(std::unique_ptr<engine::session::Session> session);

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
  static std::string NetworkPing();
  static bool CheckAllPlayers(const auto& flags) { return flags[0] && flags[1]; }

  /// To both players, oneself included.
  void SendData(std::string_view data, MpState state);
  void SetActiveScene(std::string_view /*scene*/) {}
  /// Gives up one's seat.
  void EndSession();
  void LeaveGame(int /*winOrLost*/, std::string_view /*nextScene*/, std::string_view /*reason*/, bool /*fromMenu*/) {}

  /// Text, what it is about, and the sender's player number.
  engine::Event<std::string, MpState, int> Data_Recieved;
  engine::Event<std::string, MpState> Data_Sent;
  /// Name, user id, and whether it is for good.
  engine::Event<std::string, std::string, bool> Opponent_Left;
  /// Raised before he counts as online.
  engine::Event<int> OnOpponent_Reconnected;

 private:
  void step();
  void hear(const engine::session::News& news);
  void meetPlayers();

  std::unique_ptr<engine::session::Session> session_;
  engine::Ref<engine::Object> networkRunner_;
  bool hasBegun_ = false;
  std::unique_ptr<NetworkPeer> match_;
};

}  // namespace Kova::Multiplayer
