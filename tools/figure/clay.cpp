/*
 * Models figures as signed distances and turns them into triangle meshes. Clay keeps its shapes in
 * the order they were added, and evaluating it folds a point through that list, so a cut, carve or
 * grow acts on what stands before it and not on what follows. polygons samples this distance on a
 * Grid, places corners in the cells that the surface crosses, joins them into squares, simplifies
 * the result and measures normals from the clay again. shadeCorners and unwrap then work on the
 * mesh and need a normal for each position they read.
 */
#include "clay.hpp"

#include <algorithm>
#include <map>

namespace clay {

using engine::clamp01;
using engine::unit;

namespace {

/// The width, depth and forward offset at a place of the limb, on a smooth curve through the given sections.
vec3 between(const std::vector<Section>& sections, float at) {
  // Needs at least two sections with strictly rising `at`, because the search starts at 1 and the
  // gaps between sections are divided by.
  std::size_t i = 1;
  while (i + 1 < sections.size() && sections[i].at < at) ++i;
  const auto value = [&](std::size_t k) { return vec3(sections[k].wide, sections[k].deep, sections[k].forward); };
  // The slope spans both neighbours, or one side at the ends. Adjoining spans share it at a
  // section, so the outline has no kink there.
  const auto slope = [&](std::size_t k) {
    const std::size_t before = k > 0 ? k - 1 : k, after = std::min(k + 1, sections.size() - 1);
    return (value(after) - value(before)) / (sections[after].at - sections[before].at);
  };
  const float step = sections[i].at - sections[i - 1].at, t = clamp01((at - sections[i - 1].at) / step);
  const float t2 = t * t, t3 = t2 * t;
  // A cubic Hermite blend. The slopes are per unit of `at`, while t runs from 0 to 1, hence the
  // factor `step`.
  return value(i - 1) * (2 * t3 - 3 * t2 + 1) + slope(i - 1) * step * (t3 - 2 * t2 + t) + value(i) * (3 * t2 - 2 * t3) +
         slope(i) * step * (t3 - t2);
}

}  // namespace

float melted(float a, float b, float over) {
  if (over <= 0) return std::min(a, b);
  // h falls from 1 where the distances are equal to 0 where they differ by `over` or more. With a
  // = b = 0 and over = 0.02 the result is -0.005, so a join swells by at most a quarter of `over`.
  const float h = std::max(over - std::abs(a - b), 0.0f) / over;
  return std::min(a, b) - h * h * over * 0.25f;
}

Clay& Clay::add(Distance shape, float melt) {
  // centre and reach keep their defaults here, so a custom shape is in effect not skipped for
  // being far away. limb, ball and stick set them on shapes_.back() straight after calling add.
  shapes_.push_back({Shape::Kind::add, melt, std::move(shape)});
  return *this;
}

Clay& Clay::limb(vec3 from, vec3 to, std::vector<Section> sections, float melt, vec3 front, float square) {
  const vec3 along = unit(to - from);
  // `front` may be given roughly, but not parallel to the limb, where this cross product vanishes.
  // The next line turns it square to the limb before the lambda copies it.
  const vec3 side = unit(glm::cross(along, front));
  front = glm::cross(side, along);
  const float first = sections.front().at, last = sections.back().at;
  float widest = 0;
  for (const Section& s : sections) widest = std::max({widest, s.wide, s.deep + std::abs(s.forward)});
  add(
      [=](vec3 p) {
        const vec3 off = p - from;
        const float at = glm::dot(off, along), held = std::clamp(at, first, last);
        const vec3 section = between(sections, held);
        const float wide = section.x, deep = section.y, forward = section.z;
        const vec2 flat = glm::abs(vec2(glm::dot(off, side) / wide, (glm::dot(off, front) - forward) / deep));
        const float length =
            square == 2 ? glm::length(flat) : std::pow(std::pow(flat.x, square) + std::pow(flat.y, square), 1 / square);
        // `length` is 1 on the outline of the section, and the smaller half-size scales it to an
        // approximate distance.
        const float round = (length - 1) * std::min(wide, deep), past = std::abs(at - held);
        // Past an end the cap bulges a little. On the axis with round = -0.05 the distance is past
        // - 0.01, so the surface lies 0.01 beyond the last section.
        return past > 0 ? std::hypot(std::max(round, 0.0f), past) + std::min(round, 0.0f) * 0.2f : round;
      },
      melt);
  shapes_.back().centre = from + along * ((first + last) / 2);
  // operator() uses this sphere to skip distant points. A reach that is too small would make parts
  // of the shape disappear.
  shapes_.back().reach = std::hypot((last - first) / 2, widest);
  return *this;
}

Clay& Clay::ball(vec3 centre, vec3 radius, float melt) {
  add(
      [=](vec3 p) {
        const float k = glm::length((p - centre) / radius);
        const float slope = glm::length((p - centre) / (radius * radius));
        // Dividing by the slope corrects for the stretch of the ellipsoid. For a sphere of radius
        // 0.1 and a point 0.15 from its centre, k is 1.5 and slope 15, which gives 0.05. The
        // centre has no slope and gets the smallest radius instead.
        return slope > 0 ? k * (k - 1) / slope : -std::min({radius.x, radius.y, radius.z});
      },
      melt);
  shapes_.back().centre = centre;
  shapes_.back().reach = std::max({radius.x, radius.y, radius.z});
  return *this;
}

Clay& Clay::stick(vec3 from, vec3 to, float fromRadius, float toRadius, float melt) {
  const vec3 way = to - from;
  // This is the squared length, which turns the dot product below into a fraction of the way.
  // `from` and `to` must differ.
  const float length = glm::dot(way, way);
  add(
      [=](vec3 p) {
        const float t = clamp01(glm::dot(p - from, way) / length);
        return glm::distance(p, from + way * t) - glm::mix(fromRadius, toRadius, t);
      },
      melt);
  shapes_.back().centre = (from + to) * 0.5f;
  shapes_.back().reach = std::sqrt(length) / 2 + std::max(fromRadius, toRadius);
  return *this;
}

Clay& Clay::carve(vec3 centre, vec3 radius, float melt) {
  ball(centre, radius, melt);
  // ball has just appended the shape, so changing the last entry keeps its distance, centre and
  // reach.
  shapes_.back().kind = Shape::Kind::carve;
  return *this;
}

Clay& Clay::cut(vec3 point, vec3 normal) {
  // `normal` must have unit length for this to be a true distance. It points to the side that is
  // removed.
  shapes_.push_back({Shape::Kind::cut, 0, [=](vec3 p) { return glm::dot(p - point, normal); }});
  return *this;
}

Clay& Clay::grow(std::function<float(vec3)> by) {
  shapes_.push_back({Shape::Kind::grow, 0, std::move(by)});
  return *this;
}

float Clay::operator()(vec3 p) const {
  // Empty clay gives 1 everywhere, which counts as outside.
  float distance = 1;
  for (const Shape& shape : shapes_) {
    // A lower estimate of the distance to the shape, which saves calling its function where it
    // cannot matter.
    const float least = glm::distance(p, shape.centre) - shape.reach;
    switch (shape.kind) {
      case Shape::Kind::add:
        if (least < distance + shape.melt) distance = melted(distance, shape.distance(p), shape.melt);
        break;
      case Shape::Kind::carve:
        // Negating the distance before and after makes melted a rounded maximum with the inverted
        // shape. Skipped carves could at most make deep points read less deep, without changing
        // their sign.
        if (least < shape.melt + 0.02f) distance = -melted(-distance, shape.distance(p), shape.melt);
        break;
      case Shape::Kind::cut:
        distance = std::max(distance, shape.distance(p));
        break;
      case Shape::Kind::grow:
        // Limited to a band around the surface, so `by` is not called for points farther away.
        // Growth has to stay well below 0.08 to avoid a jump at the edge of the band.
        if (std::abs(distance) < 0.08f) distance -= shape.distance(p);
        break;
    }
  }
  return distance;
}

vec3 Clay::normal(vec3 p) const {
  constexpr float kStep = 0.0015f;
  vec3 slope;
  for (int axis = 0; axis < 3; ++axis) {
    vec3 step{0};
    step[axis] = kStep;
    // The difference is not divided by the step, because the result is scaled to unit length
    // anyway.
    slope[axis] = (*this)(p + step) - (*this)(p - step);
  }
  const float length = glm::length(slope);
  return length > 0 ? slope / length : engine::kUp;
}

namespace {

/// Finds the surface of clay in a box that is divided into cells.
class Grid {
 public:
  /// Measures how far each point of the grid lies from the surface.
  Grid(const Clay& clay, vec3 min, vec3 max, float cell);
  /// Adds a corner for each cell that the surface crosses, on the surface.
  void placeCorners(Mesh& mesh);
  /// Adds two triangles for each edge between two points that the surface crosses: they span its four cells.
  void joinCorners(Mesh& mesh) const;

