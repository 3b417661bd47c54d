#include "multiplayer/mp_ping_meter.hpp"

#include <algorithm>
#include <string>

#include "engine/text.hpp"
#include "engine/time.hpp"
#include "match/peer.hpp"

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
