#pragma once

#include <string>

#include "core/config/config.hpp"

/// Settings for menus, updates and the tutorial.
struct ShellConfig : Config<ShellConfig> {
  /// Layout of the main menu's buttons; see `QxAppConfig::defaultmenuButtonsConfig`.
  std::string menuBtnsConfig;
  std::string defaultYourTeam = "IND";
  std::string defaultOpptTeam = "PAK";
  bool allowPlayWithoutNet = false;
  bool allowToPlayWithoutNetSplash = false;

  bool optionalUpdate = false;
  bool forceUpdate = false;
  std::string updateHeading = "UPDATE AVAILABLE";
  std::string updateMsg = "We've improved Kova Cricket!\nUPDATE NOW to play Kova Cash League!";

  bool directTutorial = false;
  bool optionalTutorial = false;
  bool forceTutorial = false;
  std::string tutorialMsg = "Would you like to play Tutorial ?";

  bool enableQuizByte = false;
  bool enableQuizlark = true;
  bool enableCareerMode = true;
  bool enableDailyLoginBonus = true;

  FIELDS(menuBtnsConfig, defaultYourTeam, defaultOpptTeam, allowPlayWithoutNet, allowToPlayWithoutNetSplash,
         optionalUpdate, forceUpdate, updateHeading, updateMsg, directTutorial, optionalTutorial, forceTutorial,
         tutorialMsg, enableQuizByte, enableQuizlark, enableCareerMode, enableDailyLoginBonus)

  ShellConfig();
};
