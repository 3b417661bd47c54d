#include "engine/graphics/crowd.hpp"

#include <algorithm>
#include <map>

#include "engine/graphics/draw_list.hpp"
#include "engine/graphics/quality.hpp"
#include "engine/random.hpp"
#include "engine/time.hpp"

namespace engine {

ENGINE_COMPONENT(CrowdRenderer)

namespace {

enum Part { clothes, skin, hair, trousers };

/// Texture coordinates of what was added since `first` say what it is.
void mark(Mesh& mesh, std::size_t first, Part part, bool isArm = false) {
  mesh.uvs.resize(mesh.positions.size());
  for (std::size_t i = first; i < mesh.uvs.size(); ++i) mesh.uvs[i] = {part, isArm ? 1 : 0};
}

/// A person who sits, as he looks from some metres on.
MeshPtr seated(int sides) {
  auto mesh = std::make_shared<Mesh>("crowd/person");
  const auto tube = [&](vec3 from, vec3 to, float a, float b, Part part, bool isArm = false) {
    const std::size_t first = mesh->positions.size();
    mesh->addTube(from, to, a, b, sides, false);
    mark(*mesh, first, part, isArm);
  };
  tube({0, 0.42f, 0}, {0, 0.78f, 0.02f}, 0.17f, 0.20f, clothes);
  tube({0, 0.755f, 0.02f}, {0, 0.98f, 0.0f}, 0.20f, 0.06f, clothes);
  std::size_t first = mesh->positions.size();
  mesh->addSphere({0, 1.10f, 0.02f}, {0.085f, 0.12f, 0.1f}, 4, sides);
  mark(*mesh, first, skin);
  first = mesh->positions.size();
  mesh->addSphere({0, 1.145f, -0.005f}, {0.095f, 0.1f, 0.108f}, 4, sides);
  mark(*mesh, first, hair);
  for (const float side : {-1.0f, 1.0f}) {
    tube({0.09f * side, 0.47f, 0.02f}, {0.1f * side, 0.48f, 0.45f}, 0.09f, 0.07f, trousers);
    tube({0.1f * side, 0.48f, 0.43f}, {0.1f * side, 0.04f, 0.46f}, 0.07f, 0.05f, trousers);
    tube({0.21f * side, 0.86f, 0.0f}, {0.24f * side, 0.60f, 0.1f}, 0.055f, 0.045f, clothes, true);
    tube({0.24f * side, 0.60f, 0.1f}, {0.10f * side, 0.56f, 0.32f}, 0.04f, 0.035f, skin, true);
  }
  return mesh;
}

/// The same from afar: chest, shoulders, face and hair, each a single facet.
MeshPtr distant() {
  auto mesh = std::make_shared<Mesh>("crowd/far");
  const auto facet = [&](float low, float high, float wide, float wideAbove, float z, Part part) {
    const std::size_t first = mesh->positions.size();
    mesh->addQuad({wide, low, z}, {wideAbove, high, z}, {-wideAbove, high, z}, {-wide, low, z});
    mark(*mesh, first, part);
  };
  facet(0.42f, 0.82f, 0.19f, 0.24f, 0.08f, clothes);
  facet(0.82f, 0.97f, 0.24f, 0.09f, 0.07f, clothes);
  facet(0.95f, 1.12f, 0.08f, 0.09f, 0.06f, skin);
  facet(1.10f, 1.23f, 0.10f, 0.07f, 0.06f, hair);
  return mesh;
}

[[maybe_unused]] const bool kRegistered = [] {
  registerMesh("crowd/person", [] { return seated(7); });
  registerMesh("crowd/far", distant);
  return true;
}();

constexpr float kBlock = 12;

}  // namespace

CrowdRenderer::CrowdRenderer() { castsShadow = false; }

void CrowdRenderer::setPeople(std::vector<Person> people) {
  const auto cell = [](const Person& p) {
    const glm::ivec3 at = glm::floor(p.position / kBlock);
    return std::tuple(at.x, at.z, at.y);
  };
  std::map<std::tuple<int, int, int>, std::vector<Person>> cells;
  for (Person& person : people) cells[cell(person)].push_back(person);
  people_.clear(), blocks_.clear();
  bounds_ = {};
  for (auto& [at, neighbours] : cells) {
    // In any order: the first few are then a fair sample for machines that cannot draw all.
    looseRandom().shuffle(neighbours);
    Block block{{}, static_cast<int>(people_.size()), static_cast<int>(neighbours.size())};
    for (const Person& person : neighbours) {
      block.bounds.add(person.position - vec3(0.5f, 0, 0.5f));
      block.bounds.add(person.position + vec3(0.5f, 2.2f, 0.5f));
    }
    bounds_.add(block.bounds);
    blocks_.push_back(block);
    people_.insert(people_.end(), neighbours.begin(), neighbours.end());
  }
  ++version_;
}

void CrowdRenderer::update() {
  shown_ = lerp(shown_, excitement, time::delta() * (excitement > shown_ ? 3.0f : 0.7f));
  clock_ = std::fmod(clock_ + time::delta() * pace, 3600.0f);
  if (painted && quality().crowd == 0) painted->set("_Mood", vec4(shown_, clock_, 0, 0));
}

void CrowdRenderer::addTo(DrawList& list) const {
  if (rows && quality().crowd == 0) return list.add(*rows, {painted}, object.worldPose());
  static const auto usual = std::make_shared<Material>("crowd", "crowd");
  static const MeshPtr person = findMesh("crowd/person"), far = findMesh("crowd/far");
  const Material& look = material ? *material : *usual;
  for (const Block& block : blocks_) {
    const Bounds box = block.bounds.placed(object.worldPose());
    if (!list.frustum->touches(box)) continue;
    const float distance = glm::distance(list.eye.position, box.centre());
    const bool isNear = distance * list.pixel < 0.05f;  // a head of five pixels
    const int count = static_cast<int>(std::ceil(static_cast<float>(block.count) * std::max(0.3f, quality().crowd)));
    list.addCrowd(*this, look, isNear ? (mesh ? *mesh : *person) : (farMesh ? *farMesh : *far), block.first, count);
  }
}

std::vector<CrowdRenderer::Person> seatPeople(vec3 frontLeft, vec3 frontRight, vec3 backRight, vec3 backLeft,
                                              float rowStep, float seatStep, float share,
                                              const std::vector<Pixel>& colors) {
  std::vector<CrowdRenderer::Person> people;
  Random& random = looseRandom();
  const vec3 front = unit(frontRight - frontLeft);
  const float heading = glm::degrees(std::atan2(-front.z, front.x)) + 180;
  const int rows = std::max(1, static_cast<int>(glm::distance(frontLeft, backLeft) / rowStep));
  const auto byte = [&](int from, int to) { return static_cast<std::uint8_t>(random.range(from, to)); };
  for (int row = 0; row < rows; ++row) {
    const float back = static_cast<float>(row) / static_cast<float>(rows);
    const vec3 left = lerp(frontLeft, backLeft, back), right = lerp(frontRight, backRight, back);
    const int seats = static_cast<int>(glm::distance(left, right) / seatStep);
    for (int seat = 0; seat < seats; ++seat) {
      if (!random.chance(share * 100)) continue;
      const float along = (static_cast<float>(seat) + 0.5f) / static_cast<float>(seats);
      Pixel worn = colors.empty() ? Pixel{byte(20, 245), byte(20, 245), byte(20, 245), 255} : random.pick(colors);
      worn.a = byte(215, 256);
      people.push_back({lerp(left, right, along),
                        heading + random.range(-12.0f, 12.0f),
                        worn,
                        {byte(0, 256), byte(0, 256), byte(0, 256), byte(0, 256)}});
    }
  }
  return people;
}

}  // namespace engine
