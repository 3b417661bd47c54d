#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

namespace Kova::Multiplayer {

/// Shows the ping: how long a message takes to the opponent and back.
class MPPingMeter : public engine::Component {
  void wake() override;
  void update() override;
  void showPing(float milliseconds);

  Widget& meter = widget<Widget>("meter");
  Image& image = widget<Image>("pingImage");
  Text& pingTxt = widget<Text>("pingTxt");
  /// The second in which the meter was updated last.
  std::int64_t ticker = -1;
};

}  // namespace Kova::Multiplayer
