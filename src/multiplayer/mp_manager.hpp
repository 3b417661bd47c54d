#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/event.hpp"
#include "engine/object.hpp"
#include "engine/random.hpp"
#include "engine/ui/sprite.hpp"
#include "multiplayer/menu_reconnect_data.hpp"
#include "multiplayer/mp_matchmaking_handler.hpp"
#include "multiplayer/mp_player_base.hpp"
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

  /// The one that lives; else a new one, which stays through all scenes until its player has left the match.
  static MpManager& begin();

  /// Follows it from now on, in every scene. It may still search.
  void Join(std::unique_ptr<engine::session::Session> session);

  /// None outside realtime matches.
  static inline MpManager* instance = nullptr;
  /// Seeded alike on both devices.
  static inline engine::Random randomSeeded;

  /// 0 or 1
  int localPlayerIndex = 0;
  /// The match was made by a room's code; with the second, this device has typed it in.
  bool isFriendsMatch = false, joiningFriendMatch = false;
  bool isOppForfeited = false;
  std::array<std::string, 2> userName;
  std::array<engine::ui::Sprite, 2> userPicture{"icon/person", "icon/person"};
  std::array<bool, 2> PlayerOnline{true, true};

  MpMatchmakingHandler mmHandler;
  /// By player number, from when the match is made.
  std::vector<std::unique_ptr<MPPlayerBase>> playerObjects;
  /// The lobby's screens write down here what is chosen.
  MenuReconnectData reconData;
  ManagerInternalState currentState() const { return _currentState; }

  /// Looks for an opponent by the names of the `Filters`.
  void ConnectToServer(const std::vector<std::string>& filters, bool isFriendsMatch);
  /// Back to the match that the preferences name.
  void ReconnectToServer();

  /// The opponent is the computer.
  static bool isBotMatch() { return instance && instance->mmHandler.isBotMatch; }
  /// Milliseconds
  static std::string NetworkPing();
  static bool CheckAllPlayers(const auto& flags) { return flags[0] && flags[1]; }

  /// To both players, oneself included.
  void SendData(std::string_view data, MpState state);
  /// Only who is there at the moment gets it. False where it does not leave.
  bool SendChat(std::string_view text);
  /// Whatever arrives, from a bot, too, comes in here.
  void OnDataReceived(const std::string& data, MpState state, int playerno);
  void SetActiveScene(std::string_view /*scene*/) {}
  /// Gives up one's seat.
  void EndSession();
  void LeaveGame(int /*winOrLost*/, std::string_view /*nextScene*/, std::string_view /*reason*/, bool /*fromMenu*/) {}

  /// Text, what it is about, and the sender's player number.
  engine::Event<std::string, MpState, int> Data_Recieved;
  engine::Event<std::string, MpState> Data_Sent;
  /// Text, and the sender's player number.
  engine::Event<std::string, int> Chat_Recieved;
  /// Name, user id, and whether it is for good.
  engine::Event<std::string, std::string, bool> Opponent_Left;
  /// Raised before he counts as online.
  engine::Event<int> OnOpponent_Reconnected;
  engine::Event<> OnSelf_Reconnected;
  /// With whether the search was for one's own place, and whether a bot has come.
  engine::Event<MatchMakingData, bool, bool> OnMatchmking_Completed;
  /// A `MenuReconnectData`, for the lobby of a device that has come back.
  engine::Event<std::string> OnReconnectionDataReceived_Menu;

 private:
  void step();
  void hear(const engine::session::News& news);
  void meetPlayers();

  std::unique_ptr<engine::session::Session> session_;
  engine::Ref<engine::Object> networkRunner_;
  bool hasBegun_ = false;
  ManagerInternalState _currentState{};
  std::unique_ptr<NetworkPeer> match_;
};

}  // namespace Kova::Multiplayer
