#pragma once

#include <functional>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

namespace Kova::Multiplayer {

/// A strip with both players, the user first: their names, and how much time is left for a player who is not done yet.
/// The lobby has one, and so has the match.
class MPPlayerReadyStatus : public engine::Component {
 public:
  using Action = std::function<void()>;

  /// The strip of the lobby or of the match; null in other scenes.
  static MPPlayerReadyStatus* shown();

  /// Runs at the end of the time limit, and at the end of a step of it.
  Action TimeExpliredAction;

  // The time limit and that of a step, in seconds of game time from now. An expired time limit stays expired until it
  // is set again.
  void TimeLimit(float seconds);
  float TimeLimit() const;
  void SubTimeLimit(float seconds);

  void Show();
  /// Shows only one player: with true the one whose team bowls, with false the one whose team bats.
  void Show(bool battingTeam);
  /// Hides the strip and drops `TimeExpliredAction`.
  void Hide();

  /// Assigns the places on the strip. Called when both players are known.
  void MakeIndexMap();
  void SetAvatarImages();
  /// Shows whether the opponent is awaited, after either player has got further. Shows nothing while the opponent is
  /// away.
  void UpdateState();
  void PlayerTurn(bool BattingSide, bool On);
  static void ShowCustomPopUp(bool OurInput, bool OppInput, bool oppReached);

  /// Starts a countdown in real time for a player who is away. `action` runs at its end.
  void StartDisconnectTimer(float maxtime, Action action);
  void StopDisconnectTimer();

 private:
  void wake() override;
  void physicsStep() override;
  void update() override;

  /// The place of a player on the strip. Only after `MakeIndexMap`.
  int slotOf(int player) const;
  static bool isDone(int player);
  void turnDials();

  // By place on the strip.
  std::vector<Widget*> blocks = widgets<Widget>("playerBlock");
  std::vector<Image*> playersReady = widgets<Image>("playersReady");
  std::vector<Image*> playersAvatar = widgets<Image>("playersAvatar");
  std::vector<Text*> playersName = widgets<Text>("playersName");
  /// The place on the strip by player number; empty before both are known.
  std::vector<int> playerIndexMap;

  // In game time; below 0 without a limit.
  double timeLimit_ = -1, subTimeLimit_ = -1;
  float maxTime = -1;

  Widget& disconnectTimer = widget<Widget>("Timer");
  Image& disconnectTimerDial = widget<Image>("disconnectTimerDial");
  Text& disconnectTimerText = widget<Text>("disconnectTimerText");
  float maxTimer = 0;
  double startTimer = 0;
  Action disconnectAction;
};

}  // namespace Kova::Multiplayer
