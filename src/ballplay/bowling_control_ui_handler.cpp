/*
 * Takes the user through the choices for one ball, or shows those of the other side, in a joystick
 * style and a swipe style. ShowBowlingUI resets everything and opens the right controls,
 * updateBowlingUI moves them on frame by frame, and GetUIInputsForNextBall turns their final state
 * into buI. With the joystick the order is MoveToStage2, the slider's release unless the ball is
 * straight, then OnClickOk, and each step opens or locks parts for the next. With the swipe
 * controls spinSwingSelected and speedoMeterSelected mark the steps, and the filled bar starts the
 * run-up.
 */
#include "ballplay/bowling_control_ui_handler.hpp"

#include <fmt/format.h>

#include "ballplay/ball_deliverer.hpp"
#include "ballplay/ball_information_holder.hpp"
#include "ballplay/bounce_at.hpp"
#include "ballplay/bowler_manager.hpp"
#include "ballplay/newcomer_hint.hpp"
#include "ballplay/pitch_marking_animate_alpha.hpp"
#include "economy/in_match_offers.hpp"
#include "engine/animation/animator.hpp"
#include "engine/graphics/camera.hpp"
#include "engine/random.hpp"
#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "engine/ui/theme.hpp"
#include "engine/ui/tween.hpp"
#include "engine/ui/ui.hpp"
#include "fielding/an_hash.hpp"
#include "fielding/field_view.hpp"
#include "fielding/player.hpp"
#include "match/in_play.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/peer.hpp"
#include "match/player_data.hpp"
#include "match/team.hpp"
#include "match/umpires/umpire.hpp"
#include "presentation/ground/stadium.hpp"
#include "presentation/sound/sfx_manager.hpp"
#include "teams/player_info.hpp"

using engine::matchRandom;
using engine::vec2;
using engine::vec3;
using namespace Kova::Core::BowlingSystem;
using Kova::Core::Common::BowlingAbility;
using Kova::Core::Common::PlayerInfo;
namespace ui = engine::ui;
namespace BowlingHelper = Kova::Core::Common::BowlingHelper;

namespace {

// Parts of the speed bar: what is shown at the least speed, where the no-balls begin, and where it stops by itself.
constexpr float startFill = 0.2f, noBallFill = 0.833f, endFill = 0.99f;
constexpr float kMostAngle = 50;  // of the ball's image to either side, degrees

constexpr float swingOneSideWidth = 100, swingLegOffWidth = 200;  // that a handle can travel
// Despite their names, both are bounds for the random width of the green zone in
// CalculateSpeedMeterZones.
constexpr float minSpeedZOneWidth = 12, noBallZoneMaxWidth = 24;
constexpr int xMinGreen = 0, xMaxGreen = 170;
constexpr float kMarkerRound = 3.4f;  // seconds that the speed marker takes there and back

const ui::Colour disableArrowColor{1, 1, 1, 0.15f};

const PlayerInfo& bowler() { return *innings().bowlingTeam->currentBowler->data->info; }
BallInputs& entryOf(Kova::Core::Common::BallDelivery delivery) { return BallPathV2::ballDeliveries[delivery]; }
ui::Colour arrowsColor(std::size_t arrow) {
  const float share = static_cast<float>(arrow) / 4;
  return {1, 0.85f - 0.6f * share, 0.2f, 1};
}

// Undoes lock() in full, so a widget that was dimmed for the last ball can be used again.
void open(ui::Widget& widget) {
  widget.show();
  widget.opacity = 1;
  widget.touchable = true;
}

void showIcon(ui::Image& icon, Kova::Core::Common::BallDelivery delivery, bool leftArm) {
  // The scale is set in both cases because the icon on the ball panel is used again for later
  // bowlers and could still be mirrored.
  icon.sprite = "Deliveries/" + std::string(BowlingHelper::code(delivery));
  const bool mirrored = leftArm && delivery != Kova::Core::Common::BallDelivery::CNMN;
  icon.setLocalScale({mirrored ? -1.0f : 1.0f, 1, 1});
}

ui::Image& handleOf(const ui::Slider& slider) { return dynamic_cast<ui::Image&>(slider.need("handle")); }

// The whole marker must lie in the zone. With a zone from 100 to 120 and a marker 4 wide, its
// offset has to be between 100 and 116.
bool isInside(const ui::Widget& zone, const ui::Widget& marker) {
  return zone.offset.x <= marker.offset.x && zone.offset.x + zone.size.x >= marker.offset.x + marker.size.x;
}

}  // namespace

void BowlingControlUIHandler::wake() {
  joystick = object.getBelow<BattingJoystick>();
  pitchBounceAtMarkings = engine::findObject("pitchMarkings");
  HidePitchMarkings();
}

