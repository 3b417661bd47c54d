#pragma once

#include <string>
#include <vector>

#include "ballplay/ball_delivery.hpp"
#include "ballplay/batting_joystick.hpp"
#include "engine/component.hpp"
#include "engine/json.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

namespace Kova::Multiplayer {

/// What the batting side of a realtime match sees of a delivery once its kind is chosen.
struct MPRealtimeBallInfo {
  int BD = 0;
  std::string deliveryName;
  int greenMarkerXPos = 0;
  int turnSide = 0;
  float greenzoneWidth = 0;
  FIELDS(BD, deliveryName, greenMarkerXPos, turnSide, greenzoneWidth)
};

}  // namespace Kova::Multiplayer

/// The screen from which the user bowls, and which shows what the computer bowls.
///
/// Under swipe he drags the bounce marker over the pitch, stops a swinging ball for the turn and a filling bar for the
/// speed; the ball is made at its release. Under joystick he picks a delivery, places the marker with a stick, sets the
/// turn on a slider and stops a running marker; the ball is made when he confirms. In a realtime match the batting side
/// sees each of these steps.
class BowlingControlUIHandler : public engine::Single<BowlingControlUIHandler> {
 public:
  using BallDelivery = Kova::Core::Common::BallDelivery;
  using BallDeliveryOutcome = Kova::Core::BowlingSystem::BallDeliveryOutcome;
  using BallInputs = Kova::Core::BowlingSystem::BallInputs;
  using PitchLength = Kova::Core::BowlingSystem::PitchLength;

  BallDeliveryOutcome buI;  // the user's choice
  BallDelivery ballDelivery = BallDelivery::STR;
  float deviation = 0;
  float speed = 0;  // km/h
  engine::vec3 bouncePos{0};
  bool canAIStrafe = false;
  bool PerfectOver = false;
  bool isMPMode = false;

  // The innings, ball by ball.
  void ShowBowlingUI();
  void updateBowlingUI();
  void UpdateBowlerRunningState();
  void HideControls();
  void HidePitchMarkings();
  void resetBowlingUIForDeclare();
  /// Brings the swipe controls back, for a lesson.
  void ShowUserBowlingUI();
  /// The swipe controls are fully shown.
  bool IsBowlingUIShown() const { return swipeControls.isActive() && swipeControls.opacity == 1; }

  const BallDeliveryOutcome& GetUIInputsForNextBall();
  /// Shows the computer's choice.
  void SetBowlingInputsAI(engine::vec3 bounceAt, float ballSpeed, float spinSwing, BallDelivery delivery,
                          PitchLength length);

  /// The speed meters of this over stop short of the no-balls.
  void ForcePerfectBalls() { PerfectOver = true; }
  /// The stick was let go: the marker stays where it is.
  void DisableJoystick();
  void updateBallImage();
  /// The name of the part of the pitch under the marker.
  void showZone(std::string_view name) { displayPositionTo.text = name; }
  /// On which side of the pitch the names of its parts stand.
  void setPitchTextAlignment(engine::ui::Align side) { pitchTextSide = side; }

  // Buttons.
  void rightSideSelectedBtn(bool pressed) { selectSide(1, pressed); }
  void leftSideSelectedBtn(bool pressed) { selectSide(-1, pressed); }
  void spinSwingSelectionBtn();
  void OnClickOk();
  void OnSwingValueChange(float value);
  void OnSwingPointerDown();
  void OnSwingPointerUp();
  void MoveToStage2(BallDelivery delivery);

  // Units.
  float convertFillToSpeed(float fill) const;
  float convertSpeedToFill(float speed) const;
  static float convertN101ToAngle(float value);
  static float convertAngleToN101(float angle);
  /// From one range to another, held at the ends.
  static float Map(float maxNew, float minNew, float maxOld, float minOld, float value);
  /// 1 to 5, by an ability in percent.
  static int GetArrowCount(float ability);
  enum class SliderType { none, leg, off, legOff };
  static SliderType GetSliderType(const BallInputs& entry);

  // The bowler's steps as the batting side of a realtime match sees them. Texts come from the peer; one that makes no
  // sense is ignored.
  void UpdateBattingClientBowlingUI(const std::string& ballInfo);
  void SetBallSwing(const std::string& value);
  void SetSpeedMarkerAndHideTheUIs(const std::string& markerX);
  void SetBallBounceMarker(const std::string& place);

 private:
  using Widget = engine::ui::Widget;
  using Slider = engine::ui::Slider;

  void wake() override;
  void start() override;
  void update() override;
  void lateUpdate() override;

  /// Seen, but not to be touched.
  static void lock(Widget& widget, float opacity);
  void selectSide(int side, bool pressed);
  void makeUmpireIdle();
  void startRunUp();
  /// What stands in place of the computer's ball while none is announced.
  void showBattingInfo(bool shown);
  void placePitchTexts();

  // Joystick.
  void ShowBallDeliverySelection();
  void CalculateSpeedMeterZones();
  Slider* sliderOf(SliderType type);
  void ShowSwingArrows(Slider& slider, const BallInputs& entry);
  void selectSlider(SliderType type, const BallInputs& entry);
  void EnableSpeedMeter();
  void runMarkers();
  void UpdateJoystickDrag();
  void WaitForBouncePos();
  float speedOfMarker() const;

