#pragma once

#include <vector>

#include "engine/object.hpp"

namespace engine {

class Camera;

/// A smooth path through its points, which are in its object's space. A position on it counts points: 1.5 lies halfway
/// between the second and the third.
class CameraTrack : public Component {
 public:
  std::vector<vec3> points;
  bool closed = false;

  float length() const;  // the greatest position
  vec3 at(float position) const;
  /// The position that is closest to a point.
  float nearest(vec3 world) const;

  void configure(const Attributes& attributes) override;
};

/// A shot that a `CameraRig` may take: it follows one object and looks at another. It becomes live by being switched
/// on; of several the one with the highest priority wins, then the one switched on last.
class VirtualCamera : public Component {
 public:
  Ref<Object> follow;
  Ref<Object> lookAt;
  int priority = 10;
  float fieldOfView = 40;

  /// From the followed object; turned with it if `offsetTurns`.
  vec3 followOffset{0, 2, -6};
  bool offsetTurns = false;
  vec3 lookOffset{0};
  /// Seconds in which nine tenths of the way to the new place, or to the new direction, are done.
  float damping = 1;
  float lookDamping = 0.5f;

  /// On a track the camera keeps to it: at `trackPosition`, or at the point nearest to the followed object.
  Ref<CameraTrack> track;
  float trackPosition = 0;
  bool trackFollows = false;

  /// A hand-held camera: degrees that it wanders.
  float shake = 0;

  Pose pose() const { return pose_; }
  /// Takes the final place at once, as after a cut.
  void cut() { settled_ = false; }

  void configure(const Attributes& attributes) override;

 private:
  friend class CameraRig;
  void enable() override;
  void disable() override;
  void move();

  Pose pose_;
  quat aim_ = kNoTurn;
  bool settled_ = false;
  unsigned switchedOn_ = 0;
};

/// Stands on a camera's object and gives it the live virtual camera's place and lens. Without a live one it leaves the
/// camera alone.
class CameraRig : public Component {
 public:
  /// Seconds from one virtual camera to the next; 0 cuts.
  float blend = 0;

  VirtualCamera* live() const { return live_; }

  void configure(const Attributes& attributes) override;

 private:
  void enable() override { live_ = nullptr; }
  void lateUpdate() override;

  Ref<VirtualCamera> live_;
  Pose from_;
  float fromFieldOfView_ = 0;
  float blended_ = 0;
};

}  // namespace engine
