// Makes the stands of each ground, sector by sector, as its plan says.
#include <cmath>

#include "engine/random.hpp"
#include "presentation/ground/stadium_plan.hpp"
#include "ring.hpp"
#include "stadium.hpp"

using engine::Mesh;
using engine::vec2;
using engine::vec3;
using stadium_plan::kWedges;
using stadium_plan::Roof;
using stadium_plan::Stand;
using stadium_plan::Tier;

namespace {

using Lines = std::vector<std::pair<vec2, vec2>>;

constexpr float kFront = 84, kAisle = 0.6f;
constexpr float kRoofLow = 38, kRoofFront = 98, kBack = 129;
constexpr vec3 kTile{0.62f, 0.28f, 0.20f}, kWhite{1};

vec2 first(const Tier& tier) { return tier.row(0); }
vec2 last(const Tier& tier) { return tier.row(tier.rows() - 1); }

/// The outline that shades a stand: its own rows of seats and roofs.
Lines outline(const Stand& stand) {
  Lines lines{{first(stand.lower), last(stand.lower)}};
  if (stand.hasBoxes) lines.push_back({{105, 11}, {105, 16}}), lines.push_back({{101, 16.2f}, {105, 16}});
  if (stand.upper.rows())
    lines.push_back({{101, 16.2f}, {101, 17.9f}}), lines.push_back({first(stand.upper), last(stand.upper)});
  if (stand.roof == Roof::slab || stand.roof == Roof::sails)
    lines.push_back({{kRoofFront, kRoofLow + 0.5f}, {kBack, 39.8f}});
  if (stand.roof == Roof::gable) lines.push_back({{90, 20}, {101, 24}}), lines.push_back({{101, 24}, {113, 20}});
  return lines;
}

void addRows(Ring& ring, const Tier& tier) {
  for (int i = 0; i < tier.rows(); ++i) {
    const vec2 here = tier.row(i), next = i + 1 < tier.rows() ? tier.row(i + 1) : here + vec2(tier.rowDepth, 0);
    ring.face(here, {next.x, here.y}, Band::concrete);
    if (next.y > here.y) ring.face({next.x, here.y}, next, Band::concrete);
    ring.face({next.x - 0.22f, here.y + 0.02f}, {next.x - 0.12f, here.y + 0.8f}, Band::seats, kAisle);
  }
}

void addLower(Ring& ring, const Stand& stand) {
  const vec2 front = first(stand.lower), back = last(stand.lower);
  if (front.x > kFront + 1) {  // the seats behind a sight screen are covered
    ring.face({kFront, 0}, {kFront, 1.5f}, Band::wall);
    ring.face({kFront, 1.5f}, front, Band::dark);
  } else {
    ring.face({kFront, 0}, front, Band::wall);
  }
  ring.railing(front, 0.9f);
  addRows(ring, stand.lower);
  if (stand.hasBoxes) return;
  const float end = back.x + stand.lower.rowDepth;
  ring.face({end, back.y}, {end, back.y + 1.4f}, Band::wall);
  ring.face({end + 0.4f, back.y + 1.4f}, {end + 0.4f, 0}, Band::concrete);
}

void addBoxes(Ring& ring) {
  ring.face({105, 11.5f}, {105, 12}, Band::concrete);
  ring.face({105, 12}, {105, 16}, Band::glass);
  ring.face({105, 16.2f}, {101, 16.2f}, Band::under);
  ring.railing({104.6f, 12}, 1);
}

void addUpper(Ring& ring, const Tier& upper) {
  ring.face({101, 16.2f}, {101, 18}, Band::ribbon);
  ring.railing({101.1f, 18}, 0.5f);
  addRows(ring, upper);
  const vec2 back = last(upper);
  ring.face({back.x + 1, back.y}, {back.x + 1, 39}, Band::glass);
}

void addSlab(Ring& ring) {
  ring.face({kBack + 1, 39.6f}, {kRoofFront, kRoofLow}, Band::under);
  ring.face({kRoofFront, kRoofLow}, {kRoofFront, kRoofLow + 1.1f}, Band::roof);
  ring.face({kRoofFront, kRoofLow + 1.1f}, {kBack + 2, 40.8f}, Band::roof);
  ring.railing({kRoofFront + 4, kRoofLow + 1.3f}, 1.6f, true);
}

/// A roof of cloth that is pulled up in the middle of its front edge.
void addSail(Mesh& walls, const Ring& ring) {
  constexpr int kAcross = 6, kOut = 5;
  const auto point = [&](int i, int k) {
    const float u = static_cast<float>(i) / kAcross * 2 - 1, v = static_cast<float>(k) / kOut;
    const float radius = 97 + 34 * v, half = radius * std::tan(glm::radians(180.0f / stadium_plan::kSectors));
    const float high = 37 + 4.5f * (1 - u * u) * (1 - 0.55f * v) + 3.0f * v;
    return ring.at(radius, high, u * half);
  };
  for (int i = 0; i < kAcross; ++i)
    for (int k = 0; k < kOut; ++k) {
      const vec3 a = point(i, k), b = point(i, k + 1), c = point(i + 1, k + 1), d = point(i + 1, k);
      addFace(walls, a, b, c, d, Band::roof, 1, 1, static_cast<float>(i) * 2);
      const vec3 down{0, -0.12f, 0};
      addFace(walls, d + down, c + down, b + down, a + down, Band::roof, 1, 0.8f, static_cast<float>(i) * 2);
    }
}

void addGable(Mesh& walls, Ring& ring) {
  ring.tint = kTile;
  ring.face({90, 20}, {101, 24}, Band::roof);
  ring.face({101, 24}, {113, 20}, Band::roof);
  ring.tint = vec3(0.75f);
  ring.face({101, 23.8f}, {90, 19.8f}, Band::under);
  ring.face({113, 19.8f}, {101, 23.8f}, Band::under);
  ring.tint = kWhite;
  ring.face({90, 19.2f}, {90, 20}, Band::concrete);
  ring.railing({90.1f, 18.2f}, 1.2f, true);
  for (const float radius : {91.0f, 111.5f}) {
    const vec3 foot = ring.at(radius, radius < 100 ? 5.0f : 0.0f, -5.8f);
    const vec3 head{foot.x, 20.2f, foot.z};
    Mesh post;
    post.addTube(foot, head, 0.16f, 0.16f, 6, false);
    const Strip paint = strip(Band::roof);
    for (vec2& uv : post.uvs) uv = {0.1f, (paint.low + paint.high) / 2};
    walls.append(post);
  }
}

void addPavilion(Mesh& walls, Ring& ring) {
  ring.face({86.8f, 0}, {86.8f, 2.2f}, Band::brick);
  ring.railing({86.9f, 2.2f}, 0.9f);
  ring.face({99, 6.2f}, {99, 9.6f}, Band::glass);
  ring.face({99, 9.6f}, {97, 9.6f}, Band::under);
  ring.face({97, 9.6f}, {97, 10.2f}, Band::concrete);
  ring.face({97, 10.2f}, {100, 10.2f}, Band::concrete);
  ring.railing({97.1f, 10.2f}, 1);
  ring.face({100, 10.2f}, {100, 13.6f}, Band::glass);
  ring.face({100, 13.6f}, {96.5f, 13.4f}, Band::under);
  ring.face({96.5f, 13.4f}, {96.5f, 13.9f}, Band::concrete);
  ring.tint = kTile;
  ring.face({96.5f, 13.9f}, {105, 17.4f}, Band::roof);
  ring.face({105, 17.4f}, {114, 13.5f}, Band::roof);
  ring.tint = kWhite;
  ring.face({113, 13.6f}, {113, 0}, Band::brick);
  for (const float along : {-6.2f, 6.2f})
    addHouse(walls, ring.at(98, 6.8f, along), {0.5f, 13.6f, 0.5f}, ring.heading(), Band::concrete, Band::concrete);
}

void addBank(Ring& ring, const Tier& lower) {
  ring.face({kFront, 0}, {kFront, 0.5f}, Band::wall);
  ring.face({kFront, 0.5f}, first(lower), Band::leaves);
  ring.face(first(lower), last(lower), Band::leaves);
  ring.face(last(lower), {last(lower).x + 5, last(lower).y}, Band::leaves);
  ring.face({last(lower).x + 5, last(lower).y}, {last(lower).x + 16, 0}, Band::leaves);
}

/// An entrance: a fence, a yard, and a house with a dark passage.
void addGate(Ring& ring) {
  ring.face({kFront + 1, 0}, {kFront + 1, 1.5f}, Band::wall);
  ring.railing({kFront + 1, 1.5f}, 1.2f);
  ring.face({95, 0}, {95, 2}, Band::brick);
  ring.face({95, 2}, {95, 4}, Band::brick);
  ring.face({94.9f, 0}, {94.9f, 3.4f}, Band::dark, 3.8f);
  ring.face({95, 4}, {95, 8}, Band::glass);
  ring.face({94.5f, 8}, {94.5f, 8.6f}, Band::roof);
  ring.face({94.5f, 8.6f}, {108, 9}, Band::roof);
  ring.face({108, 9}, {108, 0}, Band::windows);
}

/// The place beside the rope where a side waits: a bench below a roof.
void addDugout(Mesh& walls, const Ring& ring) {
  const auto part = [&](float radius, float height, float along, vec3 size, Band band) {
    addHouse(walls, ring.at(radius, height, along), size, ring.heading(), band, band);
  };
  part(82.6f, 1.1f, 0, {8, 2.2f, 0.15f}, Band::wall);
  part(81.7f, 2.25f, 0, {8.3f, 0.14f, 2.2f}, Band::roof);
  part(82.2f, 0.45f, 0, {7.6f, 0.9f, 0.5f}, Band::seats);
  for (const float side : {-4.0f, 4.0f}) part(81.8f, 1.1f, side, {0.1f, 2.2f, 1.7f}, Band::roof);
}

/// Adds the wall at the end of a row of equal stands.
void closeSide(Ring& ring, bool left, const Stand& stand) {
  const vec2 back = last(stand.lower);
  ring.side(left, {kFront, 1.5f}, first(stand.lower), Band::concrete);
  ring.side(left, first(stand.lower), back + vec2(stand.lower.rowDepth, 0), Band::concrete);
  if (stand.hasBoxes) ring.side(left, {105, 16.2f}, {kBack, 16.2f}, Band::concrete);
  if (stand.upper.rows())
    ring.side(left, first(stand.upper) + vec2(0, 1), last(stand.upper) + vec2(2, 1), Band::concrete, 16.2f);
  if (stand.roof == Roof::slab)
    ring.side(left, {kRoofFront, kRoofLow + 1.1f}, {kBack + 2, 40.8f}, Band::roof, kRoofLow);
  if (stand.mark == 'P') {
    ring.side(left, {99, 13.9f}, {105, 17.4f}, Band::brick);
    ring.side(left, {105, 17.4f}, {113, 13.5f}, Band::brick);
  }
}

void addSector(Mesh& walls, Mesh& grill, std::string_view sectors, int sector) {
  const auto mark = [&](int i) {
    return sectors[static_cast<std::size_t>((i + stadium_plan::kSectors) % stadium_plan::kSectors)];
  };
  const Stand& stand = stadium_plan::stand(mark(sector));
  Ring ring(walls, grill, sector);
  if (std::abs(sector - stadium_plan::kSectors / 2) == 2) addDugout(walls, ring);
  if (stand.mark == 'O') {
    addGate(ring);
    return;
  }
  ring.shadedBy(outline(stand));
  if (stand.mark == 'H') {
    addBank(ring, stand.lower);
  } else {
    addLower(ring, stand);
    if (stand.hasBoxes) addBoxes(ring);
    if (stand.upper.rows()) addUpper(ring, stand.upper);
    if (stand.hasBoxes) ring.face({kBack + 1.5f, stand.upper.rows() ? 40.0f : 16.2f}, {kBack + 1.5f, 0}, Band::windows);
    if (stand.roof == Roof::slab) addSlab(ring);
    if (stand.roof == Roof::sails) addSail(walls, ring);
    if (stand.roof == Roof::gable) addGable(walls, ring);
    if (stand.mark == 'P') addPavilion(walls, ring);
  }
  for (const bool left : {true, false})
    if (mark(sector + (left ? -1 : 1)) != stand.mark) closeSide(ring, left, stand);
}

void build(const stadium_plan::Ground& ground, int wedge) {
  const std::string end = std::to_string(wedge);
  Mesh walls(std::string(ground.id) + "/walls" + end), grill(std::string(ground.id) + "/grill" + end);
  constexpr int kEach = stadium_plan::kSectors / kWedges;
  for (int i = 0; i < kEach; ++i) addSector(walls, grill, ground.sectors, wedge * kEach + i);
  keep(walls.name, walls);
  keep(grill.name, grill);
}

/// Adds a strip across a sector that faces the pitch. It shows one of the four advertisements of its picture.
void addStrip(Mesh& mesh, int sector, float radius, float low, float high) {
  const vec3 left = stadium_plan::edge(sector) * radius, right = stadium_plan::edge(sector + 1) * radius;
  const vec3 foot{0, low, 0}, head{0, high, 0};
  const float from = static_cast<float>(sector) * 0.25f;
  mesh.addQuad(left + foot, left + head, right + head, right + foot, {from, 0}, {from + 0.25f, 1});
}

/// Adds the advertisements on the upper tier and behind open stands, and the lamps along the roofs.
void buildStrips(const stadium_plan::Ground& ground) {
  Mesh ribbons(std::string(ground.id) + "/ribbons"), lights(std::string(ground.id) + "/roof_lights");
  for (int sector = 0; sector < stadium_plan::kSectors; ++sector) {
    const Stand& stand = stadium_plan::stand(ground.sectors[static_cast<std::size_t>(sector)]);
    if (stand.hasBoxes) addStrip(ribbons, sector, 100.85f, 16.2f, 18);
    if (stand.mark == 'L' || stand.mark == 'S') {
      const vec2 back = last(stand.lower);
      addStrip(ribbons, sector, back.x + 1, back.y + 1.4f, back.y + 3.4f);
    }
    if (stand.roof == Roof::slab) addStrip(lights, sector, kRoofFront - 0.15f, kRoofLow, kRoofLow + 0.35f);
    if (stand.roof == Roof::sails) addStrip(lights, sector, 97.2f, 36.7f, 37);
    if (stand.roof == Roof::gable) addStrip(lights, sector, 89.85f, 19.3f, 19.5f);
  }
  keep(ribbons.name, ribbons);
  keep(lights.name, lights);
}

}  // namespace

void addStands(Jobs& jobs) {
  for (const auto& ground : stadium_plan::grounds()) {
    for (int wedge = 0; wedge < kWedges; ++wedge) jobs.push_back([&ground, wedge] { build(ground, wedge); });
    jobs.push_back([&ground] { buildStrips(ground); });
  }
}
