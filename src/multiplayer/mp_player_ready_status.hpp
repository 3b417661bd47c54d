#pragma once

#include <functional>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

namespace Kova::Multiplayer {

/// The strip of both players, oneself first: who they are, and how much time is left for whoever is not done yet. The
/// lobby has one, and so has the match.
class MPPlayerReadyStatus : public engine::Component {
 public:
  using Action = std::function<void()>;

  /// The lobby's or the match's; none in other scenes.
  static MPPlayerReadyStatus* shown();

  /// Runs when the time or a step of it is over.
  Action TimeExpliredAction;

  // Game seconds from now. The time stays over until it is set again.
  void TimeLimit(float seconds);
  float TimeLimit() const;
  void SubTimeLimit(float seconds);

  void Show();
  /// The one who does not bat; with false, the one who does.
  void Show(bool battingTeam);
  /// Also forgets what was to be done in the end.
  void Hide();

  /// Both are known.
  void MakeIndexMap();
  void SetAvatarImages();
  /// Somebody has come further: says whether the other one is waited for, unless he is away.
  void UpdateState();
  void PlayerTurn(bool BattingSide, bool On);
  static void ShowCustomPopUp(bool OurInput, bool OppInput, bool oppReached);

  /// Counts down, in real time, while the opponent is away.
  void StartDisconnectTimer(float maxtime, Action action);
  void StopDisconnectTimer();

 private:
  using Image = engine::ui::Image;

  void wake() override;
  void physicsStep() override;
  void update() override;

  /// None before both are known.
  int slotOf(int player) const;
  static bool isDone(int player);
  void turnDials();

  // By slot.
  std::vector<engine::ui::Widget*> blocks = widgets<engine::ui::Widget>("playerBlock");
  std::vector<Image*> playersReady = widgets<Image>("playersReady");
  std::vector<Image*> playersAvatar = widgets<Image>("playersAvatar");
  std::vector<engine::ui::Text*> playersName = widgets<engine::ui::Text>("playersName");
  /// By player number.
  std::vector<int> playerIndexMap;

  // On the game's clock; below 0 where there is none.
  double timeLimit_ = -1, subTimeLimit_ = -1;
  float maxTime = -1;

  engine::ui::Widget& disconnectTimer = widget<engine::ui::Widget>("Timer");
  Image& disconnectTimerDial = widget<Image>("disconnectTimerDial");
  engine::ui::Text& disconnectTimerText = widget<engine::ui::Text>("disconnectTimerText");
  float maxTimer = 0;
  double startTimer = 0;
  Action disconnectAction;
};

}  // namespace Kova::Multiplayer
