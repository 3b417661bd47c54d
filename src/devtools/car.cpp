#include <algorithm>

#include "engine/graphics/renderer.hpp"
#include "engine/input.hpp"
#include "engine/physics/physics.hpp"
#include "engine/physics/vehicle.hpp"
#include "engine/scene.hpp"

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

ENGINE_COMPONENT(Car)

namespace {

constexpr engine::vec3 kBody{1.7f, 0.5f, 4};
constexpr float kMass = 800;      // kilograms
constexpr float kRadius = 0.35f;  // metres
constexpr float kLeastInput = 0.05f;
constexpr float kRolling = 10;  // turns a minute: faster than this, the car is moving
enum Place : std::size_t { frontLeft, frontRight, rearLeft, rearRight };
constexpr std::array kWheels{"frontLeft", "frontRight", "rearLeft", "rearRight"};

engine::MaterialPtr paint(engine::vec4 colour) {
  const auto material = std::make_shared<engine::Material>("car");
  material->set("_BaseColor", colour);
  return material;
}

float axis(const char* least, const char* most) {
  return (engine::input::keyHeld(most) ? 1.0f : 0.0f) - (engine::input::keyHeld(least) ? 1.0f : 0.0f);
}

}  // namespace

void Car::start() {
  object.add<engine::BoxCollider>(kBody);
  object.add<engine::RigidBody>().mass = kMass;
  const auto body = std::make_shared<engine::Mesh>("car");
  body->addBox({0, 0, 0}, kBody);
  body->addBox({0, 0.5f, -0.3f}, {1.5f, 0.5f, 2});
  body->calculateNormals();
  object.add<engine::MeshRenderer>(body, paint({0.7f, 0.08f, 0.05f, 1}));
  const auto tyre = std::make_shared<engine::Mesh>("tyre");
  tyre->addTube({-0.12f, 0, 0}, {0.12f, 0, 0}, kRadius, kRadius, 20);
  tyre->calculateNormals();

  auto& vehicle = object.add<engine::Vehicle>();
  for (const char* name : kWheels) {
    engine::Object& shown = anchor(name);
    shown.add<engine::MeshRenderer>(tyre, paint({0.05f, 0.05f, 0.05f, 1}));
    vehicle.wheels.push_back({shown, kRadius});
  }
  vehicle.centreOfMass = anchor("centreOfMass").localPose().position;
  vehicle.substeps = 5;
}

void Car::update() {
  horizontal = axis("left", "right");
  vertical = axis("down", "up");
  if (engine::input::takeBack()) engine::loadScene("devtools").open();
}

void Car::physicsStep() {
  const bool isRolling = wheel(rearLeft).rpm > kRolling && wheel(rearRight).rpm > kRolling;
  if (vertical < kLeastInput && isRolling)
    drive(0, maxBrakeTorque * std::max(0.0f, -vertical));
  else if (vertical != kLeastInput)
    drive(maxTorque * vertical, 0);
  wheel(frontLeft).steerAngle = wheel(frontRight).steerAngle = horizontal * maxSteerAngle;
}

void Car::drive(float motorTorque, float brakeTorque) {
  for (std::size_t i = 0; i < kWheels.size(); ++i) wheel(i).brakeTorque = brakeTorque;
  wheel(rearLeft).motorTorque = wheel(rearRight).motorTorque = motorTorque;
}
