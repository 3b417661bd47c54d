#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

class Innings;
class Team;

/// An innings on the pause screen: its score and its run rates. The one in play is the brighter of two.
class Table4x2InPause : public engine::Component {
 public:
  /// Shows an innings, or without `realData` the invented one that set a chase's target.
  void update(const Innings& innings, bool realData);

 private:
  using engine::Component::update;

  void showSide(const Team& side, bool isInPlay);

  engine::ui::Image& flag = widget<engine::ui::Image>("flag");
  engine::ui::Widget& flagBG = widget<engine::ui::Widget>("flagBG");
  Text& headingText = widget<Text>("headingText");
  /// In a side's second innings, the total of its first one.
  Text& firstTotal = widget<Text>("firstTotal");
  Text& scoreText = widget<Text>("scoreText");
  Text& overText = widget<Text>("overText");
  Text& cRunRateText = widget<Text>("cRunRateText");
  Text& rRunRateText = widget<Text>("rRunRateText");
};
