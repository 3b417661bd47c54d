#pragma once

/// Offers another wicket at the end of an innings. Never made.
class EarnWicketScreen {
 public:
  static EarnWicketScreen* instance;

  bool isVisible = false;

  bool canUserEarnWickets() const { return false; }
  void show() {}
};
inline EarnWicketScreen* EarnWicketScreen::instance = new EarnWicketScreen;