void BowlingControlUIHandler::start() {
  isMPMode = peer().isThere();
  // Stays null if the scene has no such panel; showBattingInfo allows for that.
  ObjectivesPanel = dynamic_cast<Widget*>(object.scene().root().find("lbModePanel"));
  legTurnSlider.setLocalScale({-1, 1, 1});  // it is pulled to the left
  // The handlers don't learn which slider called them. They work on selectedSlider, which must
  // therefore be the one that is open.
  for (Slider* slider : {&legTurnSlider, &offTurnSlider, &legOffSlider}) {
    slider->changed.join(*this, [this](float value) { OnSwingValueChange(value); });
    slider->pressed.join(*this, [this] { OnSwingPointerDown(); });
    slider->released.join(*this, [this] { OnSwingPointerUp(); });
  }
  HideControls();
  updateBallImage();
}

void BowlingControlUIHandler::update() {
  if (isMarkerRunning) runMarkers();
  moveMarkerToTarget();
}

void BowlingControlUIHandler::lateUpdate() {
  choice.setShown(!selectedDelivery.text.empty() && joystickControls.isShown() && !ballInfo.isShown());
  placePitchTexts();
}

/// Beside the parts that they name, but never on top of each other.
void BowlingControlUIHandler::placePitchTexts() {
  const engine::Camera* camera = engine::Camera::main();
  // From the run-up on the timing meter lies where they stand.
  const bool areShown = camera && pitchBounceAtMarkings && pitchBounceAtMarkings->isActive() &&
                        innings().inningStates() == InningStates::bowlerWaiting;
  for (ui::Text* text : pitchTexts) text->setShown(areShown);
  if (!areShown) return;
  const bool onRight = pitchTextSide == ui::Align::right;
  float free = 0;
  // The texts are matched to the markings by their order, and at() throws if there are more
  // markings than texts.
  for (std::size_t i = 0; const auto* marking : pitchBounceAtMarkings->allBelow<PitchMarkingAnimateAlpha>()) {
    ui::Text& text = *pitchTexts.at(i++);
    text.offset = ui::toUnits(vec2(camera->toScreen(marking->object.position() + vec3(onRight ? 1.7f : -1.7f, 0, 0))));
    // `free` is where the previous text ends. If that one is at 40 and 20 high, a text that
    // belongs at 52 is pushed down to 60. Texts only move in this one direction, so the markings
    // have to come in that order on the screen.
    text.offset.y = std::max(text.offset.y, free);
    free = text.offset.y + text.size.y;
    text.pivot = {onRight ? 0 : 1, 0.5f};
    text.align = onRight ? ui::Align::left : ui::Align::right;
    text.text = marking->positionInfo;
    text.opacity = marking->holdsMarker() ? 1 : 0.85f;
    text.colour = marking->holdsMarker() ? ui::colour("gold") : ui::kWhite;
  }
}

// An objectives panel on show takes the place of the batting info: the info then stays at 0 and
// the panel follows `shown` instead.
void BowlingControlUIHandler::showBattingInfo(bool shown) {
  const bool hasObjectives = ObjectivesPanel && ObjectivesPanel->isShown();
  battingInfo.opacity = shown && !hasObjectives ? 1 : 0;
  if (hasObjectives) ObjectivesPanel->opacity = shown ? 1 : 0;
}

void BowlingControlUIHandler::ShowUserBowlingUI() { open(swipeControls); }

void BowlingControlUIHandler::updateBallImage() {
  const char* look = !isTestMatch() ? "Ball/white" : Match::StadiumLightsOn() ? "Ball/pink" : "Ball/red";
  ballImage.sprite = swingBall.sprite = look;
  for (Slider* slider : {&legTurnSlider, &offTurnSlider, &legOffSlider}) handleOf(*slider).sprite = look;
}

// Keeps a widget in view but deaf to fingers. The touchable flag also serves as state:
// UpdateJoystickDrag and chooseSwingInTime read it to see whether their step is still open.
void BowlingControlUIHandler::lock(Widget& widget, float opacity) {
  widget.show();
  widget.opacity = opacity;
  widget.touchable = false;
}

// A ball's start and end.

