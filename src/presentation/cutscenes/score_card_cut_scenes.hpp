#pragma once

#include "presentation/cutscenes/cut_scene.hpp"

class ScoreCard;

/// A scorecard between two overs, or before an innings. It stays until its next button is pressed.
class ScoreCardCutScene : public CutScene {
 public:
  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;
  void MpStartCutScene() override { awaitPeer(); }
  void MpUpdateCutScene() override;
  void MpEndCutScene() override { closeWithPeer(); }

 protected:
  ScoreCardCutScene();

 private:
  virtual ScoreCard& card() const = 0;
  bool isSkipped() const;

  float watched = 0;  // seconds on the screen, in a match that is only watched
};

/// "BTSC": the scorecard of the side that bats.
class BattingScoreCardCutScene : public CutSceneOf<BattingScoreCardCutScene, CutSceneCode::BTSC, ScoreCardCutScene> {
 private:
  ScoreCard& card() const override;
};

/// "BLSC": the scorecard of the side that bowls.
class BowlingScorecardCutScene : public CutSceneOf<BowlingScorecardCutScene, CutSceneCode::BLSC, ScoreCardCutScene> {
 private:
  ScoreCard& card() const override;
};
