#pragma once

#include "engine/component.hpp"

/// Starts a match without a menu: by the rules of the level career, with Australia's Test side against itself. It does
/// not count for the career: no energy is spent and no result is sent.
class GameStartTest : public engine::Component {
 public:
  void StartGame();

 private:
  void start() override;
};
