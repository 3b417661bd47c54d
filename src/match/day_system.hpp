#pragma once

/// Days and sessions of a Test, computed from the overs recorded so far. An innings' current over counts as recorded,
/// so that every change of innings adds one.
struct DaySystem {
  static constexpr int kDays = 5;

  /// The number of the over being bowled, counted over the whole match.
  static int oversRecorded();
  /// The number of the over in which the last ball was bowled.
  static int lastOver();
  /// Days played, as a fraction.
  static double getDay(int over = oversRecorded());
  /// The day of the match, from 1.
  static int getDayInt(int over = oversRecorded());
  /// The session of the day, 1 to 3.
  static int getSessionInt(int over = oversRecorded());
  // The overs after the one being bowled.
  static int oversRemainingInDay();
  static int oversRemainingInMatch();

  // True only between the last ball of the day or session and the next ball.
  static bool isDayOver();
  static bool isDayOver(int day);
  /// The session that has just ended, 1 to 3, or -1.
  static int isSessionOver(int over = oversRecorded());
};
