#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/curve.hpp"
#include "engine/animation/posture.hpp"

namespace engine {

/// How one property of a plain object changes.
struct ClipTrack {
  /// The parts of a pose. Behind them come the properties that `animatedProperty` makes known, in any order.
  enum PoseProperty { x, y, z, pitch, yaw, roll, scale, others };
  /// The number of a property, or -1 where the name is unknown.
  static int propertyOf(std::string_view name);

  int property;
  Curve curve;
};

struct ClipObject {
  std::string path;  // below the animated object, which itself is ""
  std::vector<ClipTrack> tracks;
};

/// Calls an operation on a component of the animated object.
struct ClipEvent {
  float at;
  std::string action;
  float value;
};

/// A movement of a figure, or of plain objects. Written as a table of key poses in `resources/animation/clips/`, whose
/// README explains it.
struct Clip {
  std::string name;
  float length = 0;
  /// How long after the start the table's 0 lies: the moment of contact, of release, of the catch. All times below
  /// count from there.
  float zero = 0;
  bool loops = false;
  /// Rows are those of a right-hander; this one plays them the other way round.
  bool isMirrored = false;
  std::vector<PoseRow> rows;
  std::vector<ClipObject> objects;
  std::vector<ClipEvent> events;
  /// Where the object is along the way while somebody else moves it: feet stand still on the ground under it.
  Curve carried;
  /// Where the clip itself moves the object, if root motion is on.
  Curve travels;

  /// Where the ball is taken, against the place where rules put the man: his body goes there with the hand.
  struct Take {
    Joint hand = Joint::count;
    vec2 place{0};  // metres to the right and forward
    float at = 0;
  } take;

  /// Sixty postures a second, with planted feet and both hands on the bat. Worked out when first asked for.
  const std::vector<Posture>& frames() const;
  Posture at(float seconds) const;

 private:
  mutable std::vector<Posture> frames_;
};

/// None, with a warning, where there is none.
const Clip* findClip(std::string_view name);
std::vector<std::string> clipNames();
/// Adds the clips of a text to the known ones; throws with the line of a mistake. For tests and tools.
void readClips(std::string_view text, std::string_view from);

}  // namespace engine
