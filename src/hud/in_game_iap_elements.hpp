#pragma once

/// The panel beside the run buttons, with the boosts that are left.
class InGameIAPElements {
 public:
  static InGameIAPElements* instance;

  bool showRunPanel() const { return runPanel; }
  void setShowRunPanel(bool show) { runPanel = show; }
  void refreshIAPInventoryText() {}

 private:
  bool runPanel = false;
};
inline InGameIAPElements* InGameIAPElements::instance = new InGameIAPElements;
