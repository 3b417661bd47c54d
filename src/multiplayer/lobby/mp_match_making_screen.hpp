#pragma once

#include <cmath>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/time.hpp"
#include "engine/ui/controls.hpp"
#include "multiplayer/mp_matchmaking_handler.hpp"

namespace Kova::Multiplayer {

/// The lobby's first screen: against whom and over how many overs, then the search, and who has been found.
class MPMatchMakingScreen : public engine::Component {
 public:
  using No_Of_Overs = Filters::No_Of_Overs;
  using No_Of_Players = Filters::No_Of_Players;

  /// Of the user; one of those under "profile pics/".
  engine::ui::Sprite localPlayerSprite;
  /// By a room's code.
  bool isFriendsMatch = false;

  /// 0: against whom, 1: the overs, 2: the search.
  void toScreenNo(int panel);
  bool IsModeSelectionVisible() const { return playerSelect.isShown(); }
  bool IsOverSelectionVisible() const { return overSelect.isShown(); }

  // Against whom.
  void Play1V1Mode();
  void SetPlayers(No_Of_Players players) { playersSelected = players; }
  /// To make a room; otherwise to join one.
  void EnableFriendsMatch(bool goToOverScreen);
  void createRoom() { EnableFriendsMatch(true); }
  void askForCode() { EnableFriendsMatch(false); }
  void OpenRulesPanel();
  void hideRules();
  void BackToMenu();
  void BackToModeSelection();

  // How long, and the friend's room.
  void OnClickOversSelection(No_Of_Overs overs);
  void chooseOvers(int overs) { OnClickOversSelection(static_cast<No_Of_Overs>(overs)); }
  void ShareRoom();
  void CopyCode();
  /// Shows how the friend is waited for.
  void StartMatch();
  /// Closes the room.
  void hideCode();
  void JoinRoom();
  void hideJoining();
  void ResetRoomIDInputField() { roomIdInputField.setText(""); }
  /// With one of these ends every room's code, by its overs.
  static bool CheckForOneOrZero(double number) { return std::fmod(number, 10) < 2; }

  // The search.
  void refuseWayBack();
  static void Reconnect();
  static void BackToMatchMaking(int panel);
  /// For developers: where it is searched, and for what.
  void ShowSessionInfo();
  void StartMatchMaking(bool isFriendsMatch);
  /// In seconds.
  void setSearchTimes(float search, float noMatchFound);
  void OnMatchmakingCompleted(MatchMakingData data, bool isReconnectedMatch, bool isBotMatch);

 private:
  using Widget = engine::ui::Widget;
  using Text = engine::ui::Text;

  void wake() override;
  void start() override;
  void enable() override { UpdateLocalPlayer(); }
  void physicsStep() override;

  void UpdateLocalPlayer();
  void playWithFriend(bool isFriend);
  void takeOvers(No_Of_Overs overs);
  /// By the names of the choices.
  std::vector<std::string> filters() const;
  void issueCode();
  void search();
  void askDuringSearch(const std::function<void()>& ask);
  void searchAgain();

  engine::Routine showPlayers();
  engine::Routine handOver();
  engine::Routine AddCoins(int current, int previous);

  Widget& playerSelect = widget<Widget>("playerSelect");
  Widget& overSelect = widget<Widget>("overSelect");
  Widget& matchMaking = widget<Widget>("matchMaking");
  /// What concerns people elsewhere.
  std::vector<Widget*> withOthers = widgets<Widget>("withOthers");
  Widget& rulesPanel = widget<Widget>("rulesPanel");
  Widget& joinRoomPopup = widget<Widget>("joinRoomPopup");
  engine::ui::TextField& roomIdInputField = widget<engine::ui::TextField>("roomIdInputField");
  Widget& createRoomPopup = widget<Widget>("createRoomPopup");
  Text& roomCodeText = widget<Text>("roomCodeText");
  Widget& roodIdPanel = widget<Widget>("roodIdPanel");
  Text& roomId = widget<Text>("roomId");
  /// For 2 and for 5 overs.
  std::vector<Widget*> entryFees = widgets<Widget>("entryFee");
  Text& twoOversEntry = widget<Text>("twoOversEntry");
  Text& fiveOversEntry = widget<Text>("fiveOversEntry");

  /// The user first.
  std::vector<engine::ui::Image*> playerImages = widgets<engine::ui::Image>("playerImages");
  std::vector<Text*> playerNames = widgets<Text>("playerNames");
  std::vector<Widget*> waitingForOpponentAnimation = widgets<Widget>("waitingForOpponent");
  Widget& timer = widget<Widget>("timer");
  engine::ui::Image& searchTimer = widget<engine::ui::Image>("searchTimer");
  Text& searchTimerText = widget<Text>("searchTimerText");
  Text& searchedFor = widget<Text>("searchedFor");
  Widget& reward = widget<Widget>("reward");
  Text& rewardAmt = widget<Text>("rewardAmt");
  std::vector<Widget*> glows = widgets<Widget>("glow");

  Text& sessionInfoText = widget<Text>("sessionInfoText");

  No_Of_Players playersSelected{};
  No_Of_Overs oversSelected{};
  // Game seconds.
  double searchStartedAt = 0;
  float matchMakingTime = 0, noMatchFoundTime = 0;
  bool isPopupActivated = false;
  bool isMatchmakingCompleted = false;
  engine::time::Hold question;
};

}  // namespace Kova::Multiplayer
