#pragma once

/// Decides and shows the result of a match. It only remembers that the match has ended.
class MatchSummary {
 public:
  static MatchSummary* ms;

  bool isMatchSummaryActive = false;

  void showMatchSummary() { isMatchSummaryActive = true; }
  void showTutorialComplete() { isMatchSummaryActive = true; }
};
inline MatchSummary* MatchSummary::ms = new MatchSummary;
