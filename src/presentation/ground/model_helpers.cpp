#include "presentation/ground/model_helpers.hpp"

#include <utility>

#include "ballplay/ball/ball_information_holder.hpp"
#include "engine/graphics/atlas.hpp"
#include "engine/graphics/particles.hpp"
#include "engine/time.hpp"
#include "engine/ui/read.hpp"

using engine::vec3;

ENGINE_COMPONENT(LateUpdateJointTransform, order(800))
ENGINE_COMPONENT(HeadTowardsBall)
ENGINE_COMPONENT(RotateAnimation)
ENGINE_COMPONENT(SkinnedMeshCombiner)
ENGINE_COMPONENT(NormalReCalculator)
ENGINE_COMPONENT(UnscaledTimeParticle)

void SkinnedMeshCombiner::configure(const engine::Attributes& attributes) {
  engine::ui::Reader{attributes}.flag("combines", doCombine);
}

void SkinnedMeshCombiner::update() {
  if (std::exchange(doCombine, false)) combine();
}

/// All figures have the same skeleton, so the joints of the parts keep their numbers.
void SkinnedMeshCombiner::combine() {
  std::vector<engine::MeshPtr> parts;
  std::vector<engine::TexturePtr> textures;
  std::vector<engine::Ref<engine::Object>> taken;
  for (engine::SkinnedRenderer* part : object.allBelow<engine::SkinnedRenderer>(false)) {
    if (&part->object == &object || !part->mesh) continue;
    parts.push_back(part->mesh);
    if (const auto texture = part->material() ? part->material()->texture("_BaseMap") : nullptr)
      textures.push_back(texture);
    taken.emplace_back(part->object);
  }
  if (parts.empty()) return;
  for (const auto& part : taken)
    if (part) part->destroy();

  const engine::Atlas atlas = engine::packTextures(textures, 128);
  const auto whole = std::make_shared<engine::Mesh>(object.name);
  for (std::size_t k = 0; k < parts.size(); ++k) {
    engine::Mesh part = *parts[k];
    if (k < atlas.areas.size()) {
      const engine::vec4& area = atlas.areas[k];
      for (engine::vec2& uv : part.uvs)
        uv = engine::vec2(area) + engine::vec2(area.z, area.w) * glm::clamp(uv, 0.0f, 1.0f);
    }
    whole->append(part);
  }
  const auto material = std::make_shared<engine::Material>("Diffuse");
  material->set("_BaseMap", atlas.texture);
  object.add<engine::SkinnedRenderer>(whole, material);
}

engine::Routine NormalReCalculator::_normalReCalculate() {
  while (true) {
    refresh();
    co_await engine::seconds(0.5f);
  }
}

void NormalReCalculator::refresh() {
  if (const auto* figure = object.get<engine::SkinnedRenderer>(); figure && figure->mesh) figure->mesh->changed();
}

void UnscaledTimeParticle::update() {
  if (engine::time::scale() >= 0.01f) return;
  for (engine::Particles* particles : object.allBelow<engine::Particles>(false))
    particles->advance(engine::time::realDelta());
}

vec3 LateUpdateJointTransform::eularRotation() const {
  const vec3 degrees = engine::toEuler(rotation);
  return degrees - 360.0f * glm::floor(degrees / 360.0f);
}

void LateUpdateJointTransform::lateUpdate() {
  if (updatePosition)
    object.setPosition(position);
  else
    position = object.position();
  if (updateRotation)
    object.setRotation(rotation);
  else
    rotation = object.rotation();
}

void HeadTowardsBall::enable() {
  if (headJoint) headJoint->updateRotation = true;
}
void HeadTowardsBall::disable() {
  if (headJoint) headJoint->updateRotation = false;
}

/// Turns the joint to the ball. The added angles are needed because the joint's own forward axis points sideways.
void HeadTowardsBall::update() {
  const BallInformationHolder* ball = BallInformationHolder::ballInfo;
  if (!headJoint || !ball) return;
  headJoint->rotation =
      engine::lookRotation(ball->position() - headJoint->object.position()) * engine::euler({0, 270, 270});
}

void RotateAnimation::configure(const engine::Attributes& attributes) {
  const engine::ui::Reader read{attributes};
  read.number("speed", speed);
  if (attributes("axis") == "x") axis = {1, 0, 0};
  if (attributes("axis") == "z") axis = {0, 0, 1};
}

void RotateAnimation::update() {
  object.setLocalRotation(object.localPose().rotation *
                          glm::angleAxis(glm::radians(speed * engine::time::delta()), engine::unit(axis)));
}
