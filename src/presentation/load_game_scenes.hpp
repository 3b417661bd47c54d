#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// The hub of the match's scene: what cutscenes and panels ask to be done around them.
class LoadGameScenes : public engine::Component {
 public:
  static engine::Ref<LoadGameScenes> instance;

  // Behind the flags of a realtime match.
  engine::ui::Colour mpYourTeamBgColor = engine::ui::rgba(47, 107, 255);
  engine::ui::Colour mpOppoTeamBgColor = engine::ui::rgba(236, 59, 74);

  // The panel in which the batsmen are chosen.
  engine::ui::Text& yourTeamName = widget<engine::ui::Text>("yourTeamName");
  engine::ui::Image& yourTeamFlag = widget<engine::ui::Image>("yourTeamFlag");
  engine::ui::Widget& countryImageBg = widget<engine::ui::Widget>("countryImageBg");
  engine::ui::Button& battinsSelectionNextBtn = widget<engine::ui::Button>("battinsSelectionNextBtn");

  // The ground.
  engine::Ref<engine::Object> parentStd;
  engine::Ref<engine::Object> selectedStadium;

  void loadBattingSquadSelection();
  /// Closes the panel once there are a striker and a non-striker.
  void battingSquadGone();
  void loadbattingTeamSheet();
  void loadbowlingTeamSheet();

  /// One frame of the cutscenes that show figures.
  void Update2() {}

 private:
  void wake() override { instance = this; }
  void start() override;
  void makeGround();
};
