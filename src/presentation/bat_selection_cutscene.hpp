#pragma once

#include <string>

/// Lets the batting side choose who comes in. Not built yet.
class BatSelectionCutscene {
 public:
  static BatSelectionCutscene* instance;

  std::string instruction;
};
inline BatSelectionCutscene* BatSelectionCutscene::instance = new BatSelectionCutscene;
