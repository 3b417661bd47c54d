#pragma once

#include "engine/component.hpp"

/// A match at once, without a menu: by the rules of the level career, Australia's Test side against itself. The mode
/// is not entered: no energy is spent and no result is sent.
class GameStartTest : public engine::Component {
 public:
  void StartGame();

 private:
  void start() override;
};
