#pragma once

#include <string_view>
#include <vector>

class MatchSummary;
enum class GameModes : int;

/// A way of playing that outlasts one match: a tournament, a tour, a championship, a career. Each mode keeps one such
/// object beside its own code, as a static; the match asks the one in play and never which it is. A match that belongs
/// to none, as a quick one, has what stands here.
class PlayedMode {
 public:
  PlayedMode();
  virtual ~PlayedMode();
  PlayedMode(const PlayedMode&) = delete;

  /// None while a plain match is played.
  static PlayedMode* inPlay();
  /// In the order of their numbers in `GameModes`.
  static const std::vector<PlayedMode*>& all();
  /// Begins this mode and ends every other, so that all who ask find the same one.
  void enter();

  virtual GameModes number() const = 0;
  virtual bool isInPlay() const = 0;
  virtual void setInPlay(bool inPlay) = 0;

  /// The match is decided: keeps the result, and shows the summary or a screen in its place.
  virtual void matchDecided(MatchSummary& summary);
  /// What the places of advertisements end with while it is played: "_Tour".
  virtual std::string_view adSuffix() const { return {}; }
  /// Starts the match that the menu has set up; false where the menu is to start it itself.
  virtual bool startMatch() { return false; }
  /// The menu is back after a match: opens the mode's own screen.
  virtual void reopen() {}
  /// A match of its was left from the pause screen.
  virtual void matchLeft() {}
};
