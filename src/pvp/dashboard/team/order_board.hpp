#pragma once

#include <cstddef>
#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/routine.hpp"
#include "pvp/dashboard/team/card_ui.hpp"
#include "pvp/dashboard/team/team_draft.hpp"

/// The eleven in an order in which two presses swap two men; two on the same leave him where he is.
class OrderBoard : public engine::Component {
 public:
  /// Begins anew with this eleven, which must outlive the showing.
  void show(TeamDraft& draft);

 protected:
  virtual std::vector<std::string>& orderOf(TeamDraft& draft) const = 0;

 private:
  void start() override;
  std::vector<CardUI*> cards() const { return object.allBelow<CardUI>(); }
  void refreshOrder();
  void choose(const std::string& keyname);
  void SwapKeyName(const std::string& one, const std::string& other);
  /// On both for a moment.
  void blowEffectAnimation(const std::string& one, const std::string& other);
  void resetBlowAnimation();

  TeamDraft* draft_ = nullptr;
  /// Empty while nobody is marked.
  std::string firstPlayerName;
  engine::RoutineHandle effect;
};

class BattingOrder : public OrderBoard {
  std::vector<std::string>& orderOf(TeamDraft& draft) const override { return draft.team; }
};

/// Those who do not bowl show as ghosts.
class BowlingOrder : public OrderBoard {
  std::vector<std::string>& orderOf(TeamDraft& draft) const override { return draft.bowlingOrder; }
};
