#pragma once

#include "presentation/cutscenes/field_cut_scene.hpp"

class Player;

/// "BTIN": the new batsman walks in.
class WalkinBatsmanCutScene : public CutSceneOf<WalkinBatsmanCutScene, CutSceneCode::BTIN, FieldCutScene> {
 public:
  engine::Ref<Player> playerNew;
  float duration = 4;
  int camStyle = 4;  // 4 or 6

  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;
  void MpStartCutScene() override { awaitPeer(); }
  void MpUpdateCutScene() override { updateWithPeer(); }
  void MpEndCutScene() override { endWithPeer(); }

  void createPlayers();
  void camUpdate(int style);

 private:
  float speed = 0, counter = 0;  // the batsman's pace, and the seconds since he set off again after his practice stroke
};

/// "BTOT": the dismissed batsman walks off, while a card shows what he has scored.
class WalkoutBatsmanCutScene : public CutSceneOf<WalkoutBatsmanCutScene, CutSceneCode::BTOT, FieldCutScene> {
 public:
  engine::Ref<Player> PlayerOut;
  float duration = 3;
  int camStyle = 1;  // 1 to 3

  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;

  void createPlayers();
  void camUpdate(int style);

 private:
  void showCard() const;
};
