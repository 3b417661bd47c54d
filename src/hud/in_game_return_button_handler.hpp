#pragma once

/// What the back key does during a match; nothing yet.
class InGameReturnButtonHandler {
 public:
  static void UpdateHandler() {}
};
