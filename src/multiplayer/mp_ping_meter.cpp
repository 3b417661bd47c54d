#include <algorithm>
#include <string>

#include "engine/component.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "engine/ui/widget.hpp"
#include "match/peer.hpp"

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

using Kova::Multiplayer::MPPingMeter;

ENGINE_COMPONENT(MPPingMeter)

void MPPingMeter::wake() { meter.hide(); }

void MPPingMeter::update() {
  const auto second = static_cast<std::int64_t>(engine::time::real());
  if (std::exchange(ticker, second) == second) return;
  const std::string ping = peer().ping();
  const bool isKnown = ping != "0";
  meter.setShown(isKnown);
  if (isKnown) showPing(std::stof(ping));
}

/// Full and green up to 75 ms, empty and red from 250 ms on.
void MPPingMeter::showPing(float milliseconds) {
  const float fill = 1 - std::clamp((milliseconds - 75) / 175, 0.0f, 1.0f);
  image.fill = fill;
  image.colour = {1 - fill, fill, 0, 1};
  pingTxt.text = std::to_string(std::lround(milliseconds));
}
