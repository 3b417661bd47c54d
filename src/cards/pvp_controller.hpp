#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

class Player;

/// A developer's panel that tries other figures on the cards of the two cricketers in play. The player's own cards stay
/// as they are.
class PvpController : public engine::Component {
 public:
  /// Opens the panel, or closes it if it is open.
  void open() { panel.setShown(!panel.isShown()); }
  void ChangeBatsmanCardAndInfo();
  void ChangeBowlerCardAndInfo();

 private:
  struct Figure {
    engine::ui::Slider& slider;
    Text& chosen;
    Text& current;

    Figure(const PvpController& panel, const char* name);
    float take();
  };

  void change(Player* player);

  Widget& panel = widget<Widget>("panel");
  Figure battingAccuracy{*this, "battingAccuracy"}, shotPower{*this, "shotPower"};
  Figure bowlingAccuracy{*this, "bowlingAccuracy"}, bowlingSpeed{*this, "bowlingSpeed"};
  Figure bowlingTurn{*this, "bowlingTurn"};
};
