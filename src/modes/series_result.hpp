#pragma once

#include <string>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// What came of a series, over the menu's list until the player presses it away.
class SeriesResult : public engine::Component {
 public:
  struct Outcome {
    /// "YOU WON"
    std::string text;
    std::string seriesName;
    /// Name of the picture.
    std::string trophy;
    bool isWon = false;
    int tickets = 0;
  };

  static void open(const Outcome& outcome);
  void close();

 private:
  engine::ui::Text& seriesName = widget<engine::ui::Text>("seriesName");
  engine::ui::Text& matchResult = widget<engine::ui::Text>("matchResult");
  engine::ui::Text& ticketRewards = widget<engine::ui::Text>("ticketRewards");
  engine::ui::Image& trophyImage = widget<engine::ui::Image>("trophyImage");
  engine::ui::Widget& ImgReward = widget<engine::ui::Widget>("ImgReward");
  engine::ui::Widget& celebrationParticles = widget<engine::ui::Widget>("celebrationParticles");
};
