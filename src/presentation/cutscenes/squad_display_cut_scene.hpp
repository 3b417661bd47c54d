#pragma once

#include <string_view>
#include <vector>

#include "engine/ui/widget.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

class Team;

/// One player's row in the squads.
class SquadDisplayItem : public engine::Component {
 public:
  void SetUI(std::string_view name, bool isRightHanded, int bowling, int batting, const engine::ui::Sprite& icon,
             bool isKeeper, bool isCaptain);

 private:
  engine::ui::Text& playerName = widget<engine::ui::Text>("playerName");
  engine::ui::Text& hand = widget<engine::ui::Text>("hand");
  engine::ui::Text& bowlingSkill = widget<engine::ui::Text>("bowlingSkill");
  engine::ui::Text& battingSkill = widget<engine::ui::Text>("battingSkill");
  engine::ui::Image& role = widget<engine::ui::Image>("role");
};

/// "SD": shows the user's eleven for three seconds, and then the other one.
class SquadDisplayCutScene : public CutSceneOf<SquadDisplayCutScene, CutSceneCode::SD> {
 public:
  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;
  bool onlyShows() const override { return true; }
  void MpStartCutScene() override { awaitPeer(); }
  void MpUpdateCutScene() override { updateWithPeer(squadScreen.isShown()); }
  void MpEndCutScene() override { EndCutScene(); }

  void RefreshUI(const Team& selectedTeam);
  void DestroyOldELements();
  void HideUI() { squadScreen.hide(); }

 private:
  void wake() override;

  engine::ui::Widget& squadScreen = widget<engine::ui::Widget>("squadScreen");
  engine::ui::Image& coutryFlag = widget<engine::ui::Image>("coutryFlag");
  engine::ui::Text& countryName = widget<engine::ui::Text>("countryName");
  engine::ui::Widget& sdlayout = widget<engine::ui::Widget>("sdlayout");

  std::vector<SquadDisplayItem*> sdItems;
  float counter = 0;  // seconds for which the squad has been shown
  bool shownOpponentSquad = false;
};
