#pragma once

#include <array>
#include <vector>

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

class FieldArrangement;
class FieldRadar;

/// The captain's own field: where a man may be put, and whether the whole of it is legal.
class ManualFielding : public engine::Single<ManualFielding> {
 public:
  using Widget = engine::ui::Widget;

  /// Says in a warning which rule is broken.
  bool checkIfFieldArrangementIsCorrect();

  /// For the other device of a realtime match: the nine markers in design units, as they are displayed.
  std::vector<std::array<float, 2>> GetFieldPositions() const;
  /// Of the same nine, the `PositionName` by which each crouches or walks in.
  std::vector<int> positionNames() const;
  /// What came from there goes into force; anything but nine places on the ground is ignored. Without names, each man
  /// is named by where he stands.
  void SetFieldPositions(const std::vector<std::array<float, 2>>& fieldPos, const std::vector<int>& positionNames = {});

  /// Why marker `index` may not stand at `at` (in radar units); empty if it may.
  std::string_view objection(int index, engine::vec2 at) const;
  bool isOnGround(engine::vec2 at) const;
  /// Puts a marker there on both radars, and the man into the captain's field.
  void moveTo(int index, engine::vec2 at);
  /// The marker in the finger's hand; none for -1.
  void highlight(int index);

 private:
  static FieldArrangement& field();
  static const FieldRadar& radar();
  bool isIn(const Widget& area, engine::vec2 at) const;

  // Rectangles on the large radar.
  Widget& pitchArea = widget<Widget>("pitchArea");
  Widget& areaBehindBowler = widget<Widget>("areaBehindBowler");
  Widget& areaBehindKeeper = widget<Widget>("areaBehindKeeper");
  Widget& areaBodylineLeft = widget<Widget>("areaBodylineLeft");
  Widget& areaBodylineRight = widget<Widget>("areaBodylineRight");
};

/// On each of the nine markers: one that is let go where it may not stand returns to its last good place.
class FieldPositionDragHandler : public engine::Component {
 public:
  void OnBeginDrag();
  /// `finger` as in the widgets' `rect`.
  void OnDrag(engine::vec2 finger);
  void OnEndDrag();

 private:
  void wake() override;

  engine::vec2 lastUpdatedPos{0};
};
