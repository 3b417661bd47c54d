// The bowling screen in a realtime match: the bowler's steps go to the other device, and he has 20 seconds for them.
#include <algorithm>

#include "ballplay/bounce_at.hpp"
#include "ballplay/bowler_manager.hpp"
#include "ballplay/bowling_control_ui_handler.hpp"
#include "engine/random.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "engine/ui/tween.hpp"
#include "fielding/field_view.hpp"
#include "fielding/player.hpp"
#include "hud/game_hud.hpp"
#include "match/peer.hpp"
#include "match/player_data.hpp"
#include "teams/player_info.hpp"

using engine::vec3;
using namespace Kova::Core::BowlingSystem;
using Kova::Multiplayer::MPRealtimeBallInfo;
using Step = Peer::BowlersStep;
namespace text = engine::text;

namespace {

// The two step limits add up to 12 of the 20 seconds, so the automatic choices fall within the
// time for the whole ball.
constexpr float kForAll = 20, kForDelivery = 7, kForSwing = 5;
// Seconds between two sent marker places, so at most three go out each second.
constexpr float kBetweenPlaces = 1.0f / 3;

void stopHudTimer() {
  GameHUD& hud = *GameHUD::instance;
  hud.isBowlerTimerRunning = false;
  if (hud.currentBowlingSideUser) hud.currentBowlingSideUser->fill = 0;
}

/// A finite number from the peer, within what makes sense on a screen or a pitch.
std::optional<float> numberFrom(std::string_view sent) {
  // The finite test is needed besides the range test: a NaN compares false with 1000 and would
  // pass as a good number. Values of exactly 1000 to either side still pass.
  const auto value = text::toNumber(sent);
  if (!value || !std::isfinite(*value) || std::abs(*value) > 1000) return std::nullopt;
  return static_cast<float>(*value);
}

}  // namespace

// The bowling side.

void BowlingControlUIHandler::startTimeLimits() {
  peer().limitTime(kForAll, {});
  peer().limitStep(kForDelivery, [this] { chooseDeliveryInTime(); });
  GameHUD::instance->StartTimer(true, kForAll);
}

// The step limit can run out after the bowler has already chosen, so a random delivery is taken
// only while isDeliverSelected is false. MoveToStage2 then sends it on as if it had been tapped.
void BowlingControlUIHandler::chooseDeliveryInTime() {
  if (!isDeliverSelected)
    MoveToStage2(
        engine::matchRandom().pick(BowlerManager::bm->currentBowler->data->info->bowlerAbility->deliveryTypes));
  peer().limitStep(kForSwing, [this] { chooseSwingInTime(); });
}

void BowlingControlUIHandler::chooseSwingInTime() {
  // A slider starts at its least value, or in the middle of its range for a leg-off ball, which is
  // 0 for a range such as -2 to 2. swingMeter stops being touchable at the release, so a finished
  // choice is left alone, and a straight ball has no slider at all.
  const bool isUntouched = selectedSlider && swingMeter.touchable &&
                           (selectedSlider->value() == 0 || selectedSlider->value() == selectedSlider->least);
  if (isUntouched) {
    selectedSlider->setValue(engine::matchRandom().range(selectedSlider->least, selectedSlider->most));
    // Ends the step just as a finger would: the slider is locked, the speed marker starts and the
    // value goes to the peer.
    OnSwingPointerUp();
  }
  peer().limitStep(0, [this] {
    BounceAt::bt->showPointer();
    OnClickOk();
  });
}

// OnClickOk calls this once the marker has stopped, so the offset sent is the final one. Here the
// run-up is not started, as it is outside a realtime match.
void BowlingControlUIHandler::stopTimeLimits() {
  stopHudTimer();
  peer().limitStep(0, {});
  FieldView::instance->isFieldChangingLocked = true;  // the other side's batsmen face this one
  peer().SendNextBallInfo(buI);
  peer().tellBowlersStep(Step::speed, text::number(speedMarker.offset.x));
}

void BowlingControlUIHandler::sendDelivery(SliderType slider) {
  if (!isMPMode) return;
  // The green zone is drawn at random on this device, so the other one can only show the same bar
  // if its place and width are sent. The cast loses nothing, since the place is drawn as a whole
  // number.
  const MPRealtimeBallInfo info{static_cast<int>(ballDelivery), selectedDelivery.text,
                                static_cast<int>(greenZone.offset.x), static_cast<int>(slider), greenZone.size.x};
  peer().tellBowlersStep(Step::delivery, engine::json::write(info));
}

void BowlingControlUIHandler::sendSwing() {
  if (selectedSlider) peer().tellBowlersStep(Step::swing, text::number(selectedSlider->value()));
}

