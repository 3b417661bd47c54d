#pragma once

#include "engine/single.hpp"
#include "presentation/cutscenes/field_cut_scene.hpp"

class Player;

/// What the close-ups of a new batsman and of a new bowler share: a card that goes after some seconds or at a tap.
class PlayerStatsCutScene : public FieldCutScene {
 public:
  int cameraStyle = 0;  // that of the last one

  void UpdateCutScene() override;
  void MpStartCutScene() override { awaitPeer(); }
  void MpUpdateCutScene() override { updateWithPeer(); }
  void MpEndCutScene() override { endWithPeer(); }

 protected:
  struct Timing {
    float tapSetsTo, lasts;  // seconds
  };
  virtual Timing timing(bool realtime) const = 0;
  virtual void updateCam(float moved) = 0;
  /// Where a close-up is disabled: name and kind of a new player, once in a match.
  engine::Routine ShowMiniStatsPanel(const Player& player, bool bats, float shownFor);

  engine::quat turnBefore = engine::kNoTurn;  // he shows himself to the camera
};

/// "BTST": the striker before his first ball.
class CurrentBatsmanStatsCutScene : public engine::Single<CurrentBatsmanStatsCutScene, PlayerStatsCutScene> {
 public:
  void StartCutScene() override;
  void EndCutScene() override;
  void ExecuteFunctionalPart() override;

  /// A batsman's card; only before his first ball.
  static void loadStrikerstats(const Player& player);

 private:
  void wake() override;
  Timing timing(bool realtime) const override;
  void updateCam(float moved) override;
  engine::vec3 spot(float moved) const;

  engine::Ref<Player> batsman;
};

/// "BLST": the bowler before his first ball.
class CurrentBolwerStatsCutScene : public engine::Single<CurrentBolwerStatsCutScene, PlayerStatsCutScene> {
 public:
  void StartCutScene() override;
  void EndCutScene() override;
  void ExecuteFunctionalPart() override;

  void LoadBowlerStats() const;

 private:
  void wake() override;
  Timing timing(bool realtime) const override;
  void updateCam(float moved) override;

  engine::Ref<Player> bowler;
};
