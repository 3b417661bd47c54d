#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/component.hpp"

class btCollisionObject;
class btCollisionShape;

namespace engine {

class RigidBody;
struct PhysicsSpace;

/// A shape that can be touched. It follows its object, with its scale; the object's tag says what it is.
///
/// Components on its object, and on the object of the body that it belongs to, are told of touches. Two shapes touch
/// when at least one of them belongs to a body, and one is a trigger or free.
class Collider : public Component {
 public:
  ~Collider() override;

  /// True for a shape that others pass through.
  bool isTrigger() const { return trigger_; }
  void setTrigger(bool trigger);
  const std::string& tag() const { return object.tag; }
  /// The body that the shape belongs to: the nearest one on its object or above. Null while either is inactive.
  RigidBody* body() const { return body_; }

  /// `trigger="true" bounce="0.5" friction="0.8"`
  void configure(const Attributes& attributes) override;

  /// Share of the speed that a bounce leaves; the livelier of the two decides.
  float bounce = 0;
  float friction = 0.6f;

 protected:
  explicit Collider(vec3 centre);
  void changed();
  virtual std::unique_ptr<btCollisionShape> makeShape(vec3 scale) const = 0;

  vec3 centre_;

 private:
  friend class RigidBody;
  friend struct PhysicsSpace;

  void enable() override;
  void disable() override;

  PhysicsSpace* space_ = nullptr;
  std::unique_ptr<btCollisionShape> shape_;
  std::unique_ptr<btCollisionObject> placed_;
  RigidBody* body_ = nullptr;
  unsigned id_ = 0;
  bool trigger_ = false;
  // `object_` and `pose_` are the poses of the object and of the shape when it was last placed. `now_` and `before_`
  // are the shape's poses at the end of the last two steps.
  Pose object_, pose_, now_, before_;
  unsigned step_ = 0;
};

class BoxCollider final : public Collider {
 public:
  explicit BoxCollider(vec3 size = vec3(1), vec3 centre = vec3(0)) : Collider(centre), size_(size) {}
  vec3 size() const { return size_; }

 private:
  std::unique_ptr<btCollisionShape> makeShape(vec3 scale) const override;
  vec3 size_;
};

class SphereCollider final : public Collider {
 public:
  explicit SphereCollider(float radius = 0.5f, vec3 centre = vec3(0)) : Collider(centre), radius_(radius) {}
  float radius() const { return radius_; }

 private:
  std::unique_ptr<btCollisionShape> makeShape(vec3 scale) const override;
  float radius_;
};

/// Upright in its object. The height includes both caps.
class CapsuleCollider final : public Collider {
 public:
  explicit CapsuleCollider(float radius = 0.5f, float height = 2, vec3 centre = vec3(0))
      : Collider(centre), radius_(radius), height_(height) {}

 private:
  std::unique_ptr<btCollisionShape> makeShape(vec3 scale) const override;
  float radius_, height_;
};

/// Solid everywhere below its object's ground.
class PlaneCollider final : public Collider {
 public:
  PlaneCollider() : Collider(vec3(0)) {}

 private:
  std::unique_ptr<btCollisionShape> makeShape(vec3 scale) const override;
};

/// Triangles that don't move: three points each.
class MeshCollider final : public Collider {
 public:
  explicit MeshCollider(std::vector<vec3> triangles = {}) : Collider(vec3(0)), triangles_(std::move(triangles)) {}

 private:
  std::unique_ptr<btCollisionShape> makeShape(vec3 scale) const override;
  std::vector<vec3> triangles_;
};

/// The first touch of two solid shapes.
struct Contact {
  Collider& own;
  Collider& other;
  vec3 point;
  vec3 normal;    // away from the other
  vec3 velocity;  // relative to the other, before the touch
};

}  // namespace engine