 private:
  std::size_t index(int x, int y, int z) const { return static_cast<std::size_t>((z * size_.y + y) * size_.x + x); }
  vec3 point(int x, int y, int z) const { return min_ + vec3(x, y, z) * cell_; }

  // Held by reference, so the clay must outlive the grid.
  const Clay& clay_;
  vec3 min_;
  float cell_;  // the length of a cell's sides
  // Points along each axis, one more than the cells. It must stay declared before distance_, whose
  // length is computed from it.
  glm::ivec3 size_;
  std::vector<float> distance_;  // one for each point of the grid
  std::vector<int> corner_;      // one for each cell, stored under its lowest point: an index into the mesh, or -1
};

Grid::Grid(const Clay& clay, vec3 min, vec3 max, float cell)
    : clay_(clay),
      min_(min),
      cell_(cell),
      size_(glm::ivec3(glm::ceil((max - min) / cell)) + 1),
      distance_(index(0, 0, size_.z)),
      corner_(distance_.size(), -1) {
  for (int z = 0; z < size_.z; ++z)
    for (int y = 0; y < size_.y; ++y)
      for (int x = 0; x < size_.x;) {
        const float here = clay(point(x, y, z));
        // Far from the surface several steps can be skipped.
        const int skip = std::max(1, static_cast<int>((std::abs(here) - 0.03f) / cell * 0.6f));
        // The skipped points share the first one's value, which is inexact but far enough from 0
        // to keep the sign. With here = 0.135 and cell = 0.01, six points are filled at once.
        for (int i = 0; i < skip && x < size_.x; ++i, ++x) distance_[index(x, y, z)] = here;
      }
}

// Expects an empty mesh, since one normal is appended for each position at the end. Each step onto
// the surface is held to 0.3 of a cell, so that corners do not jump to another part.
void Grid::placeCorners(Mesh& mesh) {
  for (int z = 0; z + 1 < size_.z; ++z)
    for (int y = 0; y + 1 < size_.y; ++y)
      for (int x = 0; x + 1 < size_.x; ++x) {
        vec3 sum{0};
        int crossings = 0;
        const auto cross = [&](glm::ivec3 a, glm::ivec3 b) {
          const float da = distance_[index(x + a.x, y + a.y, z + a.z)];
          const float db = distance_[index(x + b.x, y + b.y, z + b.z)];
          if ((da < 0) == (db < 0)) return;
          // Finds the zero by linear interpolation: da = 0.002 and db = -0.006 give 0.25 of the
          // edge. The signs differ here, so the divisor is not 0.
          sum += glm::mix(vec3(a), vec3(b), da / (da - db));
          ++crossings;
        };
        for (int i = 0; i < 2; ++i)
          for (int j = 0; j < 2; ++j)
            cross({0, i, j}, {1, i, j}), cross({i, 0, j}, {i, 1, j}), cross({i, j, 0}, {i, j, 1});
        if (crossings == 0) continue;
        corner_[index(x, y, z)] = static_cast<int>(mesh.positions.size());
        mesh.positions.push_back(point(x, y, z) + sum / static_cast<float>(crossings) * cell_);
      }
  // The middle of the crossings is near the surface, and three steps lead onto it.
  for (int i = 0; i < 3; ++i)
    for (vec3& p : mesh.positions) p -= clay_.normal(p) * std::clamp(clay_(p), -cell_ * 0.3f, cell_ * 0.3f);
  for (const vec3& p : mesh.positions) mesh.normals.push_back(clay_.normal(p));
}

/// Adds the two triangles between four corners, facing outwards. Adds nothing if a corner is -1.
void addSquare(Mesh& mesh, std::array<int, 4> corners) {
  if (std::ranges::min(corners) < 0) return;
  std::array<std::uint32_t, 4> v;
  std::ranges::copy(corners, v.begin());
  const auto at = [&](std::size_t i) { return mesh.positions[v[i]]; };
  const vec3 out = mesh.normals[v[0]] + mesh.normals[v[1]] + mesh.normals[v[2]] + mesh.normals[v[3]];
  // The cross product of the diagonals shows which way the square faces. Swapping two opposite
  // corners reverses the ring without twisting it.
  if (glm::dot(glm::cross(at(2) - at(0), at(3) - at(1)), out) < 0) std::swap(v[1], v[3]);
  // Splits the square along its shorter diagonal.
  if (glm::distance(at(0), at(2)) < glm::distance(at(1), at(3)))
    mesh.triangles.insert(mesh.triangles.end(), {v[0], v[1], v[2], v[0], v[2], v[3]});
  else
    mesh.triangles.insert(mesh.triangles.end(), {v[1], v[2], v[3], v[1], v[3], v[0]});
}

void Grid::joinCorners(Mesh& mesh) const {
  // Starts at 1 because the cells before each point are needed. Surface that crosses the outermost
  // layer of the box is left open, so the box needs some room around the clay.
  for (int z = 1; z + 1 < size_.z; ++z)
    for (int y = 1; y + 1 < size_.y; ++y)
      for (int x = 1; x + 1 < size_.x; ++x) {
        const bool isInside = distance_[index(x, y, z)] < 0;
        const auto crossedTo = [&](int i, int j, int k) { return isInside != (distance_[index(i, j, k)] < 0); };
        const auto before = [&](int i, int j, int k) { return corner_[index(x - i, y - j, z - k)]; };
        // An edge along x is shared by four cells that differ in y and z. They are listed in ring
        // order, as addSquare needs them; the other two axes work alike.
        if (crossedTo(x + 1, y, z))
          addSquare(mesh, {before(0, 0, 0), before(0, 1, 0), before(0, 1, 1), before(0, 0, 1)});
        if (crossedTo(x, y + 1, z))
          addSquare(mesh, {before(0, 0, 0), before(1, 0, 0), before(1, 0, 1), before(0, 0, 1)});
        if (crossedTo(x, y, z + 1))
          addSquare(mesh, {before(0, 0, 0), before(1, 0, 0), before(1, 1, 0), before(0, 1, 0)});
      }
}

/// Doubles the corners on thin edges, where one normal cannot serve both sides.
void splitThinEdges(Mesh& mesh) {
  for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
    // The pointer stays valid because the loop appends to positions and normals, but not to
    // triangles.
    std::uint32_t* v = &mesh.triangles[i];
    const vec3 a = mesh.positions[v[0]], b = mesh.positions[v[1]], c = mesh.positions[v[2]];
    vec3 facing = glm::cross(b - a, c - a);
    if (const float size = glm::length(facing); size > 0) facing /= size;
    if (glm::dot(facing, mesh.normals[v[0]] + mesh.normals[v[1]] + mesh.normals[v[2]]) < 0) facing = -facing;
    for (int k = 0; k < 3; ++k) {
      // A cosine of 0.35 is about 70 degrees. Corners whose normal leans farther from the triangle
      // get a copy with the triangle's own normal.
      if (glm::dot(facing, mesh.normals[v[k]]) > 0.35f) continue;
      mesh.positions.push_back(vec3(mesh.positions[v[k]]));
      mesh.normals.push_back(facing);
      v[k] = static_cast<std::uint32_t>(mesh.positions.size() - 1);
    }
  }
}

}  // namespace

