#pragma once

#include "core/timers/stopwatch_timer.hpp"
#include "engine/single.hpp"
#include "engine/time.hpp"
#include "engine/ui/controls.hpp"
#include "fielding/field_arrangement_selector.hpp"
#include "fielding/field_radar.hpp"

struct FieldingType {
  static constexpr std::string_view Manual = "manual", Preset = "preset";
};

/// The radar in the corner of the screen, and the field-setting screen that it opens into. The game stands still while
/// that is open.
class FieldView : public engine::Single<FieldView> {
 public:
  /// Index of the captain's own field in `FieldManager::fieldArrangements`.
  static constexpr int kManualArrangement = 32;

  /// True while the field-setting screen is open.
  bool isZoomed = false;
  /// True from the moment the user opens the field-setting screen until it closes.
  bool isFieldRadarClicked = false;
  /// True while the user may look at the field, but not change it.
  bool isFieldChangingLocked = true;
  /// Index of the preset that the screen shows.
  int arrangementIndex = 0;

  void showFieldRadar();
  void hideFieldRadar();
  /// Moves the radars' markers to where the players and the ball are. Called each frame.
  void updatePlayerPos();
  /// Opens the field-setting screen.
  void zoomOutRadar();
  /// Closes the field-setting screen and puts the chosen field into force, unless that field breaks a rule.
  void zoomInRadar();
  /// Closes the screen also when the chosen field breaks a rule; the old field stays then.
  void closeAnyhow();
  void changeFieldPre_(bool Next);
  void onClickManual();
  void onClickPreset();
  void setFielderPositions(int argIndex);
  void setBowlerAndKeeper();
  void ResetFieldingMapOnDisconnect();

  /// Makes this arrangement the active one and moves the fielders there at once.
  void putIntoForce(int arrangement);
  static bool isRightHandedStriker();
  /// Shows a warning in capitals. An empty text removes it.
  void warn(std::string_view text);

  FieldRadar radar{widget<Widget>("radarOrigin")};
  FieldRadar selector{widget<Widget>("fldSelectorOrigin")};

 private:
  void start() override;
  void update() override;

  void showOnBoth(int child, engine::vec3 ground) const;
  void showSelector(bool shown);
  void showMode();
  bool mayChange() const;
  void findPresets();
  int shownPreset() const;
  bool isShownPresetAllowed() const;
  void report(std::string_view field, std::string_view action) const;
  engine::Routine blinkWarning();

  // In a realtime match the fielding side has `totalGivenTime` seconds for all its changes together.
  bool mayOpenInRealtime() const;
  void runTimer(bool on);

  Widget& mini = widget<Widget>("mini");
  Widget& selectorPanel = widget<Widget>("selectorPanel");
  Widget& boundaryRadar = widget<Widget>("boundaryRadar");
  Widget& boundarySelector = widget<Widget>("boundarySelector");
  Text& arrangementName = widget<Text>("arrangementName");
  Text& batsmanHand = widget<Text>("batsmanHand");
  Text& warningMessage = widget<Text>("warningMessage");
  Text& remainingTimeText = widget<Text>("remainingTime");
  Button& previous = widget<Button>("previous");
  Button& next = widget<Button>("next");
  Button& presetTab = widget<Button>("presetTab");
  Button& manualTab = widget<Button>("manualTab");
  Button& apply = widget<Button>("apply");

  /// The presets for the match's format: first those that the power play allows, and from `InvalidStartIndex` on the
  /// others.
  Kova::Core::FieldingSystem::FieldArrangementSelector::Pool CurrentArray;
  int InvalidStartIndex = 0;
  // The format and the power play for which `CurrentArray` was made.
  bool isTest = false;
  Over::PowerPlayType currentPowerPlay = Over::PowerPlayType::None;

  static constexpr int totalGivenTime = 60;
  StopwatchTimer stopwatch;
  bool isTimerRunning = false;

  engine::time::Hold pause;
  /// The captain's own field when the screen was opened, to restore it: where his men stand, and how.
  std::vector<std::pair<engine::vec3, PositionName>> ownField;
  int noOfTimeFieldChanges = 0;
  engine::RoutineHandle blinking;
};
