#pragma once

/// The captains' questions whether to have a ruling reviewed. They are never put.
namespace DRS {

class DRSBatsmanCutscene {
 public:
  static DRSBatsmanCutscene* instance;

  bool isCutsceneVisible = false;
  bool AIdecisionDone = false;
  bool isPanelUnable = false;
};
inline DRSBatsmanCutscene* DRSBatsmanCutscene::instance = new DRSBatsmanCutscene;

class DRSBowlingCutscene {
 public:
  static DRSBowlingCutscene* instance;

  bool isCutsceneVisible = false;
  bool AIdecisionDone = false;
};
inline DRSBowlingCutscene* DRSBowlingCutscene::instance = new DRSBowlingCutscene;

}  // namespace DRS