Mesh polygons(const Clay& clay, vec3 min, vec3 max, float cell, int triangles,
              const std::function<float(vec3)>& importance) {
  Mesh mesh;
  Grid grid(clay, min, max, cell);
  grid.placeCorners(mesh);
  grid.joinCorners(mesh);
  simplify(mesh, triangles, importance);
  turnThin(mesh);
  // Measured after the last step that changes the shape of the mesh, and before splitThinEdges,
  // which compares them with the triangles.
  for (const vec3& p : mesh.positions) mesh.normals.push_back(clay.normal(p));
  splitThinEdges(mesh);
  return mesh;
}

void shadeCorners(Mesh& mesh, const Clay& around, float reach) {
  mesh.colors.resize(mesh.positions.size(), {255, 255, 255, 255});
  for (std::size_t i = 0; i < mesh.positions.size(); ++i) {
    float hidden = 0, weight = 0.5f;
    for (int step = 1; step <= 5; ++step, weight *= 0.7f) {
      const float out = reach * static_cast<float>(step) / 5;
      // In the open, the clay is about `out` away and the term is 0; nearer clay raises it towards
      // 1. The extra 0.004 keeps a flat surface from shading itself.
      hidden += weight * clamp01((out - around(mesh.positions[i] + mesh.normals[i] * (out + 0.004f))) / out);
    }
    // The five weights add up to about 1.39, so full cover would leave 0.14, which the clamp lifts
    // to 0.3. Red, green and blue stay as they are.
    mesh.colors[i].a = static_cast<std::uint8_t>(255 * std::clamp(1 - hidden * 0.62f, 0.3f, 1.0f));
  }
}

