#pragma once

#include <functional>
#include <string_view>

#include "engine/component.hpp"

/// The main menu's way to the squad of the card mode. Whoever has no eleven yet is led to it, from the first step that
/// he has not done.
class InstantiatePVPCustomTeamScreen : public engine::Component {
 public:
  /// The menu's button.
  void LoadCustomTeam();
  /// For those who have passed `mayEnter`.
  static void LoadCustomTeamScreen();

  /// Every way into the card mode passes this first; false where a dialog has said why it stays shut. `button` is a
  /// name of `MenuButtonsName`.
  static bool mayEnter(std::string_view button);
  /// Where the eleven that he has saved cannot play: he makes another.
  static void checkEleven();
  static void tellOfUnusableEleven(std::function<void()> confirmed);

  // The ways in. What they show are views and lists of `CustomTeamManager`.
  static void _loadCustomTeamScreen(std::string_view panelToLoad);
  static void _loadCustomTeamScreenWithBonus(std::string_view panelToload, std::string_view panelName);
  static void _loadCustomTeamScreenWithFTUE(std::string_view panelToLoad, std::string_view FtueToLoadName,
                                            std::string_view FTUEpanelname);
  /// After the welcome.
  static void LoadBonusAndEnableCustomTeamScreen();

  /// Deletes what older players of that name have left on this device.
  static void PvPSetup();
  static void CheckFTUECurrentPosition();
  /// `FtueName`: of `PvPFTUEManager::kSteps`.
  static void ResumeFTUEFrom(std::string_view FtueName);

 private:
  void wake() override;
  /// His eleven cannot play: he makes another.
  static void GoToEditSquad();
};
