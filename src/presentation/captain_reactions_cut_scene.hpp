#pragma once

/// The fielding captain's reaction to the last ball. Not built yet.
class CaptainReactionsCutScene {
 public:
  static CaptainReactionsCutScene* instance;

  /// 0 or 1 at any time, 2 after a miss, 3 after an appeal, 4 after some runs.
  int lastBallAction = 0;
};
inline CaptainReactionsCutScene* CaptainReactionsCutScene::instance = new CaptainReactionsCutScene;