float random(int a, int b, int c, unsigned seed) {
  // Unsigned arithmetic wraps around by definition, so negative coordinates and large products are
  // fine.
  unsigned h = static_cast<unsigned>(a) * 374761393u + static_cast<unsigned>(b) * 668265263u +
               static_cast<unsigned>(c) * 2147483647u + seed;
  h = (h ^ (h >> 13)) * 1274126177u;
  return static_cast<float>((h ^ (h >> 16)) & 0xffff) / 65535.0f;
}

float bumps(vec3 p, float size, unsigned seed) {
  const vec3 cell = p / size, low = glm::floor(cell);
  const vec3 t = glm::smoothstep(vec3(0), vec3(1), cell - low);
  // Taken from the floor, not from `cell`, because conversion to int rounds towards 0 and would
  // pick the wrong cell for negative places.
  const glm::ivec3 i(low);
  float sum = 0;
  for (int k = 0; k < 8; ++k) {
    // The bits of k choose the cell's corner: 5 is x = 1, y = 0, z = 1. The eight weights add up
    // to 1, which keeps the sum within the range of random.
    const int x = k & 1, y = k >> 1 & 1, z = k >> 2;
    sum += random(i.x + x, i.y + y, i.z + z, seed * 144665u) * (x ? t.x : 1 - t.x) * (y ? t.y : 1 - t.y) *
           (z ? t.z : 1 - t.z);
  }
  return sum;
}

