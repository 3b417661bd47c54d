#pragma once

#include <functional>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "told_book.hpp"

class Innings;
class Match;
class Team;

namespace nets::told {

/// One text that can be read now.
struct Line {
  std::string place;  // the screen and the widget: "game_hud/score"
  std::string text;   // in capitals, without tags and spare blanks
  const void* group;  // what it lies in: the texts of a row share one
  std::string row;    // the name of that
};

/// All texts that can be read on the screens, in drawing order.
class Page {
 public:
  Page();

  const std::vector<Line>& lines() const { return lines_; }
  /// The text at this place; empty if none can be read there.
  std::string_view at(std::string_view place) const;
  std::vector<std::string_view> allAt(std::string_view place) const;
  /// The last text at this place before a line: what stands above it, or to its left.
  std::string_view above(const Line& line, std::string_view place) const;
  /// The texts that lie in the same row, in their order.
  std::vector<std::string_view> besides(const Line& line) const;

 private:
  std::vector<Line> lines_;
};

/// What the rules for boards may look at: the page itself, and the match as its balls tell it.
struct View {
  const Page& page;
  const Match& match;
  const Innings& innings;
  std::span<const Book> books;  // of all innings that have begun

  const Book& book() const;  // of the innings in play
  bool isTest() const;
  bool isChase() const;
  /// The runs with which the batting side wins.
  int target() const;
  int need() const;
  /// By how many runs the batting side leads, over all innings.
  int lead() const;
  int ballsLeft() const;
};

/// A text that stands on the screen for as long as it is true.
struct Board {
  std::string_view place;  // "*/score" stands for all places that end so
  std::string_view says;   // for the reader
  /// What may stand there; empty if nothing may. Nothing to judge: the text itself.
  std::vector<std::string> (*truths)(const View& view, const Line& line);
  float within = 0.5f;  // seconds until it must be true
};

std::span<const Board> boards();

/// Holds all that stands on the screens against the balls, again and again: a score that is right when it appears may
/// be wrong later.
class Boards {
 public:
  /// Told of each false text once.
  explicit Boards(std::function<void(std::string what, std::string example)> blame) : blame_(std::move(blame)) {}

  void read(const Page& page);

 private:
  struct Doubt {
    double since = 0;
    std::string text;
    bool isBlamed = false;
  };
  const std::vector<Book>& books();

  std::function<void(std::string, std::string)> blame_;
  std::map<std::string, Doubt> doubts_;
  std::vector<Book> books_;
  std::pair<std::size_t, const void*> counted_;  // how many balls `books_` has, and the last over
};

}  // namespace nets::told
