#pragma once

#include "engine/component.hpp"

/// The main menu's button of the contests.
class ContestsButton : public engine::Component {
 public:
  void OnClickZCLButton();

 private:
  /// Removes the button's action where there are no contests, which hides the button.
  void wake() override;
  void start() override;
  void showNews();
};