void unwrap(Mesh& mesh, const std::function<int(vec3, vec3)>& patchOf, const std::function<vec2(int, vec3)>& uv) {
  // The mesh is rebuilt from this copy, so corners that no triangle uses drop out.
  const Mesh whole = mesh;
  mesh.positions.clear(), mesh.normals.clear(), mesh.colors.clear(), mesh.uvs.clear(), mesh.triangles.clear();
  std::map<std::pair<std::uint32_t, int>, std::uint32_t> known;
  for (std::size_t i = 0; i + 2 < whole.triangles.size(); i += 3) {
    vec3 middle{0};
    for (std::size_t k = 0; k < 3; ++k) middle += whole.positions[whole.triangles[i + k]] / 3.0f;
    for (std::size_t k = 0; k < 3; ++k) {
      const std::uint32_t old = whole.triangles[i + k];
      const int patch = patchOf(middle, whole.positions[old]);
      // emplace leaves an existing entry alone, so a corner is stored once for each patch it
      // belongs to, and `at` gives its new index either way.
      const auto [at, isNew] = known.emplace(std::pair(old, patch), static_cast<std::uint32_t>(mesh.positions.size()));
      if (isNew) {
        mesh.positions.push_back(whole.positions[old]);
        mesh.normals.push_back(whole.normals[old]);
        if (!whole.colors.empty()) mesh.colors.push_back(whole.colors[old]);
        mesh.uvs.push_back(uv(patch, whole.positions[old]));
      }
      mesh.triangles.push_back(at->second);
    }
  }
  mesh.changed();
}

void unwrap(Mesh& mesh, const std::function<int(vec3)>& patchOf, const std::function<vec2(int, vec3)>& uv) {
  // The lambda takes two arguments, which selects the overload above rather than this one again.
  // All three corners of a triangle get the same patch.
  unwrap(mesh, [&](vec3 middle, vec3 /*corner*/) { return patchOf(middle); }, uv);
}

}  // namespace clay
