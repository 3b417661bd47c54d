#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

class Innings;
class Team;

/// A city's side is known by its short name.
const std::string& nameOnCard(const Team& team);

/// The small scorecard of one innings: the side and its score, and three rows of a batsman and a bowler.
///
/// An innings that has not started says so; without real data it shows the pretended one that set a chase's target.
class Table4x2 : public engine::Component {
 public:
  /// In a Test: -1 is the current session or day.
  void update(const Innings& innings, bool realData, int session = -1, int day = -1);
  /// The pretended innings of a chase.
  void showFake(const Team& batting, const Team& bowling);
  /// A side that has not batted yet.
  void showYetToPlay(const Team& batting, const Team& bowling);

 protected:
  using Row = std::array<std::string, 4>;

  /// The match's summary says more: balls faced, and a side's first innings.
  explicit Table4x2(bool atMatchEnd) : atMatchEnd_(atMatchEnd) {}

  engine::ui::Text& score = widget<engine::ui::Text>("score");

 private:
  using engine::Component::update;

  void showFigures(const Innings& innings);
  std::string scoreOf(const Innings& innings) const;
  std::string shown(const std::string& name) const;
  void setRow(std::size_t index, const Row& texts);

  bool atMatchEnd_;
  engine::ui::Image& flag = widget<engine::ui::Image>("flag");
  engine::ui::Text& teamName = widget<engine::ui::Text>("teamName");
  engine::ui::Text& dayAndSession = widget<engine::ui::Text>("dayAndSession");
  /// Twelve, row by row.
  std::vector<engine::ui::Text*> cells = widgets<engine::ui::Text>("cell");
};

class Table4x2InInningSummary : public Table4x2 {
 public:
  Table4x2InInningSummary() : Table4x2(false) {}
};
class Table4x3TargetSummary : public Table4x2 {
 public:
  Table4x3TargetSummary() : Table4x2(false) {}
  /// The pretended innings; its overs are a mere number.
  void updateFakeData(const Team& batting, const Team& bowling);
};
class Table4x2InMatchSummary : public Table4x2 {
 public:
  Table4x2InMatchSummary() : Table4x2(true) {}
};
