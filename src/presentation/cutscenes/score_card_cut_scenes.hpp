#pragma once

#include "engine/single.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

class ScoreCard;

/// A scorecard between two overs, or before an innings. It stays until its next button is pressed.
class ScoreCardCutScene : public CutScene {
 public:
  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;
  void ExecuteFunctionalPart() override { markShownAndEnded(); }
  void MpStartCutScene() override;
  void MpUpdateCutScene() override;
  void MpEndCutScene() override;

 protected:
  void publishAs(CutSceneCode code);

 private:
  virtual ScoreCard& card() const = 0;
  bool isSkipped() const;

  float watched = 0;  // seconds on the screen, in a match that is only watched
};

/// "BTSC": the scorecard of the side that bats.
class BattingScoreCardCutScene : public engine::Single<BattingScoreCardCutScene, ScoreCardCutScene> {
 private:
  void wake() override;
  ScoreCard& card() const override;
};

/// "BLSC": the scorecard of the side that bowls.
class BowlingScorecardCutScene : public engine::Single<BowlingScorecardCutScene, ScoreCardCutScene> {
 private:
  void wake() override;
  ScoreCard& card() const override;
};
