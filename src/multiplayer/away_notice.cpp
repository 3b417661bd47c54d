#include "multiplayer/away_notice.hpp"

#include "hud/side_elements.hpp"
#include "multiplayer/mp_player_ready_status.hpp"

namespace Kova::Multiplayer {

void AwayNotice::show(std::string_view message, float seconds) {
  time_ = engine::time::Hold("somebody is away");  // always a new one, because a change of scenes ends all of them
  say(message);
  if (auto* strip = MPPlayerReadyStatus::shown()) strip->StartDisconnectTimer(seconds, {});
}

void AwayNotice::say(std::string_view message) const {
  if (CustomPopUp::instance) CustomPopUp::instance->show(500, height_, 0, -53, message, true);
}

void AwayNotice::giveWayToQuestion() {
  time_ = engine::time::Hold("somebody is away");
  if (CustomPopUp::instance) CustomPopUp::instance->hide();
  if (auto* strip = MPPlayerReadyStatus::shown()) strip->StopDisconnectTimer();
}

void AwayNotice::end() {
  if (!time_) return;
  giveWayToQuestion();
  time_.release();
}

}  // namespace Kova::Multiplayer
