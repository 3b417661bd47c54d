#pragma once

#include "core/stopwatch_timer.hpp"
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
  using Text = engine::ui::Text;
  using Widget = engine::ui::Widget;
  using Button = engine::ui::Button;

  /// The captain's own field among the arrangements.
  static constexpr int kManualArrangement = 32;

  /// The field-setting screen is open.
  bool isZoomed = false;
  /// The user has opened it: the back key closes it.
  bool isFieldRadarClicked = false;
  /// The field may be looked at, but not changed.
  bool isFieldChangingLocked = true;
  /// The preset shown.
  int arrangementIndex = 0;

  void showFieldRadar();
  void hideFieldRadar();
  /// Each frame.
  void updatePlayerPos();
  void zoomOutRadar();
  /// Puts the field into force and closes the screen, unless the field breaks a rule.
  void zoomInRadar();
  /// Closes it all the same where the new field breaks a rule: the old one stays then.
  void closeAnyhow();
  void changeFieldPre_(bool Next);
  void onClickManual();
  void onClickPreset();
  void setFielderPositions(int argIndex);
  void setBowlerAndKeeper();
  void ResetFieldingMapOnDisconnect();

  /// The fielders go there at once.
  void putIntoForce(int arrangement);
  static bool isRightHandedStriker();
  /// In capitals; an empty one takes it away.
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

  // A realtime match gives the fielding side so many seconds for all its changes.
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

  /// Those of the format, the ones that the power play allows first.
  Kova::Core::FieldingSystem::FieldArrangementSelector::Pool CurrentArray;
  int InvalidStartIndex = 0;
  // For which `CurrentArray` was found.
  bool isTest = false;
  Over::PowerPlayType currentPowerPlay = Over::PowerPlayType::None;

  static constexpr int totalGivenTime = 60;
  StopwatchTimer stopwatch;
  bool isTimerRunning = false;

  engine::time::Hold pause;
  /// Where the captain's own men stood when the screen was opened.
  std::vector<engine::vec3> ownField;
  int noOfTimeFieldChanges = 0;
  engine::RoutineHandle blinking;
};
