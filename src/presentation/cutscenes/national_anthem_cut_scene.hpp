#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/controls.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

namespace engine {
class Camera;
}
class Player;
class Team;

/// "NA": both elevens and the umpires stand in a row, the anthem of either side is heard, and every singing player is
/// named.
class NationalAnthemCutScene : public CutSceneOf<NationalAnthemCutScene, CutSceneCode::NA> {
 public:
  engine::vec3 startPos{-13.05f, 0, -33.51f};
  engine::vec3 lineDirection{1, 0, 0};
  float distancePlayerToPlayer = 1;
  float distanceUmpToPlayer = 2;

  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;
  void resetCutscene() override;
  bool onlyShows() const override { return true; }

  void PopulatePlayersAndUmpires();
  void SetUpCamera();
  void UpdateCamera();
  void SetUpGraphic();
  void UpdateNameGraphic();

 private:
  using Players = std::vector<engine::Ref<Player>>;

  void start() override;
  void destroyed() override;

  void lineUp(Player& player, engine::vec3 place);
  void standBack(const Players& side, const Player* captain);
  /// Lets all players of a side sing or listen. The animator's values: 1 listens, 2 has his hand on his heart, 3 sings.
  /// `alike`: everybody sings.
  void sing(const Players& side, bool sings, bool alike = false);
  void playAnthem(const Team& side);
  void showName(Player& player);
  bool isSideB() const { return firstEnded; }

  engine::ui::Widget& screen = widget<engine::ui::Widget>("anthemScreen");
  engine::ui::Widget& namePanel = widget<engine::ui::Widget>("namePanel");
  engine::ui::Text& nameText = widget<engine::ui::Text>("nameText");
  engine::ui::Text& roletext = widget<engine::ui::Text>("roletext");
  engine::ui::Text& countryText = widget<engine::ui::Text>("countryText");
  engine::ui::Image& countryImage = widget<engine::ui::Image>("countryImage");
  engine::ui::Text& captainText = widget<engine::ui::Text>("captainText");

  engine::Ref<engine::Camera> cam;
  Players team1Players, team2Players;  // `team1Players` bat first
  float duration = 0;                  // seconds that the current anthem lasts
  float counter = 0;                   // seconds of it that have passed
  bool firstEnded = false;

  int currStyle = 0;
  float shotsBegan = 0;  // value of `counter` when the shots last began anew

  // The caption with a player's name.
  int currName = 0;
  bool appearing = false, disappearing = false;
  float counter2 = 0;            // seconds since it began to appear or disappear
  engine::vec3 captionPlace{0};  // place over the row of players
};

/// Marks where the anthem is heard.
class NationalAnthemAudio : public engine::Component {};
