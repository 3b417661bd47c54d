#include "engine/graphics/mesh.hpp"

#include <algorithm>
#include <array>
#include <cstring>
#include <map>
#include <numbers>
#include <unordered_map>

#include "engine/files.hpp"
#include "engine/log.hpp"

namespace engine {

namespace {

struct MeshShelf {
  std::map<std::string, std::function<MeshPtr()>, std::less<>> makers;
  std::map<std::string, MeshPtr, std::less<>> loaded;
};
MeshShelf& meshes() {
  static MeshShelf shelf;
  return shelf;
}

float radians(int step, int of) {
  return 2 * std::numbers::pi_v<float> * static_cast<float>(step) / static_cast<float>(of);
}

/// Two directions at right angles to `axis` and to each other.
std::pair<vec3, vec3> across(vec3 axis) {
  const vec3 side = unit(glm::cross(std::abs(axis.y) < 0.9f ? kUp : vec3(1, 0, 0), axis));
  return {side, glm::cross(axis, side)};
}

constexpr char kMark[8] = {'M', 'E', 'S', 'H', '0', '0', '0', '1'};

template <class List>
void writeList(std::string& to, const List& list) {
  const std::uint64_t count = list.size();
  to.append(reinterpret_cast<const char*>(&count), sizeof count);
  to.append(reinterpret_cast<const char*>(list.data()), list.size() * sizeof(list[0]));
}

template <class List>
bool readList(std::string_view& from, List& list) {
  std::uint64_t count = 0;
  if (from.size() < sizeof count) return false;
  std::memcpy(&count, from.data(), sizeof count);
  from.remove_prefix(sizeof count);
  if (count > from.size() / sizeof(list[0])) return false;
  list.resize(count);
  if (count > 0) std::memcpy(static_cast<void*>(list.data()), from.data(), count * sizeof(list[0]));
  from.remove_prefix(count * sizeof(list[0]));
  return true;
}

void writeLists(std::string& to, const Mesh& mesh) {
  writeList(to, mesh.positions), writeList(to, mesh.normals), writeList(to, mesh.uvs), writeList(to, mesh.colors);
  writeList(to, mesh.skins), writeList(to, mesh.triangles), writeList(to, mesh.parts);
}

bool readLists(std::string_view& from, Mesh& mesh) {
  return readList(from, mesh.positions) && readList(from, mesh.normals) && readList(from, mesh.uvs) &&
         readList(from, mesh.colors) && readList(from, mesh.skins) && readList(from, mesh.triangles) &&
         readList(from, mesh.parts) &&
         std::ranges::all_of(mesh.triangles, [&](std::uint32_t i) { return i < mesh.positions.size(); });
}

}  // namespace

Bounds Bounds::placed(const Pose& pose) const {
  if (empty()) return *this;
  const vec3 half = size() * 0.5f * glm::abs(pose.scale);
  const glm::mat3 turn = glm::mat3_cast(pose.rotation);
  const vec3 reach = glm::abs(turn[0]) * half.x + glm::abs(turn[1]) * half.y + glm::abs(turn[2]) * half.z;
  const vec3 middle = pose.apply(centre());
  return {middle - reach, middle + reach};
}

const Bounds& Mesh::bounds() const {
  if (boundsVersion_ != version_) {
    bounds_ = {};
    for (const vec3& p : positions) bounds_.add(p);
    boundsVersion_ = version_;
  }
  return bounds_;
}

void Mesh::calculateNormals(float smoothBelow) {
  const float least = std::cos(glm::radians(smoothBelow));
  // normals of the triangles, as long as twice the area, so that large ones count more
  std::vector<vec3> faces(triangles.size() / 3);
  std::vector<vec3> units(faces.size());
  for (std::size_t i = 0; i < faces.size(); ++i) {
    const vec3 a = positions[triangles[i * 3]], b = positions[triangles[i * 3 + 1]],
               c = positions[triangles[i * 3 + 2]];
    faces[i] = glm::cross(b - a, c - a);
    const float length = glm::length(faces[i]);
    units[i] = length > 0 ? faces[i] / length : kUp;
  }

  // Corners at the same place are smoothed together, even if their texture coordinates differ.
  struct PlaceHash {
    std::size_t operator()(const std::array<int, 3>& p) const {
      const auto part = [&](std::size_t axis, unsigned prime) { return static_cast<unsigned>(p[axis]) * prime; };
      return part(0, 73856093) ^ part(1, 19349663) ^ part(2, 83492791);
    }
  };
  std::unordered_map<std::array<int, 3>, std::vector<std::uint32_t>, PlaceHash> around;
  const auto place = [&](std::uint32_t corner) {
    const glm::ivec3 p = glm::round(positions[corner] * 20000.0f);
    return std::array<int, 3>{p.x, p.y, p.z};
  };
  for (std::uint32_t i = 0; i < triangles.size(); ++i) around[place(triangles[i])].push_back(i / 3);

  std::vector<vec3> own(positions.size(), vec3(0));
  for (std::size_t i = 0; i < triangles.size(); ++i) own[triangles[i]] += faces[i / 3];
  normals.assign(positions.size(), kUp);
  for (std::uint32_t v = 0; v < positions.size(); ++v) {
    const vec3 mine = unit(own[v]);
    vec3 sum{0};
    if (const auto found = around.find(place(v)); found != around.end())
      for (const std::uint32_t face : found->second)
        if (glm::dot(units[face], mine) >= least) sum += faces[face];
    const float length = glm::length(sum);
    normals[v] = length > 0 ? sum / length : mine;
  }
  changed();
}

const Mesh& Mesh::coarse(float cell) const {
  if (!simpler.empty()) return *(cell > 0.012f ? simpler.back() : simpler.front());
  for (const Coarse& made : coarse_)
    if (made.cell == cell && made.version == version_) return *made.mesh;
  std::erase_if(coarse_, [&](const Coarse& made) { return made.cell == cell; });

  // Joins all corners within a cell, except those with distant texture coordinates or other joints.
  auto small = std::make_shared<Mesh>(name);
  std::map<std::array<int, 7>, std::uint32_t> cells;
  std::vector<std::uint32_t> becomes(positions.size());
  std::vector<float> merged;
  for (std::uint32_t i = 0; i < positions.size(); ++i) {
    const glm::ivec3 at = glm::floor(positions[i] / cell);
    const glm::ivec2 shown = i < uvs.size() ? glm::ivec2(glm::floor(uvs[i] * 12.0f)) : glm::ivec2(0);
    // keeps the dark inside of a sleeve apart from its outside
    const int isDark = i < colors.size() && colors[i].a < 128;
    const std::array key{at.x, at.y, at.z, shown.x, shown.y, i < skins.size() ? int{skins[i].joint[0]} : 0, isDark};
    const auto [known, isNew] = cells.emplace(key, static_cast<std::uint32_t>(small->positions.size()));
    const std::uint32_t to = becomes[i] = known->second;
    if (isNew) {
      merged.push_back(0);
      small->positions.emplace_back(0);
      small->normals.emplace_back(0);
      if (!uvs.empty()) small->uvs.emplace_back(0);
      if (!colors.empty()) small->colors.push_back(colors[i]);
      if (!skins.empty()) small->skins.push_back(skins[i]);
    }
    small->positions[to] += positions[i];
    if (!normals.empty()) small->normals[to] += normals[i];
    if (!uvs.empty()) small->uvs[to] += uvs[i];
    merged[to] += 1;
  }
  for (std::size_t i = 0; i < merged.size(); ++i) {
    small->positions[i] /= merged[i];
    if (!uvs.empty()) small->uvs[i] /= merged[i];
    small->normals[i] = glm::length(small->normals[i]) > 0 ? glm::normalize(small->normals[i]) : kUp;
  }
  for (std::size_t i = 0, part = 0; i + 2 < triangles.size(); i += 3) {
    while (part < parts.size() && i >= parts[part])
      small->parts.push_back(static_cast<std::uint32_t>(small->triangles.size())), ++part;
    const std::uint32_t a = becomes[triangles[i]], b = becomes[triangles[i + 1]], c = becomes[triangles[i + 2]];
    if (a != b && b != c && c != a) small->triangles.insert(small->triangles.end(), {a, b, c});
  }
  small->parts.resize(parts.size(), static_cast<std::uint32_t>(small->triangles.size()));
  coarse_.push_back({cell, version_, std::move(small)});
  return *coarse_.back().mesh;
}

void Mesh::append(const Mesh& other, const Pose& at, Pixel tint) {
  const auto first = static_cast<std::uint32_t>(positions.size());
  const auto fill = [&](auto& mine, const auto& theirs, auto missing) {
    if (mine.empty() && theirs.empty()) return;
    mine.resize(first, missing);
    mine.insert(mine.end(), theirs.begin(), theirs.end());
    mine.resize(first + other.positions.size(), missing);
  };
  fill(normals, other.normals, kUp);
  fill(uvs, other.uvs, vec2(0));
  fill(skins, other.skins, Skin{});
  const bool tinted = tint != Pixel{255, 255, 255, 255};
  if (tinted && colors.empty()) colors.assign(first, {255, 255, 255, 255});
  fill(colors, other.colors, Pixel{255, 255, 255, 255});
  if (tinted) colors.resize(first + other.positions.size(), {255, 255, 255, 255});
  const auto times = [](std::uint8_t a, std::uint8_t b) { return static_cast<std::uint8_t>(a * b / 255); };
  for (std::size_t i = first; tinted && i < colors.size(); ++i) {
    Pixel& c = colors[i];
    c = {times(c.r, tint.r), times(c.g, tint.g), times(c.b, tint.b), times(c.a, tint.a)};
  }
  for (const vec3& p : other.positions) positions.push_back(at.apply(p));
  for (std::size_t i = first; i < normals.size(); ++i) normals[i] = unit(at.rotation * (normals[i] / at.scale));
  const bool mirrored = at.scale.x * at.scale.y * at.scale.z < 0;
  for (std::size_t i = 0; i + 2 < other.triangles.size(); i += 3) {
    const std::uint32_t* t = &other.triangles[i];
    triangles.insert(triangles.end(), {first + t[0], first + t[mirrored ? 2 : 1], first + t[mirrored ? 1 : 2]});
  }
  changed();
}

void Mesh::addQuad(vec3 a, vec3 b, vec3 c, vec3 d, vec2 uvMin, vec2 uvMax) {
  Mesh quad;
  quad.positions = {a, b, c, d};
  quad.normals.assign(4, unit(glm::cross(b - a, c - a)));
  quad.uvs = {uvMin, {uvMin.x, uvMax.y}, uvMax, {uvMax.x, uvMin.y}};
  quad.triangles = {0, 1, 2, 0, 2, 3};
  append(quad);
}

void Mesh::addBox(vec3 centre, vec3 size, quat turn) {
  const vec3 h = size * 0.5f;
  const vec3 corner[8] = {{-h.x, -h.y, -h.z}, {h.x, -h.y, -h.z}, {h.x, h.y, -h.z}, {-h.x, h.y, -h.z},
                          {-h.x, -h.y, h.z},  {h.x, -h.y, h.z},  {h.x, h.y, h.z},  {-h.x, h.y, h.z}};
  constexpr int kSides[6][4] = {{0, 3, 2, 1}, {5, 6, 7, 4}, {4, 7, 3, 0}, {1, 2, 6, 5}, {3, 7, 6, 2}, {4, 0, 1, 5}};
  Mesh box;
  for (const auto& side : kSides) box.addQuad(corner[side[0]], corner[side[1]], corner[side[2]], corner[side[3]]);
  append(box, {centre, turn});
}

void Mesh::addTube(vec3 from, vec3 to, float fromRadius, float toRadius, int sides, bool caps) {
  const vec3 axis = unit(to - from);
  const auto [side, front] = across(axis);
  const float slope = (fromRadius - toRadius) / std::max(1e-4f, glm::distance(from, to));
  Mesh tube;
  for (int i = 0; i <= sides; ++i) {
    const float angle = radians(i, sides), u = static_cast<float>(i) / static_cast<float>(sides);
    const vec3 out = side * std::cos(angle) + front * std::sin(angle);
    tube.positions.insert(tube.positions.end(), {from + out * fromRadius, to + out * toRadius});
    tube.normals.insert(tube.normals.end(), 2, unit(out + axis * slope));
    tube.uvs.insert(tube.uvs.end(), {vec2(u, 0), vec2(u, 1)});
  }
  for (std::uint32_t i = 0; i < static_cast<std::uint32_t>(sides); ++i)
    tube.triangles.insert(tube.triangles.end(), {i * 2, i * 2 + 2, i * 2 + 1, i * 2 + 1, i * 2 + 2, i * 2 + 3});
  const auto cap = [&](vec3 centre, float radius, vec3 normal) {
    if (radius <= 0) return;
    const auto first = static_cast<std::uint32_t>(tube.positions.size());
    for (int i = 0; i < sides; ++i) {
      const float angle = radians(i, sides);
      tube.positions.push_back(centre + (side * std::cos(angle) + front * std::sin(angle)) * radius);
      tube.normals.push_back(normal);
      tube.uvs.emplace_back(0.5f + 0.5f * std::cos(angle), 0.5f + 0.5f * std::sin(angle));
    }
    const bool top = glm::dot(normal, axis) > 0;
    for (std::uint32_t i = 1; i + 1 < static_cast<std::uint32_t>(sides); ++i)
      tube.triangles.insert(tube.triangles.end(), {first, first + (top ? i : i + 1), first + (top ? i + 1 : i)});
  };
  if (caps) cap(from, fromRadius, -axis), cap(to, toRadius, axis);
  append(tube);
}

void Mesh::addSphere(vec3 centre, vec3 radius, int rings, int sides) {
  Mesh ball;
  for (int ring = 0; ring <= rings; ++ring) {
    const float down = radians(ring, rings * 2);
    for (int i = 0; i <= sides; ++i) {
      const float angle = radians(i, sides);
      const vec3 out{std::sin(down) * std::cos(angle), std::cos(down), std::sin(down) * std::sin(angle)};
      ball.positions.push_back(centre + out * radius);
      ball.normals.push_back(unit(out / radius));
      ball.uvs.emplace_back(static_cast<float>(i) / static_cast<float>(sides),
                            1 - static_cast<float>(ring) / static_cast<float>(rings));
    }
  }
  const auto row = static_cast<std::uint32_t>(sides + 1);
  for (std::uint32_t ring = 0; ring < static_cast<std::uint32_t>(rings); ++ring)
    for (std::uint32_t i = 0; i + 1 < row; ++i) {
      const std::uint32_t a = ring * row + i, b = a + row;
      if (ring > 0) ball.triangles.insert(ball.triangles.end(), {a, a + 1, b});
      if (ring + 1 < static_cast<std::uint32_t>(rings)) ball.triangles.insert(ball.triangles.end(), {a + 1, b + 1, b});
    }
  append(ball);
}

MeshPtr findMesh(std::string_view name) {
  auto& [makers, loaded] = meshes();
  if (const auto known = loaded.find(name); known != loaded.end()) return known->second;
  MeshPtr made;
  if (const auto maker = makers.find(name); maker != makers.end())
    made = maker->second();
  else if (const auto path = files::resourcePath("meshes/" + std::string(name) + ".mesh"); !path.empty())
    made = readMesh(path.string());
  if (!made) logWarning("No mesh '" + std::string(name) + "'");
  if (made && made->name.empty()) made->name = name;
  return loaded.emplace(name, made).first->second;
}

void registerMesh(std::string_view name, std::function<MeshPtr()> make) {
  meshes().makers.insert_or_assign(std::string(name), std::move(make));
}

MeshPtr readMesh(const std::string& path) {
  const auto content = files::read(path);
  std::string_view rest = content ? std::string_view(*content) : std::string_view();
  bool good = rest.starts_with(std::string_view(kMark, sizeof kMark));
  if (good) rest.remove_prefix(sizeof kMark);
  const auto mesh = std::make_shared<Mesh>();
  good = good && readLists(rest, *mesh);
  while (good && !rest.empty()) {
    const auto simpler = std::make_shared<Mesh>();
    good = readLists(rest, *simpler);
    mesh->simpler.push_back(simpler);
  }
  if (good) return mesh;
  logError("Cannot read the mesh '" + path + "'");
  return nullptr;
}

bool writeMesh(const std::string& path, const Mesh& mesh) {
  std::string out(kMark, sizeof kMark);
  writeLists(out, mesh);
  for (const auto& simpler : mesh.simpler) writeLists(out, *simpler);
  return files::write(path, out);
}

}  // namespace engine
