#pragma once

#include <string_view>
#include <vector>

#include "ballplay/bowling/bowling_controls.hpp"
#include "engine/ui/controls.hpp"

/// Bowling with the joystick controls: the user picks a delivery, places the bounce marker with a stick, sets the turn
/// on a slider and stops a running speed marker. The ball is made when he confirms.
class StickBowling : public BowlingControls {
 public:
  using BallInputs = Kova::Core::BowlingSystem::BallInputs;

  BallDelivery ballDelivery = BallDelivery::STR;
  float speed = 0;  // km/h

  void show(bool userBowls) override;
  void hide() override;
  void choose() override;
  void fill(BallDeliveryOutcome& ball) override;
  void showComputersBall(const BallDeliveryOutcome& ball) override;
  void setBall(const std::string& look) override;

  /// Locks the stick once the user has let it go: the bounce marker stays where it is.
  void DisableJoystick();
  /// Shows the name of the part of the pitch on which the marker lies.
  void showZone(std::string_view name) { displayPositionTo.text = name; }

  // The user's steps.
  void MoveToStage2(BallDelivery delivery);
  void OnSwingValueChange(float value);
  void OnSwingPointerDown();
  void OnSwingPointerUp();
  void OnClickOk();
  bool isDeliverSelected() const { return isDeliverySelected; }
  /// Draws the turn for a user who has not touched the slider.
  void turnByChance();

  /// The slider that sets a delivery's turn.
  enum class SliderType { none, leg, off, legOff };
  static SliderType GetSliderType(const BallInputs& entry);
  /// How many arrows the slider shows, 1 to 5, for an ability in percent.
  static int GetArrowCount(float ability);

  // Another person bowls: the same parts show what he does.
  void awaitBowler();
  void showDelivery(BallDelivery delivery, SliderType turn, float greenAt, float greenWidth);
  void showTurn(float value);
  void showSpeed(float markerAt);
  void glideTo(float x, float z);

 private:
  using Slider = engine::ui::Slider;

  void start() override;
  void update() override;
  void lateUpdate() override;

  void ShowBallDeliverySelection();
  void CalculateSpeedMeterZones();
  Slider* sliderOf(SliderType type);
  void ShowSwingArrows(Slider& slider, const BallInputs& entry);
  void selectSlider(SliderType type, const BallInputs& entry);
  void EnableSpeedMeter();
  void startMarkers();
  void runMarkers();
  void UpdateJoystickDrag();
  void WaitForBouncePos();
  float speedOfMarker() const;
  void glide();

  Widget& choice = widget<Widget>("choice");
  Text& selectedDelivery = widget<Text>("selectedDelivery");
  Text& displayPositionTo = widget<Text>("displayPositionTo");
  Widget& joystickControls = widget<Widget>("joystickControls");
  Widget& deliveriesHolder = widget<Widget>("deliveriesHolder");
  Widget& deliveryItems = widget<Widget>("deliveryItems");
  Widget& bowlingJoystcik = widget<Widget>("bowlingJoystcik");
  engine::ui::Joystick& joystick = widget<engine::ui::Joystick>("joystick");

  Widget& swingMeter = widget<Widget>("swingMeter");
  Text& swingCaption = widget<Text>("swingCaption");
  Text& dragToSelect = widget<Text>("dragToSelect");
  Image& swingBall = widget<Image>("swingBall");
  Slider& legTurnSlider = widget<Slider>("legTurnSlider");
  Slider& offTurnSlider = widget<Slider>("offTurnSlider");
  Slider& legOffSlider = widget<Slider>("legOffSlider");
  std::vector<Image*> legSideArrows = widgets<Image>("legSideArrows");
  std::vector<Image*> offSideArrows = widgets<Image>("offSideArrows");

  Widget& speedMeter = widget<Widget>("speedMeter");
  Text& speedCaption = widget<Text>("speedCaption");
  Widget& greenZone = widget<Widget>("greenZone");
  Widget& redZone = widget<Widget>("redZone");
  Widget& speedMarker = widget<Widget>("speedMarker");
  Button& okButton = widget<Button>("okButton");

  Widget& ballInfo = widget<Widget>("ballInfo");
  Image& ballTypeIcon = widget<Image>("ballTypeIcon");
  Text& ballType_Txt = widget<Text>("ballType_Txt");
  Text& ballSpeed_Txt = widget<Text>("ballSpeed_Txt");
  Text& pitchLength_Txt = widget<Text>("pitchLength_Txt");

  // What the user has chosen so far.
  Slider* selectedSlider = nullptr;
  float deviation = 0;
  engine::vec3 bouncePos{0};
  bool isDeliverySelected = false;
  bool isSpeedLocked = false;
  bool isMarkerRunning = false;
  float markerTime = 0;
  float timeCounter = 0;
  float waitTimeForBounce = 0;

  /// Where the other person's marker goes.
  engine::vec3 target{0};
  bool reachedTarget = true;
};

/// One entry of the list of deliveries.
class BallDeliveryItem : public engine::Component {
 public:
  void SetUI(Kova::Core::Common::BallDelivery chosen, bool leftArm);
  void OnClick();

 private:
  Text& deliveryName = widget<Text>("deliveryName");
  Image& deliveryIcon = widget<Image>("deliveryIcon");
  Kova::Core::Common::BallDelivery delivery = Kova::Core::Common::BallDelivery::STR;
};
