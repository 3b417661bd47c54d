#include "engine/physics/vehicle.hpp"

#include <glm/gtc/constants.hpp>

#include "engine/physics/physics.hpp"
#include "engine/physics/space.hpp"
#include "engine/time.hpp"

namespace engine {

namespace {

constexpr float kSpring = 0.3f;  // metres, at rest

btRaycastVehicle::btVehicleTuning tuning() {
  btRaycastVehicle::btVehicleTuning springs;
  springs.m_suspensionStiffness = 40;
  springs.m_suspensionCompression = 3.8f;
  springs.m_suspensionDamping = 5;
  springs.m_maxSuspensionForce = 1e5f;
  springs.m_frictionSlip = 1.5f;
  return springs;
}

/// Finds the ground below a wheel.
struct Feeler : btVehicleRaycaster {
  const RigidBody* own = nullptr;

  void* castRay(const btVector3& from, const btVector3& to, btVehicleRaycasterResult& result) override {
    const vec3 start = fromBullet(from), way = fromBullet(to) - start;
    const float length = glm::length(way);
    const RayHit hit = engine::castRay(start, way / length, length,
                                       [this](const Collider& c) { return !c.isTrigger() && c.body() != own; });
    if (!hit) return nullptr;
    result.m_hitPointInWorld = toBullet(hit.point);
    result.m_hitNormalInWorld = toBullet(hit.normal);
    result.m_distFraction = hit.distance / length;
    return hit.collider;
  }
};

}  // namespace

/// Bullet's vehicle on a body that is in no world: it only finds what the wheels do to the velocity.
struct Vehicle::Model {
  explicit Model(const Vehicle& vehicle)
      : body(vehicle.object.component<RigidBody>()),
        shape(toBullet(vehicle.object.component<BoxCollider>().size() * 0.5f)),
        chassis(btRigidBody::btRigidBodyConstructionInfo(body.mass, nullptr, &shape, inertia())),
        car(tuning(), &chassis, &feeler) {
    feeler.own = &body;
    car.setCoordinateSystem(0, 1, 2);
    for (const Wheel& wheel : vehicle.wheels) {
      const vec3 top = wheel.shown.localPose().position + vec3(0, kSpring, 0) - vehicle.centreOfMass;
      car.addWheel(toBullet(top), {0, -1, 0}, {-1, 0, 0}, kSpring, wheel.radius, tuning(), false).m_rollInfluence =
          0.1f;
    }
  }
  btVector3 inertia() const {
    btVector3 found;
    shape.calculateLocalInertia(body.mass, found);
    return found;
  }

  RigidBody& body;
  btBoxShape shape;
  btRigidBody chassis;
  Feeler feeler;
  btRaycastVehicle car;
};

Vehicle::Vehicle() = default;
Vehicle::~Vehicle() = default;

void Vehicle::physicsStep() {
  if (wheels.empty()) return;
  if (!model_) model_ = std::make_unique<Model>(*this);
  auto& [body, shape, chassis, feeler, car] = *model_;
  const vec3 arm = object.rotation() * centreOfMass;
  chassis.proceedToTransform(toBullet(Pose{object.position() + arm, object.rotation()}));
  chassis.setLinearVelocity(toBullet(body.velocity() + glm::cross(body.spin(), arm)));
  chassis.setAngularVelocity(toBullet(body.spin()));

  const float seconds = time::fixedDelta() / static_cast<float>(substeps);
  for (int i = 0; i < static_cast<int>(wheels.size()); ++i) {
    const Wheel& wheel = wheels[static_cast<std::size_t>(i)];
    car.applyEngineForce(wheel.motorTorque / wheel.radius, i);
    car.setBrake(wheel.brakeTorque / wheel.radius * seconds, i);
    car.setSteeringValue(glm::radians(wheel.steerAngle), i);
  }
  for (int i = 0; i < substeps; ++i) {
    car.updateVehicle(seconds);
    btTransform next;
    chassis.predictIntegratedTransform(seconds, next);
    chassis.proceedToTransform(next);
  }
  const vec3 spin = fromBullet(chassis.getAngularVelocity());
  body.setSpin(spin);
  body.setVelocity(fromBullet(chassis.getLinearVelocity()) - glm::cross(spin, arm));

  for (int i = 0; i < static_cast<int>(wheels.size()); ++i) {
    const btWheelInfo& info = car.getWheelInfo(i);
    Wheel& wheel = wheels[static_cast<std::size_t>(i)];
    wheel.rpm = info.m_deltaRotation / seconds * 60 / glm::two_pi<float>();
    const vec3 top = fromBullet(info.m_chassisConnectionPointCS) + centreOfMass;
    wheel.shown.setLocalPosition(top - vec3(0, info.m_raycastInfo.m_suspensionLength, 0));
    wheel.shown.setLocalRotation(euler({0, wheel.steerAngle, 0}) * euler({glm::degrees(info.m_rotation), 0, 0}));
  }
}

ENGINE_COMPONENT(Vehicle)

}  // namespace engine
