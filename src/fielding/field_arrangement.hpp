#pragma once

#include <string>
#include <vector>

#include "engine/component.hpp"
#include "score/over.hpp"

class FieldArrangement;
class Player;

/// What a fielder does at his place: NORMAL ones walk in with the bowler, the others stand ready.
enum class PositionName { NORMAL, SLIP1, SLIP2, SLIP3, POINT, COVER, TEMP, CUSTOM };

/// One fielder's place, for a right-handed striker.
class FieldPosition : public engine::Component {
 public:
  engine::vec3 position{0};
  PositionName positionName = PositionName::NORMAL;
  engine::Ref<Player> player;
  engine::Ref<FieldArrangement> arrangment;

  bool isNormal() const { return positionName == PositionName::NORMAL; }
  bool isSlip() const { return positionName >= PositionName::SLIP1 && positionName <= PositionName::SLIP3; }
  bool isPoint() const { return positionName == PositionName::POINT; }
  bool isCover() const { return positionName == PositionName::COVER; }
  bool isCustom() const { return positionName == PositionName::CUSTOM; }

  void SetPosition(engine::vec3 point);
  /// Chooses `positionName` anew for a place that was moved to `point`.
  void reEvaluatePositionName(engine::vec3 point);

 private:
  void wake() override;
};

/// A field of nine: its places, and when a captain may set it.
class FieldArrangement : public engine::Component {
 public:
  std::string arrangementName;
  std::vector<engine::Ref<FieldPosition>> fieldPositions;
  std::vector<std::string> directions;         // "dir1" to "dir6"
  std::vector<std::string> bowlerTypeCanBowl;  // "SpinBowler", "FastBowler", "SFastBowler"
  std::vector<std::string> matchType;          // "odi", "test"
  /// The power play with the tightest limits that still allows this field.
  Over::PowerPlayType playType = Over::PowerPlayType::None;
  int index = 0;

  void copyPlaces(const FieldArrangement& other);

 private:
  void wake() override;
};

/// Creates all fields as children of `parent`, the captain's own last.
std::vector<engine::Ref<FieldArrangement>> makeFieldArrangements(engine::Object& parent);
/// Indices of the fields that a match begins with: limited overs, and Test.
inline constexpr int kLimitedOversField = 9, kTestField = 17;
/// Index of the field that saves a single.
inline constexpr int kSingleField = 23;
