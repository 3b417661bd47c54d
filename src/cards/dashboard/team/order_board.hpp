#pragma once

#include <string>
#include <vector>

#include "cards/dashboard/team/card_ui.hpp"
#include "cards/dashboard/team/team_draft.hpp"
#include "engine/component.hpp"
#include "engine/routine.hpp"

/// Shows the eleven in an order that the player can change: two presses on different cards swap them, and a second
/// press on the same card cancels.
class OrderBoard : public engine::Component {
 public:
  /// Starts with this eleven, which must exist for as long as the board shows it.
  void show(TeamDraft& draft);

 protected:
  virtual std::vector<std::string>& orderOf(TeamDraft& draft) const = 0;

 private:
  void start() override;
  std::vector<CardUI*> cards() const { return object.allBelow<CardUI>(); }
  void refreshOrder();
  void choose(const std::string& keyname);
  void SwapKeyName(const std::string& one, const std::string& other);
  /// Flashes on both swapped cards for a moment.
  void blowEffectAnimation(const std::string& one, const std::string& other);
  void resetBlowAnimation();

  TeamDraft* draft_ = nullptr;
  /// The card that was pressed first; empty if there is none.
  std::string firstPlayerName;
  engine::RoutineHandle effect;
};

class BattingOrder : public OrderBoard {
  std::vector<std::string>& orderOf(TeamDraft& draft) const override { return draft.team; }
};

/// The bowling order. The cards of those who do not bowl are greyed out.
class BowlingOrder : public OrderBoard {
  std::vector<std::string>& orderOf(TeamDraft& draft) const override { return draft.bowlingOrder; }
};