void BowlingControlUIHandler::HideControls() {
  // Ends whatever the last ball left running. selectedSlider keeps pointing at the old slider,
  // hidden here, until the next delivery is chosen.
  waitTime = waitTimeForBounce = timeCounter = 0;
  canAIStrafe = isSpeedLocked = isMarkerRunning = false;
  for (Widget* widget : {&bowlingJoystcik, &joystickControls, &swipeControls, &ballInfo, &swingMeter, &speedMeter})
    widget->hide();
  for (Widget* widget :
       std::initializer_list<Widget*>{&dragToSelect, &legTurnSlider, &offTurnSlider, &legOffSlider, &swingBall})
    widget->hide();
  joystick->ResetHandle();
  showBattingInfo(true);
  for (auto* arrow : legSideArrows) arrow->colour = disableArrowColor;
  for (auto* arrow : offSideArrows) arrow->colour = disableArrowColor;
  okButton.show();
  // Stops the pulse that EnableSpeedMeter started.
  ui::endMovement(okButton);
  peer().endTimeLimit();
}

void BowlingControlUIHandler::HidePitchMarkings() {
  if (pitchBounceAtMarkings) pitchBounceAtMarkings->hide();
  displayPositionTo.text.clear();
}

void BowlingControlUIHandler::resetBowlingUIForDeclare() {
  leftSideSelector.hide();
  rightSideSelector.hide();
  HidePitchMarkings();
  speedometerProgessBar.fill = startFill;
  if (FieldView::instance) FieldView::instance->isFieldChangingLocked = true;
  HideControls();
}

void BowlingControlUIHandler::ShowBowlingUI() {
  HideControls();
  for (const auto* hint : object.allBelow<NewcomerHint>(true)) hint->object.setShown(userBowls());
  leftSideSelector.hide();
  rightSideSelector.hide();
  if (isJoystick() && userBowls()) {
    // The pointer stays away until a delivery is chosen; MoveToStage2 brings it back.
    BounceAt::bt->hidePointer();
    open(joystickControls);
    ShowBallDeliverySelection();
    bouncePos = BounceAt::bt->object.position();
    if (isMPMode) startTimeLimits();
  } else if (isJoystick()) {
    BounceAt::bt->showPointer();
    if (isMPMode) showWaitingForBowler();
  } else {
    open(swipeControls);
    stopButton.setShown(userBowls());
    stopButton.text = bowler().bowlerAbility->isSpinBowler ? "Set turn" : "Set swing";
    swipeStep.text = userBowls() ? "Drag the mark on the pitch, then stop the ball" : "This ball";
  }
  if (FieldView::instance) FieldView::instance->isFieldChangingLocked = false;
  spinSwingSelected = speedoMeterSelected = false;

  if (userBowls()) {
    if (ForcedPerfectOver::FPO) ForcedPerfectOver::FPO->ShowPerfectOverPanel();
    ball().SetBallParent(innings().bowlingTeam->currentBowler->ballingHandPosition());
    // Zero is relative to the new parent, so this must follow SetBallParent to put the ball right
    // at the bowling hand.
    ball().SetBallLocalPostion(vec3(0));
    if (pitchBounceAtMarkings) pitchBounceAtMarkings->show();
  } else {
    HidePitchMarkings();
  }
  if (FieldView::instance) FieldView::instance->showFieldRadar();
  // Puts the bowler back in place on the side already in use; `pressed` is false so that the peer
  // isn't told of a change.
  selectSide(BowlerManager::bm->bowlingSide > 0 ? 1 : -1, false);

  // What follows resets only the swipe controls.
  if (isJoystick()) return;
  BounceAt::bt->showPointer();
  BounceAt::bt->startAnimating();
  speedometerProgessBar.fill = startFill;
  executedOnceAfterSelection = false;
  fillSpeedTextBar.text.clear();
  spinSwingTextBar.text.clear();
}

void BowlingControlUIHandler::selectSide(int side, bool pressed) {
  if (pressed) peer().SendBowlerSide(side < 0);
  // While isAIBowling is set, the press is passed to the peer but moves nobody here.
  if (pressed && innings().isAIBowling) return;
  BowlerManager& manager = *BowlerManager::bm;
  // The side comes first, because the calls that reset and place the bowler are not given one.
  manager.changeBowlingSide(side);
  manager.currentBowler->resetPlayerMachine();
  manager.moveBowlerToBowlingPositionInstantly();
  if (userBowls()) {
    leftSideSelector.setShown(side > 0);
    rightSideSelector.setShown(side < 0);
  }
  if (const auto runner = innings().battingTeam->runner) runner->animator->setBool(AnHash::isLeftSide, side > 0);
  setPitchTextAlignment(side > 0 ? ui::Align::right : ui::Align::left);
  // The call from ShowBowlingUI counts too, so starting from zero a single press brings the count
  // to 2 and updateBowlingUI sends the umpire back to idle.
  ++sideChangeCount;
}

void BowlingControlUIHandler::makeUmpireIdle() {
  if (Umpire::ump && Umpire::ump->animator) Umpire::ump->animator->setTrigger(AnHash::makeUmpireIdle);
}

