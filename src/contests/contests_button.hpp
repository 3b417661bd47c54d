#pragma once

#include "engine/component.hpp"

/// The main menu's button of the contests.
class ContestsButton : public engine::Component {
 public:
  void OnClickZCLButton();

 private:
  /// A button without an operation stays hidden.
  void wake() override;
  void start() override;
  void showNews();
};