  // Swipe.
  void updateDrag();
  void updateSpinSwingSelect();
  void updateSpeedometer();
  void showSpeed(float kmh);
  void setSpinSwingTextInUI(float value);
  void turnBallImage(float angle);

  // Realtime: the bowler's time limits, and what is sent. In bowling_control_realtime.cpp.
  void startTimeLimits();
  void chooseDeliveryInTime();
  void chooseSwingInTime();
  void stopTimeLimits();
  void sendDelivery(SliderType slider);
  void sendSwing();
  void sendMarkerPlace();
  void showWaitingForBowler();
  void moveMarkerToTarget();
  void HideMPControls();

  // What is seen. The last three groups belong to the joystick controls.
  Widget& swipeControls = widget<Widget>("swipeControls");
  engine::ui::Button& stopButton = widget<engine::ui::Button>("stopButton");
  engine::ui::Text& swipeStep = widget<engine::ui::Text>("swipeStep");
  engine::ui::Image& ballImage = widget<engine::ui::Image>("ballImage");
  engine::ui::Text& spinSwingTextBar = widget<engine::ui::Text>("spinSwingTextBar");
  engine::ui::Image& speedometerProgessBar = widget<engine::ui::Image>("speedometerProgessBar");
  engine::ui::Text& fillSpeedTextBar = widget<engine::ui::Text>("fillSpeedTextBar");

  Widget& leftSideSelector = widget<Widget>("leftSideSelector");
  Widget& rightSideSelector = widget<Widget>("rightSideSelector");
  engine::ui::Text& displayPositionTo = widget<engine::ui::Text>("displayPositionTo");
  std::vector<engine::ui::Text*> pitchTexts = widgets<engine::ui::Text>("pitchTexts");
  engine::ui::Align pitchTextSide = engine::ui::Align::left;
  Widget& choice = widget<Widget>("choice");
  engine::Ref<engine::Object> pitchBounceAtMarkings;

  Widget& battingInfo = widget<Widget>("battingInfo");
  engine::Ref<Widget> ObjectivesPanel;  // of the score bar's screen
  Widget& ballInfo = widget<Widget>("ballInfo");
  engine::ui::Image& ballTypeIcon = widget<engine::ui::Image>("ballTypeIcon");
  engine::ui::Text& ballType_Txt = widget<engine::ui::Text>("ballType_Txt");
  engine::ui::Text& ballSpeed_Txt = widget<engine::ui::Text>("ballSpeed_Txt");
  engine::ui::Text& pitchLength_Txt = widget<engine::ui::Text>("pitchLength_Txt");

  Widget& joystickControls = widget<Widget>("joystickControls");
  Widget& deliveriesHolder = widget<Widget>("deliveriesHolder");
  Widget& deliveryItems = widget<Widget>("deliveryItems");
  engine::ui::Text& selectedDelivery = widget<engine::ui::Text>("selectedDelivery");
  Widget& bowlingJoystcik = widget<Widget>("bowlingJoystcik");
  engine::Ref<BattingJoystick> joystick;

  Widget& swingMeter = widget<Widget>("swingMeter");
  engine::ui::Text& swingCaption = widget<engine::ui::Text>("swingCaption");
  engine::ui::Text& dragToSelect = widget<engine::ui::Text>("dragToSelect");
  engine::ui::Image& swingBall = widget<engine::ui::Image>("swingBall");
  Slider& legTurnSlider = widget<Slider>("legTurnSlider");
  Slider& offTurnSlider = widget<Slider>("offTurnSlider");
  Slider& legOffSlider = widget<Slider>("legOffSlider");
  std::vector<engine::ui::Image*> legSideArrows = widgets<engine::ui::Image>("legSideArrows");
  std::vector<engine::ui::Image*> offSideArrows = widgets<engine::ui::Image>("offSideArrows");

  Widget& speedMeter = widget<Widget>("speedMeter");
  Widget& greenZone = widget<Widget>("greenZone");
  Widget& redZone = widget<Widget>("redZone");
  Widget& speedMarker = widget<Widget>("speedMarker");
  engine::ui::Button& okButton = widget<engine::ui::Button>("okButton");

  // Where the choice stands.
  Slider* selectedSlider = nullptr;
  bool isDeliverSelected = false;
  bool spinSwingSelected = false;
  bool speedoMeterSelected = false;
  bool executedOnceAfterSelection = false;
  bool isSpeedLocked = false;
  bool isMarkerRunning = false;
  float markerTime = 0;
  float ballAngle = 0;
  float rotDir = 1;
  float waitTime = 0;
  float timeCounter = 0;
  float waitTimeForBounce = 0;
  int sideChangeCount = 0;

  float timesinceLastUpdate = 0;
  engine::vec3 target{0};
  bool reachedTarget = true;
};

/// One entry of the list of deliveries.
class BallDeliveryItem : public engine::Component {
 public:
  void SetUI(Kova::Core::Common::BallDelivery delivery, bool leftArm);
  void OnClick();

 private:
  engine::ui::Text& deliveryName = widget<engine::ui::Text>("deliveryName");
  engine::ui::Image& deliveryIcon = widget<engine::ui::Image>("deliveryIcon");
  Kova::Core::Common::BallDelivery delivery = Kova::Core::Common::BallDelivery::STR;
};