void BowlingControlUIHandler::updateBowlingUI() {
  const auto state = innings().inningStates();
  if (userBowls() && (state == InningStates::bowlerWaiting || state == InningStates::bowlerRuning)) {
    waitTime += engine::time::delta();
    if (waitTime > 2.5f || sideChangeCount > 1) {
      makeUmpireIdle();
      sideChangeCount = 0;
    }
  }
  if (isJoystick()) {
    UpdateJoystickDrag();
    WaitForBouncePos();
  } else if (!spinSwingSelected) {
    updateDrag();
    updateSpinSwingSelect();
  } else if (!std::exchange(executedOnceAfterSelection, true)) {
    // This branch runs for one frame after the turn is stopped: exchange sets the flag while
    // reading it, so the next frame goes on to updateSpeedometer. From here on the bowler's side
    // and the field are fixed.
    leftSideSelector.hide();
    rightSideSelector.hide();
    HidePitchMarkings();
    speedometerProgessBar.fill = startFill;
    if (FieldView::instance) FieldView::instance->isFieldChangingLocked = true;
    setSpinSwingTextInUI(convertAngleToN101(ballAngle));
  } else {
    updateSpeedometer();
  }
}

// OnClickOk has locked the stick by the time of the run-up, so what counts here is
// WaitForBouncePos, whose short wait may still be running when the state changes.
void BowlingControlUIHandler::UpdateBowlerRunningState() {
  if (!isJoystick() || !userBowls()) return;
  UpdateJoystickDrag();
  WaitForBouncePos();
}

void BowlingControlUIHandler::startRunUp() {
  if (userBowls()) makeUmpireIdle();
  waitTime = 0;
  innings().changeState_bowlerWaiting_bowlerRunning();
}

// The joystick controls, step by step.

void BowlingControlUIHandler::ShowBallDeliverySelection() {
  // The entries depend on the current bowler, so the list is built anew. The loop ends only
  // because destroy() takes the first child out of the list at once.
  open(deliveriesHolder);
  while (deliveryItems.childCount() > 0) deliveryItems.child(0).destroy();
  for (const BallDelivery delivery : bowler().bowlerAbility->deliveryTypes)
    engine::build("ball_delivery_item", deliveryItems)
        .component<BallDeliveryItem>()
        .SetUI(delivery, !bowler().isRightHandedBowler);
  // lateUpdate hides the `choice` widget as long as this name is empty.
  selectedDelivery.text.clear();
}

// Reached from a tap on an entry or from the time limit. A straight ball goes directly to the
// speed step; any other opens a slider and leaves the speed meter locked until that is released.
void BowlingControlUIHandler::MoveToStage2(BallDelivery delivery) {
  isDeliverSelected = true;
  if (selectedSlider) selectedSlider->hide();
  selectedSlider = nullptr;
  if (userBowls() && ForcedPerfectOver::FPO) ForcedPerfectOver::FPO->HidePerfectOverPanel();
  makeUmpireIdle();
  open(bowlingJoystcik);
  BounceAt::bt->showPointer();
  BounceAt::bt->startAnimating();
  leftSideSelector.hide();
  rightSideSelector.hide();
  ballDelivery = delivery;
  // A straight ball has no slider to set this later, so the last ball's value must not remain.
  deviation = 0;
  selectedDelivery.text = BowlingHelper::GetDeliveryFullName(BowlingHelper::code(delivery));
  deliveriesHolder.hide();
  // Must come before sendDelivery, which sends the green zone drawn here.
  CalculateSpeedMeterZones();

  const BallInputs& entry = entryOf(delivery);
  swingCaption.text = BowlingHelper::IsSwingball(delivery) ? "Swing" : "Turn";
  if (entry.turnSide == TurnSide::STRAIGHT) {
    swingCaption.text = "Straight on";
    swingBall.show();
    lock(swingMeter, 1);
    EnableSpeedMeter();
    sendDelivery(SliderType::none);
    return;
  }
  swingBall.hide();
  dragToSelect.show();
  lock(speedMeter, 0.6f);
  okButton.text = BowlingHelper::IsSwingball(delivery) ? "Set swing first" : "Set turn first";
  open(swingMeter);
  const SliderType type = GetSliderType(entry);
  selectSlider(type, entry);
  innings().battingTeam->currentBatsman->animator->setTrigger(AnHash::Ready);
  sendDelivery(type);
}

void BowlingControlUIHandler::CalculateSpeedMeterZones() {
  greenZone.size.x = matchRandom().range(minSpeedZOneWidth, noBallZoneMaxWidth);
  // With the widest zone the right edge is at most 170 + 24 = 194.
  greenZone.offset.x = static_cast<float>(matchRandom().range(xMinGreen, xMaxGreen));
}

