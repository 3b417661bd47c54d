#pragma once

#include "engine/component.hpp"
#include "engine/event.hpp"

/// Asks whether the player really wants to leave the game.
class OnExitClick : public engine::Component {
 public:
  static engine::Ref<OnExitClick> instance;

  engine::Object& ExitPanel = anchor("exitPanel");
  engine::Event<> OnYesClicked, OnNoClicked;

  void OnExitClicked();
  void onYesClicked();
  void onNoClicked();
  void onRewardClick() {}

 private:
  void wake() override { instance = this; }
  void start() override { ExitPanel.hide(); }
};
