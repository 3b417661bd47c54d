#pragma once

#include <functional>
#include <string_view>

#include "engine/component.hpp"

/// The main menu's way to the squad of the card mode.
class InstantiatePVPCustomTeamScreen : public engine::Component {
 public:
  /// The menu's button.
  void LoadCustomTeam();
  /// His eleven, or the editor where he has none.
  static void LoadCustomTeamScreen();

  /// Every way into the card mode passes this first; false where a dialog has said why it stays shut. `button` is a
  /// name of `MenuButtonsName`.
  static bool mayEnter(std::string_view button);
  /// Where the eleven that he has saved cannot play: he makes another.
  static void checkEleven();
  static void tellOfUnusableEleven(std::function<void()> confirmed);

 private:
  void wake() override;
  /// His eleven cannot play: he makes another.
  static void GoToEditSquad();
};
