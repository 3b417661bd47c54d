#pragma once

#include <memory>
#include <vector>

#include "engine/component.hpp"

namespace engine {

/// Puts a free body on sprung wheels, which drive, brake and steer it. The body's shape is to hang above the ground.
class Vehicle : public Component {
 public:
  struct Wheel {
    /// The visible wheel, a child of the vehicle. Its place is where the spring holds the wheel.
    Object& shown;
    float radius;
    float motorTorque = 0;  // newton metres, forward
    float brakeTorque = 0;  // newton metres
    float steerAngle = 0;   // degrees, to the right
    float rpm = 0;          // turns a minute, forward
  };

  Vehicle();
  ~Vehicle() override;

  /// All wheels must be added before the first step.
  std::vector<Wheel> wheels;
  /// Relative to the vehicle's own origin, in metres.
  vec3 centreOfMass{0};
  /// The springs are worked out so many times in a step.
  int substeps = 1;

 private:
  struct Model;

  void physicsStep() override;

  std::unique_ptr<Model> model_;
};

}  // namespace engine
