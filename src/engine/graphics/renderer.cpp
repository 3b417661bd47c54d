#include "engine/graphics/renderer.hpp"

#include <algorithm>
#include <map>

#include "engine/animation/animator.hpp"
#include "engine/graphics/camera.hpp"
#include "engine/graphics/draw_list.hpp"

namespace engine {

ENGINE_COMPONENT(MeshRenderer)
ENGINE_COMPONENT(SkinnedRenderer)

namespace {

unsigned stillsHidden = 0;

}  // namespace

void Renderer::disable() {
  Listed::disable();
  if (isStill()) ++stillsHidden;
}
unsigned Renderer::stillVersion() {
  // Counted on each call: a renderer learns that it is still only after it was shown.
  return 2 * stillsHidden + static_cast<unsigned>(std::ranges::count_if(listed, &Renderer::isStill));
}

bool Renderer::isVisible() const {
  if (!isActive()) return false;
  const Bounds box = bounds();
  return std::ranges::any_of(Camera::allActive(), [&](const Camera* camera) {
    return (camera->layers >> object.layer & 1) != 0 && camera->sees(box);
  });
}

Material& MeshRenderer::ownMaterial(int index) {
  const auto i = static_cast<std::size_t>(index);
  if (materials.size() <= i) materials.resize(i + 1, materials.empty() ? nullptr : materials.back());
  owned_.resize(materials.size());
  if (owned_[i] != materials[i].get() || !materials[i]) {
    materials[i] = materials[i] ? ownCopy(*materials[i]) : std::make_shared<Material>(object.name);
    owned_[i] = materials[i].get();
  }
  return *materials[i];
}

Bounds MeshRenderer::boundsAt(const Pose& place) const { return mesh ? mesh->bounds().placed(place) : Bounds{}; }

void MeshRenderer::addTo(DrawList& list) const {
  if (!mesh) return;
  Pose place = isStatic ? object.worldPose() : list.motion.place(object);
  if (leastPixels > 0 && list.purpose == DrawList::Purpose::picture) {
    const float high = mesh->bounds().size().y * place.scale.y;  // however the thing is turned
    const float least = leastPixels * list.pixel * glm::distance(place.position, list.eye.position);
    if (high < least) {
      place.scale *= least / high;
      place.position.y = std::max(place.position.y, least / 2);
    }
  }
  list.add(*mesh, materials, place);
}

Animator* SkinnedRenderer::animator() const {
  if (!animator_)
    for (const Object* at = &object; at && !animator_; at = at->parent()) animator_ = at->get<Animator>();
  return animator_;
}

Bounds SkinnedRenderer::boundsAt(const Pose& place) const {
  // A box that is large enough for any pose: a dive is longer than a man, a leap higher.
  const Animator* moved = animator();
  const vec3 feet = moved ? moved->placeSeen().position : place.position;
  return {feet + vec3(-2.2f, -0.1f, -2.2f), feet + vec3(2.2f, 2.9f, 2.2f)};
}

void SkinnedRenderer::addTo(DrawList& list) const {
  const Animator* moved = animator();
  if (!mesh || !moved) return;
  list.add(*mesh, materials, list.motion.place(*moved), *moved, leastDetail);
}

void mergeStatic(Object& root) {
  struct Heap {
    MeshPtr mesh;
    std::vector<MeshRenderer*> from;
    MeshRenderer* first;
  };
  // One joint mesh for each material, layer and block of the ground, so that a camera need not draw the far side.
  std::map<std::tuple<Material*, int, bool, int, int>, Heap> heaps;
  constexpr float kBlock = 80;
  for (MeshRenderer* renderer : root.allBelow<MeshRenderer>(false)) {
    if (!renderer->isStatic || !renderer->isActive() || !renderer->mesh || renderer->mesh->partCount() > 1) continue;
    if (renderer->materials.empty()) continue;
    const vec3 centre = renderer->bounds().centre();
    const vec3 size = renderer->bounds().size();
    if (std::max(size.x, size.z) > kBlock) continue;  // large meshes stay as they are
    const auto cell = [](float v) { return static_cast<int>(std::floor(v / kBlock)); };
    Heap& heap =
        heaps[{renderer->material(), renderer->object.layer, renderer->castsShadow, cell(centre.x), cell(centre.z)}];
    if (heap.from.empty()) heap = {std::make_shared<Mesh>("merged"), {}, renderer};
    heap.from.push_back(renderer);
  }
  for (auto& [key, heap] : heaps) {
    if (heap.from.size() < 2) continue;
    for (MeshRenderer* renderer : heap.from) heap.mesh->append(*renderer->mesh, renderer->object.worldPose());
    auto& holder = *new Object("merged", &root);
    holder.layer = heap.first->object.layer;
    holder.setPosition({0, 0, 0});
    holder.setRotation(kNoTurn);
    auto& merged = holder.add<MeshRenderer>(heap.mesh, heap.first->materials.front());
    merged.castsShadow = heap.first->castsShadow;
    merged.isStatic = true;
    for (MeshRenderer* renderer : heap.from) renderer->setEnabled(false);
  }
}

}  // namespace engine