BowlingControlUIHandler::SliderType BowlingControlUIHandler::GetSliderType(const BallInputs& entry) {
  const bool rightArm = BowlerManager::bm->currentBowler->data->info->isRightHandedBowler;
  // An entry's turn is written for one bowling hand, and the other hand mirrors it. A LEG entry
  // written for the right hand gives the off slider to a left-armer, while one written for the
  // left hand gives him the leg slider. LEGOFF covers both sides, so the hand makes no difference.
  const bool asWritten = (entry.bowlerHand == BowlerHand::RIGHT) == rightArm;
  if (entry.turnSide == TurnSide::LEG) return asWritten ? SliderType::leg : SliderType::off;
  if (entry.turnSide == TurnSide::OFF) return asWritten ? SliderType::off : SliderType::leg;
  return SliderType::legOff;
}

// Never null: any type other than leg and off gets the leg-off slider.
engine::ui::Slider* BowlingControlUIHandler::sliderOf(SliderType type) {
  return type == SliderType::leg ? &legTurnSlider : type == SliderType::off ? &offTurnSlider : &legOffSlider;
}

void BowlingControlUIHandler::selectSlider(SliderType type, const BallInputs& entry) {
  selectedSlider = sliderOf(type);
  open(*selectedSlider);
  ui::play(handleOf(*selectedSlider), "BallBounce");
  ShowSwingArrows(*selectedSlider, entry);
}

// Takes each maximum before its minimum, the reverse of BallPathV2::Map, so calls to the two must
// not be swapped without reordering the arguments.
float BowlingControlUIHandler::Map(float maxNew, float minNew, float maxOld, float minOld, float value) {
  return BallPathV2::Map(minNew, maxNew, minOld, maxOld, value);
}

// The limits themselves belong to the lower step: 90 gives 4 arrows and 91 gives 5. There is
// always at least one, so no slider ends up without travel.
int BowlingControlUIHandler::GetArrowCount(float ability) {
  return ability > 90 ? 5 : ability > 80 ? 4 : ability > 70 ? 3 : ability > 60 ? 2 : 1;
}

void BowlingControlUIHandler::ShowSwingArrows(Slider& slider, const BallInputs& entry) {
  const BowlingAbility& ability = *bowler().bowlerAbility;
  const bool swings = BowlingHelper::IsSwingball(entry.delivery);
  // Swing balls other than IS are judged by the bowler's outSwing.
  const float skill = !swings ? ability.turn : entry.delivery == BallDelivery::IS ? ability.inSwing : ability.outSwing;
  const int count = GetArrowCount(skill);
  const auto light = [count](const std::vector<ui::Image*>& arrows) {
    for (std::size_t i = 0; i < arrows.size() && i < static_cast<std::size_t>(count); ++i)
      arrows[i]->colour = arrowsColor(i);
  };
  if (&slider != &offTurnSlider) light(legSideArrows);
  if (&slider != &legTurnSlider) light(offSideArrows);
  const float travel = &slider == &legOffSlider ? swingLegOffWidth : swingOneSideWidth;
  // The slider grows with the bowler's skill. Three arrows give 100 * 3 / 5 = 60 of travel on one
  // side, or 120 on the leg-off slider. The height is added as room for the handle, and
  // OnSwingValueChange takes it off again.
  slider.size.x = slider.size.y + travel * static_cast<float>(count) / 5;

  slider.least = swings ? entry.minAirHorizontalSwing : entry.minTurn;
  slider.most = swings ? entry.maxAirHorizontalSwing : entry.maxTurn;
  const bool fromTheMiddle = entry.turnSide == TurnSide::LEGOFF;
  // A ball that can go either way starts in the middle, so -4 to 4 starts at 0; a one-sided one
  // starts at its least value.
  slider.setValue(fromTheMiddle ? (slider.least + slider.most) / 2 : slider.least);
  // Called directly so that deviation and the handle fit the new range whether or not setValue
  // reports a change.
  OnSwingValueChange(slider.value());
}

void BowlingControlUIHandler::OnSwingValueChange(float value) {
  deviation = value;
  if (!selectedSlider) return;
  const Slider& slider = *selectedSlider;
  handleOf(slider).offset.x = Map(slider.size.x - slider.size.y, 0, slider.most, slider.least, value);
}

void BowlingControlUIHandler::OnSwingPointerDown() {
  if (selectedSlider) ui::endMovement(handleOf(*selectedSlider));
}

void BowlingControlUIHandler::OnSwingPointerUp() {
  // The time limit calls this without a press before it, so the handle's bounce has to be ended
  // here too.
  OnSwingPointerDown();
  dragToSelect.hide();
  // The release is final: the slider can't be pulled again for this ball.
  lock(swingMeter, 1);
  EnableSpeedMeter();
  sendSwing();
}

