#pragma once

/// Tells the analytics when the game is put aside and taken up again. It tells nothing yet.
class SessionStartEndCallScript {
 public:
  static SessionStartEndCallScript* instance;

  /// The break of a Test that is on the screen has been reported.
  bool isInningShown = false;
};
inline SessionStartEndCallScript* SessionStartEndCallScript::instance = new SessionStartEndCallScript;
