#pragma once

#include "engine/single.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

class Player;

/// Cutscenes in which a side talks about whether to have a ruling on leg before wicket reviewed.
namespace DRS {

/// Gathers some players, asks their side, and starts the replay that shows the review if the side wants it.
class ReviewCutscene : public CutScene {
 public:
  /// True while this cutscene is on the screen. The prompt's countdown runs only then.
  bool isCutsceneVisible = false;
  /// True once the computer has made up its mind.
  bool AIdecisionDone = false;

  /// Returns the review cutscene on the screen, or null if nobody is asked.
  static ReviewCutscene* visible();

  void StartCutScene() override;
  void EndCutScene() override;
  void resetCutscene() override;

  // The user's answer. It counts only while the user is asked.
  void onYesButtonClickListner();
  void onNoButtonClickListner();
  /// Shows a video that gives a side without reviews another one.
  void rewardedDRS();
  void callback_rewardedDRS();
  void alertForNoInternet();
  /// Lets the match go on if it stands still, and declines the review.
  void backButton();

 protected:
  ReviewCutscene(CutSceneCode code, float askingTime) : asking(askingTime) { name = nameOf(code); }

  virtual engine::Object& cam() const = 0;
  /// Makes the players stop and come together.
  virtual void gather() = 0;
  /// Called when the computer's side has talked enough.
  virtual void decide() {}
  /// Returns the player who asks the umpire.
  virtual Player& spokesman() const = 0;
  virtual void goBack() {}

  float elapsedTime = 0;

 private:
  engine::Routine review();
  engine::Routine earned();
  void tellWhyNoVideo();
  void leave();

  const float asking;  // seconds
  engine::RoutineHandle running;
};

/// "DRBT": the batsmen may review that one of them is out.
class DRSBatsmanCutscene : public engine::Single<DRSBatsmanCutscene, ReviewCutscene> {
 public:
  DRSBatsmanCutscene() : Single(CutSceneCode::DRBT, 2.857143f) {}

  /// Lets the two batsmen walk towards each other.
  void UpdateCutScene() override;
  void EndCutScene() override;

 private:
  engine::Object& cam() const override;
  void gather() override;
  Player& spokesman() const override;
  void goBack() override;
};

/// "DRBL": captain, keeper and bowler may review that the batsman is not out.
class DRSBowlingCutscene : public engine::Single<DRSBowlingCutscene, ReviewCutscene> {
 public:
  DRSBowlingCutscene() : Single(CutSceneCode::DRBL, 3.4285717f) {}

  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;

 private:
  engine::Object& cam() const override;
  void gather() override;
  void decide() override;
  Player& spokesman() const override { return *captain; }

  engine::Ref<Player> wk, bowler, captain;
};

}  // namespace DRS