void BowlingControlUIHandler::EnableSpeedMeter() {
  open(speedMeter);
  okButton.text = "Bowl";
  ui::play(okButton, "pulse");
  isMarkerRunning = true;
  markerTime = 0;
}

void BowlingControlUIHandler::runMarkers() {
  markerTime += engine::time::delta();
  const float round = std::fmod(markerTime / kMarkerRound, 1.0f);
  // In a perfect over it turns back before the no-balls.
  const float end = (PerfectOver ? redZone.offset.x : redZone.offset.x + redZone.size.x) - speedMarker.size.x;
  // A triangle wave: with an end of 200 the marker is at 100 after 0.85 s, at 200 after 1.7 s and
  // back at 0 after 3.4 s.
  speedMarker.offset.x = end * (1 - std::abs(2 * round - 1));
}

void BowlingControlUIHandler::UpdateJoystickDrag() {
  if (!bowlingJoystcik.isActive() || !bowlingJoystcik.touchable) return;
  const vec2 d = joystick->Direction();
  bouncePos.x = std::clamp(1.4f * d.x, -1.4f, 1.4f);
  // The centred stick points at 5.75 along the pitch, and full pull gives 1 or 10.5.
  bouncePos.z = std::clamp(5.75f + 4.75f * d.y, 1.0f, 10.5f);
  engine::Object& marker = BounceAt::bt->object;
  marker.setPosition({bouncePos.x, marker.position().y, bouncePos.z});
  if (isMPMode && std::abs(d.x) > 1e-5f) sendMarkerPlace();
}

void BowlingControlUIHandler::DisableJoystick() {
  if (bowlingJoystcik.isActive()) lock(bowlingJoystcik, 0.8f);
  // Makes the wait count as over, so the next WaitForBouncePos goes through if the speed is
  // locked.
  timeCounter = waitTimeForBounce;
}

float BowlingControlUIHandler::speedOfMarker() const {
  const BowlingAbility& ability = *BowlerManager::bm->currentBowler->data->info->bowlerAbility;
  const float least = ability.minBallSpeed, most = ability.maxBallSpeed;
  // For a bowler between 120 and 140 this is 135. The green zone then gives 135.1 to 140, the red
  // zone at least 141, and anywhere else 120 to 135.
  const float good = most - 0.25f * (most - least);
  // Drawn before the zones are looked at, so this random number is used up wherever the marker
  // stops.
  const float ordinary = matchRandom().range(least, good);
  if (isInside(redZone, speedMarker)) return most + static_cast<float>(matchRandom().range(1, 5));
  if (isInside(greenZone, speedMarker)) return matchRandom().range(good + 0.1f, most);
  return ordinary;
}

void BowlingControlUIHandler::OnClickOk() {
  isDeliverSelected = false;
  BounceAt::bt->hidePointer();
  lock(speedMeter, 0.8f);
  lock(swingMeter, 0.8f);
  // Takes the stick's last position. It has to come before the lock below, since it does nothing
  // once the stick isn't touchable.
  UpdateJoystickDrag();
  lock(bowlingJoystcik, 0.8f);
  isMarkerRunning = false;
  speed = speedOfMarker();
  waitTime = 0;
  isSpeedLocked = true;
  okButton.hide();
  // Speed, swing and bounce place are all settled by now, and the ball is made from them.
  BallDeliverer::bd->GenerateAIballForJoystick();
  if (isMPMode)
    stopTimeLimits();
  else
    innings().changeState_bowlerWaiting_bowlerRunning();
  waitTimeForBounce = 0.05f;
}

void BowlingControlUIHandler::WaitForBouncePos() {
  // Cleared below, so canAIStrafe is set once for each OnClickOk, about 0.05 s after it.
  if (!isSpeedLocked) return;
  timeCounter += engine::time::delta();
  if (timeCounter < waitTimeForBounce) return;
  timeCounter = 0;
  canAIStrafe = true;
  isSpeedLocked = false;
}

// The swipe controls, step by step.

