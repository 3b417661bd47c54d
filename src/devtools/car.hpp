#pragma once

#include "engine/physics/vehicle.hpp"

/// A car that is driven over the grass with the arrow keys. It tests wheels and springs. The back key returns to the
/// tools.
class Car : public engine::Component {
 public:
  float maxTorque = 1000;      // newton metres
  float maxBrakeTorque = 500;  // newton metres
  float maxSteerAngle = 35;    // degrees

 private:
  void start() override;
  void update() override;
  void physicsStep() override;

  engine::Vehicle::Wheel& wheel(std::size_t place) { return object.component<engine::Vehicle>().wheels.at(place); }
  void drive(float motorTorque, float brakeTorque);

  float horizontal = 0, vertical = 0;  // -1 to 1
};
