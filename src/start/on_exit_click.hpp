#pragma once

#include "engine/event.hpp"
#include "engine/single.hpp"

/// Asks whether the player really wants to leave the game.
class OnExitClick : public engine::Single<OnExitClick> {
 public:
  engine::Object& ExitPanel = anchor("exitPanel");
  engine::Event<> OnYesClicked, OnNoClicked;

  void OnExitClicked();
  void onYesClicked();
  void onNoClicked();
  void onRewardClick() {}

 private:
  void start() override { ExitPanel.hide(); }
};
