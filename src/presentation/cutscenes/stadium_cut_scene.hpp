#pragma once

#include <vector>

#include "engine/ui/widget.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

/// "STDM": a flight over the ground, with what there is to know about the match, and then about the day.
class StadiumCutScene : public CutSceneOf<StadiumCutScene, CutSceneCode::STDM> {
 public:
  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;
  bool onlyShows() const override { return true; }
  void OnReconnect(int playerno) override;
  void MpStartCutScene() override;
  void MpUpdateCutScene() override;
  void MpEndCutScene() override { EndCutScene(); }

  void SetDataInUI();
  /// Changes to a shot: 0 and 1 show the ground, 10 to 12 the pitch.
  void switchCam(int style);
  void updateCam(int style);
  void endTween() { object.hide(); }

 private:
  void start() override;

  void showSides();
  void showConditions();
  engine::Routine CutSceneEnd();
  engine::Routine WaitForScene();

  Widget& LiveEvent = widget<Widget>("LiveEvent");
  Widget& TodayCondition = widget<Widget>("TodayCondition");
  Text& Overs = widget<Text>("Overs");
  Text& wicketsAvailable = widget<Text>("wicketsAvailable");
  Text& Difficulty = widget<Text>("Difficulty");
  Text& StadiumName = widget<Text>("Stadium");
  Text& MatchType = widget<Text>("MatchType");
  Text& Weather = widget<Text>("Weather");
  Text& Pitch = widget<Text>("Pitch");
  Text& Temp = widget<Text>("Temp");
  Text& Rain = widget<Text>("Rain");
  Text& Humidity = widget<Text>("Humidity");
  Text& Wind = widget<Text>("Wind");
  // One on each of the two cards.
  std::vector<Image*> UserFlag = widgets<Image>("UserFlag");
  std::vector<Image*> OppFlag = widgets<Image>("OppFlag");
  std::vector<Text*> UserTeamName = widgets<Text>("UserTeamName");
  std::vector<Text*> oppTeamName = widgets<Text>("oppTeamName");

  engine::Ref<engine::Camera> camera;
  int cameraStyle = 0;
  float counter = 0;  // seconds since the start
  bool TransitionPlayed = false;
  bool CutSceneStarted = false;  // true once both devices have come here
  engine::RoutineHandle StartCutsceneCoroutine;
};
