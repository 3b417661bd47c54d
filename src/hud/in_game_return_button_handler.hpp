#pragma once

/// What the back key does during a match: it closes what lies on top, or pauses.
class InGameReturnButtonHandler {
 public:
  static void UpdateHandler();
};
