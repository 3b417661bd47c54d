#pragma once

#include "engine/component.hpp"

/// The main menu's way to the squad of the card mode.
class CardTeamButton : public engine::Component {
 public:
  void LoadCustomTeam();

 private:
  void wake() override;
  /// His eleven cannot play: he makes another.
  void GoToEditSquad();
};
