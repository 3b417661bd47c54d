#pragma once

#include "engine/component.hpp"

/// The radar in the corner of the screen, and the field-setting screen that it opens into.
class FieldView : public engine::Component {
 public:
  static engine::Ref<FieldView> instance;

  /// The field-setting screen is open.
  bool isZoomed = false;
  bool isFieldRadarClicked = false;
  /// The field may be looked at, but not changed.
  bool isFieldChangingLocked = true;
  int arrangementIndex = 0;

  void showFieldRadar();
  void hideFieldRadar();
  /// Each frame.
  void updatePlayerPos();
  void zoomOutRadar();
  void zoomInRadar();
  void setFielderPositions(int argIndex);
  void ResetFieldingMapOnDisconnect();

 private:
  void wake() override;
  void start() override;
};