void BowlingControlUIHandler::sendMarkerPlace() {
  timesinceLastUpdate += engine::time::delta();
  if (timesinceLastUpdate < kBetweenPlaces) return;
  timesinceLastUpdate = 0;
  // Height is left out; SetBallBounceMarker splits at the comma and uses its own bouncePos.y.
  peer().tellBowlersStep(Step::place, text::number(bouncePos.x) + "," + text::number(bouncePos.z));
}

// The batting side sees what the bowler does.

void BowlingControlUIHandler::showWaitingForBowler() {
  GameHUD::instance->StartTimer(true, kForAll);
  joystickControls.show();
  deliveriesHolder.hide();
  lock(bowlingJoystcik, 0.8f);
  lock(swingMeter, 1);
  lock(speedMeter, 0.7f);
  selectedDelivery.text = "Waiting for bowler input..";
  swingBall.show();
  engine::ui::play(swingBall, "BallBounce");
  okButton.hide();
}

void BowlingControlUIHandler::UpdateBattingClientBowlingUI(const std::string& ballInfoText) {
  MPRealtimeBallInfo info;
  // Everything is checked before anything changes, so a bad message leaves the screen as it was.
  // The bounds on BD matter most, because it becomes an index into ballDeliveries.
  const bool isSound = engine::json::read(info, ballInfoText) && info.BD >= 0 &&
                       info.BD < Kova::Core::Common::kBallDeliveries && info.turnSide >= 0 &&
                       info.greenMarkerXPos >= 0 && info.greenMarkerXPos <= 220 && info.greenzoneWidth > 0 &&
                       info.greenzoneWidth <= 220;
  if (!isSound) return;
  ballDelivery = static_cast<BallDelivery>(info.BD);
  const BallInputs& entry = BallPathV2::ballDeliveries[ballDelivery];
  engine::ui::endMovement(swingBall);
  swingBall.hide();
  if (const auto before = std::exchange(selectedSlider, nullptr)) before->hide();
  speedMeter.opacity = 0.8f;
  selectedDelivery.text = info.deliveryName;
  greenZone.offset.x = static_cast<float>(info.greenMarkerXPos);
  greenZone.size.x = info.greenzoneWidth;
  // A straight ball has no swing step, so the marker starts now. For other balls it waits for
  // SetBallSwing.
  if (info.turnSide == 0) {
    swingBall.show();
    isMarkerRunning = true;
    markerTime = 0;
    return;
  }
  selectSlider(info.turnSide <= 2 ? static_cast<SliderType>(info.turnSide) : SliderType::legOff, entry);
}

void BowlingControlUIHandler::SetBallSwing(const std::string& sent) {
  const auto value = numberFrom(sent);
  if (!value) return;
  // The limits are those that ShowSwingArrows set for this delivery, so a value out of range ends
  // at the nearer end.
  if (selectedSlider) selectedSlider->setValue(std::clamp(*value, selectedSlider->least, selectedSlider->most));
  isMarkerRunning = true;
  markerTime = 0;
}

void BowlingControlUIHandler::SetSpeedMarkerAndHideTheUIs(const std::string& markerX) {
  const auto x = numberFrom(markerX);
  if (!x) return;
  stopHudTimer();
  isMarkerRunning = false;
  speedMarker.offset.x = std::clamp(*x, 0.0f, redZone.offset.x + redZone.size.x);
  later(0.3f, [this] { HideMPControls(); });
}

void BowlingControlUIHandler::HideMPControls() {
  for (Widget* widget : {&bowlingJoystcik, &swingMeter, &speedMeter}) widget->hide();
  if (selectedSlider) selectedSlider->hide();
}

void BowlingControlUIHandler::SetBallBounceMarker(const std::string& place) {
  const auto parts = text::split(place, ",");
  if (parts.size() != 2) return;
  const auto x = numberFrom(parts[0]);
  const auto z = numberFrom(parts[1]);
  // A little wider than what UpdateJoystickDrag can produce (1.4 to either side, 1 to 10.5 along
  // the pitch), so rounding in the text does no harm.
  if (!x || !z || std::abs(*x) > 1.5f || *z < 0 || *z > 11) return;
  target = {*x, bouncePos.y, *z};
  reachedTarget = false;
}

void BowlingControlUIHandler::moveMarkerToTarget() {
  if (reachedTarget) return;
  engine::Object& marker = BounceAt::bt->object;
  // Each frame covers a share of what is left, about 2.5% at 60 frames a second, which smooths the
  // jumps between places sent a third of a second apart. Such a step never quite arrives, hence
  // the tolerance below.
  marker.setPosition(engine::lerp(marker.position(), target, engine::time::delta() * 1.5f));
  reachedTarget = glm::distance(marker.position(), target) < 0.01f;
}
