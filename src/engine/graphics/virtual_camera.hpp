#pragma once

#include <vector>

#include "engine/graphics/listed.hpp"

namespace engine {

class Camera;

/// A smooth path for a camera through points relative to its object. A position on the path counts points: 1.5 lies
/// halfway between the second and the third.
class CameraTrack : public Component {
 public:
  std::vector<vec3> points;
  bool closed = false;

  float length() const;  // the last position on the path
  vec3 at(float position) const;
  /// The position on the path that is closest to a point of the world.
  float nearest(vec3 world) const;

  void configure(const Attributes& attributes) override;
};

/// A shot for a `CameraRig`: it follows one object and looks at another. A shot is live while its component is active.
/// Of several active ones the highest priority wins, then the one switched on last.
class VirtualCamera : public Listed<VirtualCamera> {
 public:
  Ref<Object> follow;
  Ref<Object> lookAt;
  int priority = 10;
  float fieldOfView = 40;

  /// The camera's place relative to the followed object, in metres. It turns with that object if `offsetTurns`.
  vec3 followOffset{0, 2, -6};
  bool offsetTurns = false;
  vec3 lookOffset{0};
  /// How slowly the camera follows: seconds for nine tenths of the way to a new place, and to a new direction.
  float damping = 1;
  float lookDamping = 0.5f;

  /// If set, the camera stays on this track: at `trackPosition`, or with `trackFollows` at the point nearest to the
  /// followed object.
  Ref<CameraTrack> track;
  float trackPosition = 0;
  bool trackFollows = false;

  /// How far the camera sways, in degrees, as if held by hand.
  float shake = 0;

  Pose pose() const { return pose_; }
  /// Moves to the final place at once, without damping.
  void cut() { settled_ = false; }

  void configure(const Attributes& attributes) override;

 private:
  friend class CameraRig;
  void enable() override;
  void move();

  Pose pose_;
  quat aim_ = kNoTurn;
  bool settled_ = false;
  unsigned switchedOn_ = 0;
};

/// Moves the camera on the same object to the place and the field of view of the live `VirtualCamera`. Without one, the
/// camera is left alone.
class CameraRig : public Component {
 public:
  /// Seconds for the move from one virtual camera to the next; 0 for a cut.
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
