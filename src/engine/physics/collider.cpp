#include "engine/physics/collider.hpp"

#include "engine/physics/space.hpp"
#include "engine/text.hpp"

namespace engine {

Collider::Collider(vec3 centre) : centre_(centre) {}

Collider::~Collider() { disable(); }

void Collider::enable() {
  if (!space_) PhysicsSpace::of(object).add(*this);
}
void Collider::disable() {
  if (space_) space_->remove(*this);
}

void Collider::changed() {
  if (!space_) return;
  disable();
  enable();
}

void Collider::configure(const Attributes& attributes) {
  setTrigger(attributes("trigger") == "true");
  bounce = static_cast<float>(text::toNumber(attributes("bounce")).value_or(bounce));
  friction = static_cast<float>(text::toNumber(attributes("friction")).value_or(friction));
}

void Collider::setTrigger(bool trigger) {
  if (std::exchange(trigger_, trigger) != trigger) changed();
}

std::unique_ptr<btCollisionShape> BoxCollider::makeShape(vec3 scale) const {
  return std::make_unique<btBoxShape>(toBullet(glm::abs(size_ * scale) * 0.5f));
}

std::unique_ptr<btCollisionShape> SphereCollider::makeShape(vec3 scale) const {
  return std::make_unique<btSphereShape>(radius_ * std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)}));
}

std::unique_ptr<btCollisionShape> CapsuleCollider::makeShape(vec3 scale) const {
  const float radius = radius_ * std::max(std::abs(scale.x), std::abs(scale.z));
  return std::make_unique<btCapsuleShape>(radius, std::max(0.0f, height_ * std::abs(scale.y) - 2 * radius));
}

std::unique_ptr<btCollisionShape> PlaneCollider::makeShape(vec3 /*scale*/) const {
  return std::make_unique<btStaticPlaneShape>(btVector3(0, 1, 0), 0.0f);
}

namespace {

/// Bullet's shape only refers to the triangles.
struct Triangles {
  std::unique_ptr<btTriangleMesh> mesh;
};
struct MeshShape : private Triangles, public btBvhTriangleMeshShape {
  explicit MeshShape(std::unique_ptr<btTriangleMesh> triangles)
      : Triangles{std::move(triangles)}, btBvhTriangleMeshShape(mesh.get(), true) {}
};

}  // namespace

std::unique_ptr<btCollisionShape> MeshCollider::makeShape(vec3 scale) const {
  if (triangles_.size() < 3) return std::make_unique<btEmptyShape>();
  auto mesh = std::make_unique<btTriangleMesh>();
  for (std::size_t i = 0; i + 2 < triangles_.size(); i += 3)
    mesh->addTriangle(toBullet(triangles_[i] * scale), toBullet(triangles_[i + 1] * scale),
                      toBullet(triangles_[i + 2] * scale));
  return std::make_unique<MeshShape>(std::move(mesh));
}

ENGINE_COMPONENT(BoxCollider)
ENGINE_COMPONENT(SphereCollider)
ENGINE_COMPONENT(CapsuleCollider)
ENGINE_COMPONENT(PlaneCollider)
ENGINE_COMPONENT(MeshCollider)

}  // namespace engine
