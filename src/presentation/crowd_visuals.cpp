#include "presentation/crowd_visuals.hpp"

#include <algorithm>
#include <cmath>

#include "ballplay/ball_information_holder.hpp"
#include "core/app_config.hpp"
#include "core/qx_app_config.hpp"
#include "engine/random.hpp"
#include "engine/services_device.hpp"
#include "match/ball_char.hpp"
#include "match/match.hpp"
#include "presentation/crowd_sound_modulator.hpp"
#include "presentation/stadium_plan.hpp"

using engine::lerp;
using engine::Pixel;
using engine::vec3;

ENGINE_COMPONENT(CrowdAnimationManager)

engine::Ref<CrowdAnimationManager> CrowdAnimationManager::instance;

namespace {

constexpr float kUsualPace = 5;
constexpr float kSeatsPerMeter = 1.6f;

Pixel toPixel(vec3 color) {
  const auto part = [](float share) { return static_cast<std::uint8_t>(engine::clamp01(share) * 255); };
  return {part(color.r), part(color.g), part(color.b), 255};
}

/// Half of them wear the colours of the ground, the others whatever they like; all of it washed and some of it dark.
std::vector<Pixel> wardrobe(const stadium_plan::Ground& ground) {
  std::vector<Pixel> clothes;
  engine::Random& random = engine::looseRandom();
  const auto worn = [&](vec3 color) {
    const float grey = (color.r + color.g + color.b) / 3;
    clothes.push_back(toPixel(glm::mix(vec3(grey), color, random.range(0.6f, 0.95f)) * random.range(0.55f, 1.0f)));
  };
  for (int i = 0; i < 48; ++i) {
    worn(ground.shirts[static_cast<std::size_t>(i) % ground.shirts.size()]);
    i % 3 == 0 ? worn(vec3(random.range(0.08f, 0.3f))) : worn({random.value(), random.value(), random.value()});
  }
  return clothes;
}

}  // namespace

float CrowdGenerator::distanceBetweenPointAndLine(vec3 A, vec3 B, vec3 Pt) {
  return glm::length(glm::cross(A - B, A - Pt)) / glm::length(A - B);
}

int CrowdGenerator::rows() const {
  return std::max(1, static_cast<int>(distanceBetweenPointAndLine(topLeft, topRight, bottomLeft) * rowsPerMeter));
}

int CrowdGenerator::seats(int row) const {
  const float down = static_cast<float>(row) / static_cast<float>(rows());
  return static_cast<int>(glm::distance(lerp(topLeft, bottomLeft, down), lerp(topRight, bottomRight, down)) *
                          seatsPerMeter);
}

void CrowdGenerator::seatTo(std::vector<Person>& crowd) const {
  engine::Random& random = engine::looseRandom();
  const vec3 along = engine::unit(topRight - topLeft);
  const float heading = glm::degrees(std::atan2(-along.z, along.x)) + 180;  // towards the lower edge
  const auto byte = [&](int from, int to) { return static_cast<std::uint8_t>(random.range(from, to)); };
  for (int row = 0; row <= rows(); ++row) {
    const float down = static_cast<float>(row) / static_cast<float>(rows());
    const vec3 left = lerp(topLeft, bottomLeft, down);
    for (int seat = 0; seat < seats(row); ++seat) {
      if (!random.chance(taken * 100)) continue;
      Pixel worn = random.pick(clothes);
      worn.a = byte(215, 256);
      crowd.push_back({left + along * ((static_cast<float>(seat) + 0.5f) / seatsPerMeter),
                       heading + random.range(-12.0f, 12.0f),
                       worn,
                       {byte(0, 256), byte(0, 256), byte(0, 256), byte(0, 256)}});
    }
  }
}

void CrowdGenerator::addRows(engine::Mesh& mesh) const {
  engine::Random& random = engine::looseRandom();
  const vec3 up{0, height, 0}, facing = engine::unit(glm::cross(engine::kUp, topRight - topLeft));
  for (int row = 0; row <= rows(); ++row) {
    const float down = static_cast<float>(row) / static_cast<float>(rows());
    const vec3 left = lerp(topLeft, bottomLeft, down), along = engine::unit(topRight - topLeft);
    const auto count = static_cast<float>(seats(row));
    const vec3 right = left + along * (count / seatsPerMeter);
    mesh.addQuad(left, left + up, right + up, right, {0, 0}, {count, 1});
    const auto byte = [&random] { return static_cast<std::uint8_t>(random.range(0, 256)); };
    mesh.colors.resize(mesh.positions.size());
    std::fill(mesh.colors.end() - 4, mesh.colors.end(),
              Pixel{byte(), byte(), 0, static_cast<std::uint8_t>(taken * 255)});
    std::fill(mesh.normals.end() - 4, mesh.normals.end(), facing);
  }
}

void CrowdAnimationManager::wake() {
  instance = this;
  const auto& ground = stadium_plan::ground(Match::mmd ? Match::mmd->SelectedStadiumInMatch.id : "");
  const std::vector<Pixel> clothes = wardrobe(ground);
  std::vector<CrowdGenerator::Person> people;
  crowd.rows = std::make_shared<engine::Mesh>("crowd/rows");
  for (const stadium_plan::Block& block : stadium_plan::blocks(ground)) {
    CrowdGenerator stand{block.bottomLeft, block.bottomRight, block.topRight, block.topLeft};
    stand.rowsPerMeter = (static_cast<float>(block.rows) - 0.5f) /
                         CrowdGenerator::distanceBetweenPointAndLine(block.topLeft, block.topRight, block.bottomLeft);
    stand.seatsPerMeter = kSeatsPerMeter;
    stand.taken = block.taken;
    stand.clothes = clothes;
    stand.seatTo(people);
    stand.addRows(*crowd.rows);
  }
  crowd.setPeople(std::move(people));
  const auto wardrobe = std::make_shared<engine::Texture>("wardrobe", static_cast<int>(clothes.size()), 1);
  wardrobe->edit() = clothes;
  wardrobe->smooth = wardrobe->mipmaps = false;
  crowd.painted = std::make_shared<engine::Material>("crowd rows", "crowd_rows");
  crowd.painted->set("_People", engine::findTexture("Textures/HalfAnimated_v3"));
  crowd.painted->set("_Wardrobe", wardrobe);
  const float gigabytes = static_cast<float>(engine::device::memory()) / 1024;
  if (QxAppConfig::config && std::nearbyint(gigabytes) < static_cast<float>(QxAppConfig::config->minReqRamCrowdAnim))
    crowd.pace = 0;
}

void CrowdAnimationManager::TurnAnimation(float speed) { crowd.pace = speed / kUsualPace; }

/// A boundary or a wicket brings them to their feet; at any other ball they only lean forward.
void CrowdAnimationManager::update() {
  const BallInformationHolder* ball = BallInformationHolder::ballInfo;
  const bool celebrates = ball && ball->ballchar && (ball->ballchar->reachedBoundary || ball->ballchar->isWicket);
  crowd.excitement = CrowdSoundModulator::instance->enthusiasmTarget * (celebrates ? 2.1f : 0.8f);
}
