#pragma once

/// The screens of the live events. There are none yet.
class LiveEventsUI {
 public:
  static inline LiveEventsUI* instance = nullptr;

  void GenerateEvents() {}
  /// To the matches of the series that was played.
  void BackFromGame() {}
};
