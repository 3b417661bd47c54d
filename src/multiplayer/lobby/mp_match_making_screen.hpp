#pragma once

#include <cmath>
#include <functional>
#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/time.hpp"
#include "engine/ui/controls.hpp"
#include "multiplayer/mp_matchmaking_handler.hpp"

namespace Kova::Multiplayer {

/// The lobby's first screen: choosing the opponent and the overs, then the search, and the opponent who was found.
class MPMatchMakingScreen : public engine::Component {
 public:
  using No_Of_Overs = Filters::No_Of_Overs;
  using No_Of_Players = Filters::No_Of_Players;

  /// The user's picture, from "profile pics/".
  engine::ui::Sprite localPlayerSprite;
  /// True for a match with a friend, arranged by a room's code.
  bool isFriendsMatch = false;

  /// Panel 0 chooses the opponent, 1 the overs, and 2 shows the search.
  void toScreenNo(int panel);
  bool IsModeSelectionVisible() const { return playerSelect.isShown(); }
  bool IsOverSelectionVisible() const { return overSelect.isShown(); }

  // Choosing the opponent.
  void Play1V1Mode();
  void SetPlayers(No_Of_Players players) { playersSelected = players; }
  /// Begins a match with a friend: true to create a room, false to enter a code.
  void EnableFriendsMatch(bool goToOverScreen);
  void createRoom() { EnableFriendsMatch(true); }
  void askForCode() { EnableFriendsMatch(false); }
  void OpenRulesPanel();
  void hideRules();
  void BackToMenu();
  void BackToModeSelection();

  // Choosing the overs, and the friend's room.
  void OnClickOversSelection(No_Of_Overs overs);
  void chooseOvers(int overs) { OnClickOversSelection(static_cast<No_Of_Overs>(overs)); }
  void ShareRoom();
  void CopyCode();
  /// Shows the search screen while the friend is awaited.
  void StartMatch() { toScreenNo(2); }
  /// Closes the room and hides its code.
  void hideCode();
  void JoinRoom();
  void hideJoining();
  void ResetRoomIDInputField() { roomIdInputField.setText(""); }
  /// True if a room's code has a valid last digit: 0 or 1, which stands for its overs.
  static bool CheckForOneOrZero(double number) { return std::fmod(number, 10) < 2; }

  // The search.
  void refuseWayBack();
  static void Reconnect();
  static void BackToMatchMaking(int panel);
  /// Shows the server and the search's terms, for developers.
  void ShowSessionInfo();
  void StartMatchMaking(bool isFriendsMatch);
  /// Sets how long a search takes at most, and after how long the user is told that nobody was found. In seconds.
  void setSearchTimes(float search, float noMatchFound);
  void OnMatchmakingCompleted(MatchMakingData data, bool isReconnectedMatch, bool isBotMatch);

 private:
  void wake() override;
  void start() override;
  void enable() override { UpdateLocalPlayer(); }
  void physicsStep() override;

  void UpdateLocalPlayer();
  void playWithFriend(bool isFriend);
  void takeOvers(No_Of_Overs overs);
  /// The chosen opponent and overs, by their names in `Filters`.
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
  /// Widgets that only make sense if other people can be reached.
  std::vector<Widget*> withOthers = widgets<Widget>("withOthers");
  Widget& rulesPanel = widget<Widget>("rulesPanel");
  Widget& joinRoomPopup = widget<Widget>("joinRoomPopup");
  engine::ui::TextField& roomIdInputField = widget<engine::ui::TextField>("roomIdInputField");
  Widget& createRoomPopup = widget<Widget>("createRoomPopup");
  Text& roomCodeText = widget<Text>("roomCodeText");
  Widget& roodIdPanel = widget<Widget>("roodIdPanel");
  Text& roomId = widget<Text>("roomId");
  /// Shown for matches of 2 and of 5 overs.
  std::vector<Widget*> entryFees = widgets<Widget>("entryFee");
  Text& twoOversEntry = widget<Text>("twoOversEntry");
  Text& fiveOversEntry = widget<Text>("fiveOversEntry");

  /// The user comes first, then the opponent.
  std::vector<Image*> playerImages = widgets<Image>("playerImages");
  std::vector<Text*> playerNames = widgets<Text>("playerNames");
  std::vector<Widget*> waitingForOpponentAnimation = widgets<Widget>("waitingForOpponent");
  Text& searchTitle = widget<Text>("searchTitle");
  Widget& timer = widget<Widget>("timer");
  Image& searchTimer = widget<Image>("searchTimer");
  Text& searchTimerText = widget<Text>("searchTimerText");
  Text& searchedFor = widget<Text>("searchedFor");
  Widget& reward = widget<Widget>("reward");
  Text& rewardAmt = widget<Text>("rewardAmt");
  std::vector<Widget*> glows = widgets<Widget>("glow");

  Text& sessionInfoText = widget<Text>("sessionInfoText");

  No_Of_Players playersSelected{};
  No_Of_Overs oversSelected{};
  // In seconds of game time.
  double searchStartedAt = 0;
  float matchMakingTime = 0, noMatchFoundTime = 0;
  bool isPopupActivated = false;
  bool isMatchmakingCompleted = false;
  engine::time::Hold question;
};

}  // namespace Kova::Multiplayer
