#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

namespace engine {
class Camera;
}
class Player;
class Team;

/// "NA": both elevens and the umpires in a row, the anthem of either side, and a name for every singing face.
class NationalAnthemCutScene : public engine::Single<NationalAnthemCutScene, CutScene> {
 public:
  engine::vec3 startPos{-13.05f, 0, -33.51f};
  engine::vec3 lineDirection{1, 0, 0};
  float distancePlayerToPlayer = 1;
  float distanceUmpToPlayer = 2;

  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;
  void resetCutscene() override;
  void ExecuteFunctionalPart() override { markShownAndEnded(); }
  bool onlyShows() const override { return true; }

  void PopulatePlayersAndUmpires();
  void SetUpCamera();
  void UpdateCamera();
  void SetUpGraphic();
  void UpdateNameGraphic();

 private:
  using Players = std::vector<engine::Ref<Player>>;

  void wake() override;
  void start() override;
  void destroyed() override;

  void lineUp(Player& player, engine::vec3 place);
  void standBack(const Players& side, const Player* captain);
  /// Everybody of a side: 1 listens, 2 has his hand on his heart, 3 sings.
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
  Players team1Players, team2Players;  // those who bat first
  float duration = 0;                  // of the anthem that is played
  float counter = 0;                   // seconds of it
  bool firstEnded = false;

  int currStyle = 0;
  float shotsBegan = 0;  // when the first shot was taken, for the last time

  // The caption.
  int currName = 0;
  bool appearing = false, disappearing = false;
  float counter2 = 0;            // since it began to come or go
  engine::vec3 captionPlace{0};  // over the row
};

/// Marks where the anthem is heard.
class NationalAnthemAudio : public engine::Component {};
