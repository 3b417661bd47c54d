#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/event.hpp"
#include "engine/object.hpp"
#include "engine/random.hpp"
#include "engine/time.hpp"
#include "engine/ui/sprite.hpp"
#include "multiplayer/away_notice.hpp"
#include "multiplayer/menu_reconnect_data.hpp"
#include "multiplayer/mp_connection_handler.hpp"
#include "multiplayer/mp_matchmaking_handler.hpp"
#include "multiplayer/mp_player_base.hpp"
#include "multiplayer/mp_state.hpp"

namespace engine::session {
class Session;
struct News;
}  // namespace engine::session

namespace Kova::Multiplayer {

class MPBotManager;
class NetworkPeer;

/// A realtime match's session, from the lobby to the end of the match. While it lives the match is played with the
/// other device: with whoever shares the room that it was given. Without one, what is sent is told to `Data_Sent`
/// alone.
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

  MpMatchmakingHandler mmHandler{*this};
  /// By player number, from when the match is made.
  std::vector<std::unique_ptr<MPPlayerBase>> playerObjects;
  /// The lobby's screens write down here what is chosen.
  MenuReconnectData reconData;
  ManagerInternalState currentState() const { return _currentState; }

  /// Looks for an opponent by the names of the `Filters`.
  void ConnectToServer(const std::vector<std::string>& filters, bool isFriendsMatch);
  /// Back to the match that this device has dropped out of. Who has closed the game meanwhile has lost his place.
  void ReconnectToServer();
  /// The lobby lets the user search anew.
  void BackToMatchMaking();

  /// The opponent is the computer.
  static bool isBotMatch() { return instance && instance->mmHandler.isBotMatch; }
  bool isOpponentDisconected() const { return _IsOpponentDisconnected; }
  bool IsUserConnectedtoServer() const { return mpDcHandler.isSelfConnectedToServer; }
  /// Milliseconds
  static std::string NetworkPing();
  static bool CheckAllPlayers(const auto& flags) { return flags[0] && flags[1]; }
  // A number that no player has changes nothing.
  void SetPlayerOnline(int player);
  void SetPlayerDisconnected(int player);

  /// To both players, oneself included.
  void SendData(std::string_view data, MpState state);
  /// Only who is there at the moment gets it. False where it does not leave.
  bool SendChat(std::string_view text);
  /// Whatever arrives, from a bot, too, comes in here.
  void OnDataReceived(const std::string& data, MpState state, int playerno);
  void SetActiveScene(std::string_view scene);
  /// Gives up one's seat.
  void EndSession();
  /// Ends the match, and leads to another scene, with which this manager ends too. 1 for a win, -1 for a defeat, 0
  /// where it does not count.
  void LeaveGame(int winstatus, std::string_view nextScene, std::string_view endReason, bool fromMenu);
  /// The next bot plays accordingly.
  static void MatchResult(int winstate);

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

  // For its handlers.
  engine::session::Session* session() const { return session_.get(); }
  void goOnTo(ManagerInternalState state) { _currentState = state; }
  /// Ends with the match.
  engine::RoutineHandle run(engine::Routine routine);
  void OnDisconnectedFromServer();
  /// Nothing else leads on from here.
  void askToLeave(std::string_view title, std::string_view why, std::string_view button, std::function<void()> leave);
  void endWithoutWinner();
  /// The other player has come back, or given up.
  void awaitNoLonger();
  void OnMatchMakingCompleted(const MatchMakingData& mmd, bool reconnected, bool bot);
  void OnMatchMakingFailed(const MatchMakingData& mmd, bool reconnected, bool bot);
  /// The lobby's or the match's: others have no place for news.
  static bool isSceneOpen();
  /// Whoever goes now changes nothing.
  static bool isMatchOver();
  /// True once the last ball has decided it: then the summary opens at once, since both no longer go on together.
  static bool showDecided();

 private:
  struct Owner;

  void retire();
  void step();
  void hear(const engine::session::News& news);

  void meetPlayers(bool isBot);
  void addBot();
  engine::Routine tellMatchMade();
  void OnSelfReconnect();

  void OnOpponentLeft(int playerno, bool isForGood);
  engine::Routine awaitOpponent(bool isForGood);
  void winByAbsence();
  void OnOpponentReconnect(int playerno);
  engine::Routine tellReturn();

  /// The other device is there but lets the match stand still: that is as good as being away.
  void watchStandstill();
  void hearAgain();

  /// Lives through all scenes, and holds what takes time.
  engine::Ref<engine::Object> object_;
  engine::Ref<engine::Object> networkRunner_;
  std::unique_ptr<engine::session::Session> session_;
  ManagerInternalState _currentState{};
  /// Both have met: from now on the match can only be left.
  bool hasBegun_ = false;
  bool hasHeard_ = false, isSeeded_ = false;
  /// The other one has stayed away for too long.
  bool isWon_ = false;
  /// How far the match has come, and since when; how often the other player had stopped for too long.
  std::string progress_;
  double progressAt_ = 0;
  int standstills_ = 0;
  bool isStanding_ = false;
  bool hasLeft_ = false;
  /// Time stands still until that is answered.
  engine::time::Hold question_;

  MpConnectionHandler mpDcHandler{*this};
  bool _IsOpponentDisconnected = false;
  AwayNotice opponentAway_{28};
  engine::RoutineHandle awaiting_;
  /// Real seconds: the present wait, and all before it in this match.
  double awaitedSince_ = 0, awaited_ = 0;

  std::unique_ptr<MPBotManager> bots_;
  std::unique_ptr<NetworkPeer> match_;
};

inline MpManager& session() { return *MpManager::instance; }
/// Which of the two this device plays.
inline int ownIndex() { return session().localPlayerIndex; }

}  // namespace Kova::Multiplayer
