#pragma once

#include "engine/global.hpp"

/// The panel beside the run buttons, with the boosts that are left.
class InGameIAPElements {
 public:
  static inline engine::Global<InGameIAPElements> instance;

  bool showRunPanel() const { return runPanel; }
  void setShowRunPanel(bool show) { runPanel = show; }
  void refreshIAPInventoryText() {}

 private:
  bool runPanel = false;
};