void BowlingControlUIHandler::updateDrag() {
  const engine::Camera* camera = engine::Camera::main();
  if (!camera) return;
  const vec2 screen = engine::input::screenSize();
  for (const engine::Touch& touch : engine::input::touches()) {
    // The controls are in the lower left part; the pitch is not.
    const bool onControls = touch.position.x < screen.x / 4 && touch.position.y < screen.y / 2;
    const bool atEdge = touch.position.x <= std::floor(screen.x / 5) || touch.position.y <= std::floor(screen.y / 5);
    if (atEdge || onControls || touch.phase != engine::TouchPhase::moved || ui::holdsFinger(touch.finger)) continue;
    // It stays under the finger.
    engine::Object& marker = BounceAt::bt->object;
    const vec3 at = marker.position();
    // The finger's movement is added to the marker's own place on the screen, so the marker
    // doesn't jump to the finger when the drag starts elsewhere.
    const engine::Ray ray = camera->rayThrough(vec2(camera->toScreen(at)) + touch.movement);
    // A ray that doesn't point down has no useful meeting point with the pitch, and a level one
    // would divide by zero.
    if (ray.direction.y >= 0) continue;
    // Where the ray reaches the marker's height: from 5 above it with a direction of -0.5, that is
    // 10 along the ray.
    const vec3 to = ray.at((at.y - ray.origin.y) / ray.direction.y);
    marker.setPosition({std::clamp(to.x, -1.4f, 1.4f), at.y, std::clamp(to.z, 1.5f, 8.3f)});
  }
}

float BowlingControlUIHandler::convertN101ToAngle(float value) {
  // The sign turns round: 1 becomes -50 degrees, 0.5 becomes -25 and -1 becomes 50.
  return engine::clamp01((1 - value) / 2) * 2 * kMostAngle - kMostAngle;
}

float BowlingControlUIHandler::convertAngleToN101(float angle) {
  // Brings negative angles into one round first, so -25 becomes 335 and then (360 - 335) / 50 =
  // 0.5, while 30 gives -0.6.
  const float round = std::fmod(angle + 360, 360.0f);
  return std::clamp((round > 180 ? 360 - round : -round) / kMostAngle, -1.0f, 1.0f);
}

void BowlingControlUIHandler::turnBallImage(float angle) {
  ballAngle = angle;
  ballImage.setLocalRotation(engine::euler({0, 0, -angle}));
}

void BowlingControlUIHandler::updateSpinSwingSelect() {
  constexpr float kTurnsPerSecond = 114.59156f;  // 2 radians
  const BowlingAbility& ability = *bowler().bowlerAbility;
  turnBallImage(ballAngle + kTurnsPerSecond * engine::time::delta() * rotDir);
  // As the conversion turns the sign, minTurn is the upper angle and maxTurn the lower. The
  // direction is set rather than flipped, so an overshoot in a slow frame can't leave the ball
  // trembling at the limit.
  if (ballAngle > convertN101ToAngle(ability.minTurn)) rotDir = -1;
  if (ballAngle < convertN101ToAngle(ability.maxTurn)) rotDir = 1;
  spinSwingTextBar.text.clear();
}

// The first press stops the turn and the second stops the speed, depending on whether
// spinSwingSelected is already set.
void BowlingControlUIHandler::spinSwingSelectionBtn() {
  (spinSwingSelected ? speedoMeterSelected : spinSwingSelected) = true;
  stopButton.text = "Set speed";
  swipeStep.text = "Stop the bar before the red";
}

float BowlingControlUIHandler::convertFillToSpeed(float fill) const {
  const BallDeliverer& driver = *BallDeliverer::bd;
  // startFill stands for the least speed and noBallFill for the most, so stopping right at
  // noBallFill already reaches the no-ball limit. convertSpeedToFill is the inverse.
  return Map(driver.maxInternalBallSpeed, driver.minInternalBallSpeed, noBallFill, startFill, fill);
}

float BowlingControlUIHandler::convertSpeedToFill(float value) const {
  const BallDeliverer& driver = *BallDeliverer::bd;
  return Map(noBallFill, startFill, driver.maxInternalBallSpeed, driver.minInternalBallSpeed, value);
}

void BowlingControlUIHandler::showSpeed(float kmh) {
  fillSpeedTextBar.text = fmt::format(" {}Kmph", engine::text::rounded(kmh));
}

void BowlingControlUIHandler::updateSpeedometer() {
  // In a perfect over the bar stops by itself at about 0.783, short of the no-balls.
  const bool StopBeforeRed = PerfectOver && speedometerProgessBar.fill >= noBallFill - 0.05f;
  if (speedometerProgessBar.fill < endFill && !speedoMeterSelected && !StopBeforeRed) {
    // Left alone, the bar takes about 2.6 s from 0.2 to 0.99.
    speedometerProgessBar.fill += engine::time::delta() * 0.3f;
    return showSpeed(std::trunc(convertFillToSpeed(speedometerProgessBar.fill) * 3.6f));
  }
  swipeControls.hide();
  startRunUp();
}

