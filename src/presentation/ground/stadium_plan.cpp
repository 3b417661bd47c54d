#include "presentation/ground/stadium_plan.hpp"

#include <algorithm>
#include <cmath>

using engine::vec2;
using engine::vec3;

namespace stadium_plan {

namespace {

constexpr float kAisle = 0.6f;       // half an aisle's width, in metres
constexpr float kSeatDepth = 0.62f;  // behind the front edge of its row

// clang-format off
constexpr std::array kStands{
    //    mark  first row   last row      depth   boxes  first row  last row       depth  roof        taken
    Stand{'A', {84, 1.5f,   104, 11.5f,   1.0f},  true,  {101, 17,  127, 34,       1.0f}, Roof::slab,  0.97f},
    Stand{'W', {84, 1.5f,   104, 11.5f,   1.0f},  true,  {101, 17,  127, 34,       1.0f}, Roof::sails, 0.97f},
    Stand{'G', {84, 1.5f,   110, 14.0f,   1.0f},  false, {},                              Roof::gable, 0.95f},
    Stand{'L', {84, 1.5f,   107, 12.5f,   1.0f},  false, {},                              Roof::none,  0.93f},
    Stand{'V', {84, 1.5f,   104, 11.5f,   1.0f},  true,  {},                              Roof::slab,  0.97f},  // below a big screen
    Stand{'T', {94, 7.0f,   104, 11.5f,   1.0f},  true,  {101, 17,  127, 34,       1.0f}, Roof::slab,  0.97f},  // behind a sight screen
    Stand{'S', {94, 7.0f,   107, 13.0f,   1.0f},  false, {},                              Roof::none,  0.95f},  // behind a sight screen
    Stand{'P', {88, 2.2f,   98, 6.2f,     1.0f},  false, {},                              Roof::none,  0.85f},  // pavilion
    Stand{'H', {88, 1.0f,   118, 9.0f,    1.7f},  false, {},                              Roof::none,  0.55f},  // grass bank
    Stand{'O', {},                                false, {},                              Roof::none,  0},      // a way in
};

// The evening sun stands over sector 32: it reaches the grass where the stand there is low. The way to the dressing
// rooms is sector 31.
constexpr std::string_view kMaharashtra = "SLLLLWWWWOWWWWWOWWWWWOLPPPLLLLLOLLLOWWWWWOWWWWWL";
constexpr std::string_view kQuenholt    = "TAVVVAAAAAAAAAAAAAAAAAAATAAVVVAOAAAAAAAAAAAAAAAA";
constexpr std::string_view kSoldra      = "PPLLLGGGGOAAAAAAAAAOGGGLSLLLLLLOHHHHLLLLOGGGGGLP";
// clang-format on
static_assert(kMaharashtra.size() == kSectors && kQuenholt.size() == kSectors && kSoldra.size() == kSectors);

}  // namespace

vec3 edge(int sector) {
  const float turn = glm::radians((static_cast<float>(sector) - 0.5f) * 360 / kSectors);
  return {std::sin(turn), 0, std::cos(turn)};
}

vec2 Tier::row(int index) const {
  const float share = rows() > 1 ? static_cast<float>(index) / static_cast<float>(rows() - 1) : 0;
  return {inner + (outer - inner) * share, low + (high - low) * share};
}

const Stand& stand(char mark) { return *std::ranges::find(kStands, mark, &Stand::mark); }

const std::vector<Ground>& grounds() {
  static const std::vector<Ground> all{
      {"std_maharashtracricketasn",
       kMaharashtra,
       {{Use::grill, "Prefabs/MaharashtraCricketAlpha", "Prefabs/MaharashtraCricketAlphaN"},
        {Use::walls, "Prefabs/MaharashtraCricketStadiumD", "Prefabs/MaharashtraCricketStadiumN"},
        {Use::town, "Prefabs/MaharashtraCricketStadiumD2", "Prefabs/MaharashtraCricketStadiumN2"}},
       "Prefabs/MaharashtraLights",
       {"IND", "MI"},
       {{0.07f, 0.30f, 0.72f}, {0.10f, 0.42f, 0.86f}, {0.95f, 0.95f, 0.95f}, {0.95f, 0.50f, 0.10f}},
       {0.12f, 0.27f, 0.58f},
       {0.80f, 0.40f, 0.12f},
       {5, 0}},
      {"std_qen",
       kQuenholt,
       {{Use::walls, "Prefabs/quenholtday", "Prefabs/quenholt-night"},
        {Use::grill, "Prefabs/quenholt-Stadium-grill-day-Textures", "Prefabs/quenholt-Stadium-grill-night-Textures"}},
       "Prefabs/MumbaiStadiumPoleLights",
       {"IND", "MI"},
       {{0.93f, 0.76f, 0.12f}, {0.92f, 0.92f, 0.90f}, {0.08f, 0.35f, 0.22f}, {0.20f, 0.22f, 0.27f}},
       {0.35f, 0.40f, 0.44f},
       {0.12f, 0.42f, 0.40f},
       {5.5f, 2}},
      {"std_soldra",
       kSoldra,
       {{Use::walls, "Prefabs/SoldraGarden/soldraday", "Prefabs/SoldraGarden/soldranight"},
        {Use::grill, "Prefabs/SoldraGarden/Soldra-garden-grill", "Prefabs/SoldraGarden/Soldra-garden-grill"}},
       "Prefabs/SoldraGarden/KolkataStadiumPoleLights",
       {"IND", "KKR"},
       {{0.45f, 0.12f, 0.40f}, {0.93f, 0.93f, 0.93f}, {0.90f, 0.70f, 0.16f}, {0.20f, 0.40f, 0.75f}},
       {0.16f, 0.42f, 0.26f},
       {0.72f, 0.64f, 0.44f},
       {6, 1}},
  };
  return all;
}

const Ground& ground(std::string_view id) {
  const auto found = std::ranges::find(grounds(), id, &Ground::id);
  return found == grounds().end() ? grounds().front() : *found;
}

std::vector<Block> blocks(const Ground& ground) {
  std::vector<Block> all;
  for (int sector = 0; sector < kSectors; ++sector) {
    const Stand& here = stand(ground.sectors[static_cast<std::size_t>(sector)]);
    const vec3 left = edge(sector), right = edge(sector + 1), aisle = engine::unit(right - left) * kAisle;
    for (const Tier* tier : {&here.lower, &here.upper}) {
      if (tier->rows() < 2) continue;
      const auto corner = [&](vec3 way, vec2 row, float side) {
        return way * (row.x + kSeatDepth) + vec3(0, row.y, 0) + aisle * side;
      };
      const vec2 first = tier->row(0), last = tier->row(tier->rows() - 1);
      all.push_back({corner(left, first, 1), corner(right, first, -1), corner(right, last, -1), corner(left, last, 1),
                     tier->rows(), here.taken});
    }
  }
  return all;
}

}  // namespace stadium_plan