void BowlingControlUIHandler::setSpinSwingTextInUI(float value) {
  const PlayerInfo& info = bowler();
  // A bowler marked as both spin and medium pace gets the words for swing.
  if (info.bowlerAbility->isSpinBowler && !info.bowlerAbility->isMediumPaceBowler) {
    spinSwingTextBar.text = value > 0.2f ? "OFF SPIN" : value < -0.2f ? "LEG SPIN" : "NO SPIN";
  } else {
    // The same turn swings out for a right-hander and in for a left-hander. Exactly 0.2 to either
    // side still reads as straight.
    const bool out = info.isRightHandedBowler ? value > 0 : value < 0;
    spinSwingTextBar.text = std::abs(value) <= 0.2f ? "STRAIGHT" : out ? "OUT SWING" : "IN SWING";
  }
}

// The choice goes to the delivery.

const BallDeliveryOutcome& BowlingControlUIHandler::GetUIInputsForNextBall() {
  Stadium::instance->resetWalls();
  const float limit = BallDeliverer::bd->maxInternalBallSpeed;
  if (isJoystick()) {
    // RS is settled as one of two deliveries by an even chance. The result replaces ballDelivery,
    // so a second call doesn't draw again.
    if (ballDelivery == BallDelivery::RS)
      ballDelivery = matchRandom().value() < 0.5f ? BallDelivery::IS : BallDelivery::OS;
    buI.ballSpeed = speed;
    buI.deviation = deviation;
    buI.selectedDelivery = ballDelivery;
    buI.isNoBall = speed > limit;
    // When the ball comes from the other device, its word on the no-ball replaces the local one,
    // so both sides agree.
    if (const auto* sent = peer().delivery(); sent && innings().isAIBowling) buI.isNoBall = sent->isNoBall;
    if (buI.isNoBall) SFXManager::instance->PlaySFX(SFXManager::instance->noBallEvent);
  } else {
    const float turn = convertAngleToN101(ballAngle);
    setSpinSwingTextInUI(turn);
    buI.deviation = turn * kMostTurn;
    buI.ballSpeed = convertFillToSpeed(speedometerProgessBar.fill);
    buI.isNoBall = buI.ballSpeed >= limit;
    if (buI.isNoBall) SFXManager::instance->PlaySFX(SFXManager::instance->commNoBallSirenEvent);
  }
  buI.bouncePosition = BounceAt::bt->object.position();
  return buI;
}

void BowlingControlUIHandler::SetBowlingInputsAI(vec3 bounceAt, float ballSpeed, float spinSwing, BallDelivery delivery,
                                                 PitchLength length) {
  if (isJoystick()) {
    if (userBowls()) return;
    // Stops moveMarkerToTarget from pulling the marker on towards the last place received.
    reachedTarget = true;  // where it pitches is settled
    static constexpr std::array kLengths{"Yorker", "Full", "Good", "Short", "Bouncer"};
    open(ballInfo);
    showBattingInfo(false);
    showIcon(ballTypeIcon, delivery, !bowler().isRightHandedBowler);
    ballType_Txt.text = BowlingHelper::GetDeliveryFullName(BowlingHelper::code(delivery));
    ballSpeed_Txt.text = engine::text::fixed(ballSpeed, 0) + " KMPH";
    // The names must stay in the order of PitchLength; a value beyond the five throws.
    pitchLength_Txt.text = kLengths.at(static_cast<std::size_t>(length));
    return;
  }
  open(swipeControls);
  showBattingInfo(true);
  BounceAt::bt->object.setPosition(bounceAt);
  // The bar and the ball image are set through the inverse conversions, so GetUIInputsForNextBall
  // can read the computer's choice from them like the user's.
  speedometerProgessBar.fill = convertSpeedToFill(ballSpeed);
  showSpeed(std::trunc(ballSpeed) * 3.6f);
  turnBallImage(convertN101ToAngle(spinSwing));
  setSpinSwingTextInUI(spinSwing);
}

// The list's entries.

void BallDeliveryItem::SetUI(Kova::Core::Common::BallDelivery chosen, bool leftArm) {
  delivery = chosen;
  deliveryName.text = BowlingHelper::GetDeliveryFullName(BowlingHelper::code(delivery));
  showIcon(deliveryIcon, delivery, leftArm);
}

void BallDeliveryItem::OnClick() { BowlingControlUIHandler::instance->MoveToStage2(delivery); }

ENGINE_COMPONENT(BowlingControlUIHandler, action(&BowlingControlUIHandler::OnClickOk),
                 action(&BowlingControlUIHandler::spinSwingSelectionBtn),
                 action(&BowlingControlUIHandler::rightSideSelectedBtn),
                 action(&BowlingControlUIHandler::leftSideSelectedBtn))
ENGINE_COMPONENT(BallDeliveryItem, action(&BallDeliveryItem::OnClick))
