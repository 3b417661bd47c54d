#include <algorithm>
#include <array>
#include <map>
#include <queue>
#include <set>
#include <utility>

#include "clay.hpp"

namespace clay {

namespace {

/// The colours that mark the inner side of a hem.
constexpr Pixel kRim{254, 254, 254, 160}, kLining{254, 254, 254, 12};

/// The sum of the squared distances from a point to some planes.
struct Quadric {
  std::array<double, 10> sum{};  // xx xy xz xw yy yz yw zz zw ww

  void add(glm::dvec3 n, double w, double weight) {
    const double p[4] = {n.x, n.y, n.z, w};
    for (std::size_t i = 0, k = 0; i < 4; ++i)
      for (std::size_t j = i; j < 4; ++j) sum[k++] += weight * p[i] * p[j];
  }
  Quadric operator+(const Quadric& other) const {
    Quadric both = *this;
    for (std::size_t i = 0; i < sum.size(); ++i) both.sum[i] += other.sum[i];
    return both;
  }
  double at(glm::dvec3 p) const {
    return sum[0] * p.x * p.x + 2 * sum[1] * p.x * p.y + 2 * sum[2] * p.x * p.z + 2 * sum[3] * p.x +
           sum[4] * p.y * p.y + 2 * sum[5] * p.y * p.z + 2 * sum[6] * p.y + sum[7] * p.z * p.z + 2 * sum[8] * p.z +
           sum[9];
  }
  /// The point with the smallest sum, or `otherwise` if many points are equally good.
  glm::dvec3 best(glm::dvec3 otherwise) const {
    const glm::dmat3 m{{sum[0], sum[1], sum[2]}, {sum[1], sum[4], sum[5]}, {sum[2], sum[5], sum[7]}};
    const double size = sum[0] + sum[4] + sum[7];
    if (std::abs(glm::determinant(m)) < 1e-5 * size * size * size) return otherwise;
    return glm::inverse(m) * -glm::dvec3(sum[3], sum[6], sum[8]);
  }
};

/// Joins pairs of neighbouring corners until few enough triangles are left. It begins with the pairs that change the
/// shape least.
class Joiner {
 public:
  /// If `keepsCorners` is true, a pair is replaced by one of its two corners, and not by a new one between them.
  Joiner(Mesh& mesh, const std::function<float(vec3)>& importance, bool keepsCorners);
  void reduceTo(int triangles);
  /// Removes everything from the mesh that was joined away.
  void finish();

 private:
  using Corner = std::uint32_t;
  using Corners = std::array<Corner, 3>;

  /// Two corners that may be joined, and where the new corner would be.
  struct Pair {
    double cost;
    Corner a, b;
    unsigned version;  // the changes of both corners together: if the number has grown, the pair is outdated
    glm::dvec3 to;
    bool operator<(const Pair& other) const { return cost > other.cost; }  // the cheapest comes first
  };

  void weigh(const std::function<float(vec3)>& importance);
  void offer(Corner a, Corner b);
  void collapse(const Pair& pair);
  bool mayCollapse(const Pair& pair);

  /// The normal of a triangle. Its length is twice the triangle's area.
  glm::dvec3 facing(const Corners& f) const { return glm::cross(at_[f[1]] - at_[f[0]], at_[f[2]] - at_[f[0]]); }
  std::set<Corner> neighbours(Corner corner) const;
  bool turnsOver(Corner corner, Corner other, glm::dvec3 to);

  Mesh& mesh_;
  const bool keepsCorners_;
  int left_ = 0;  // how many triangles are left

  // One entry for each corner.
  std::vector<glm::dvec3> at_;
  std::vector<Quadric> quadrics_;
  std::vector<std::vector<std::uint32_t>> around_;  // the triangles around it; some may have been joined away
  std::vector<unsigned> version_;
  std::vector<bool> isGone_;

  // One entry for each triangle.
  std::vector<Corners> faces_;
  std::vector<bool> isFlat_;  // true once it was joined away

  std::map<std::pair<Corner, Corner>, int> edges_;  // how many triangles use each edge
  std::priority_queue<Pair> queue_;
};

Joiner::Joiner(Mesh& mesh, const std::function<float(vec3)>& importance, bool keepsCorners)
    : mesh_(mesh),
      keepsCorners_(keepsCorners),
      at_(mesh.positions.begin(), mesh.positions.end()),
      quadrics_(at_.size()),
      around_(at_.size()),
      version_(at_.size(), 0),
      isGone_(at_.size(), false) {
  for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3)
    faces_.push_back({mesh.triangles[i], mesh.triangles[i + 1], mesh.triangles[i + 2]});
  isFlat_.resize(faces_.size(), false);
  left_ = static_cast<int>(faces_.size());
  weigh(importance);
  for (const auto& [edge, uses] : edges_) offer(edge.first, edge.second);
}

/// Works out what it would cost to move each corner: it would leave the planes of its triangles, and the line of an
/// open edge.
void Joiner::weigh(const std::function<float(vec3)>& importance) {
  for (std::uint32_t i = 0; i < faces_.size(); ++i) {
    const Corners& f = faces_[i];
    const glm::dvec3 area = facing(f);
    const double size = glm::length(area);
    for (std::size_t k = 0; k < 3; ++k) {
      around_[f[k]].push_back(i);
      ++edges_[std::minmax(f[k], f[(k + 1) % 3])];
      if (size <= 0) continue;
      const glm::dvec3 n = area / size;
      const double weight = size * (importance ? importance(vec3(at_[f[k]])) : 1.0f);
      quadrics_[f[k]].add(n, -glm::dot(n, at_[f[0]]), weight);
    }
  }
  for (const Corners& f : faces_)
    for (std::size_t k = 0; k < 3; ++k) {
      const Corner a = f[k], b = f[(k + 1) % 3];
      if (edges_[std::minmax(a, b)] != 1) continue;
      const glm::dvec3 way = at_[b] - at_[a], n = glm::normalize(glm::cross(way, facing(f)) + 1e-20);
      for (const Corner v : {a, b}) quadrics_[v].add(n, -glm::dot(n, at_[a]), glm::dot(way, way) * 20);
    }
}

/// Queues a pair of corners, with its cost and the best place for the new corner.
void Joiner::offer(Corner a, Corner b) {
  const Quadric both = quadrics_[a] + quadrics_[b];
  const glm::dvec3 middle = (at_[a] + at_[b]) * 0.5;
  glm::dvec3 to = both.best(middle);
  if (glm::distance(to, middle) > glm::distance(at_[a], at_[b])) to = middle;
  if (keepsCorners_) to = both.at(at_[a]) < both.at(at_[b]) ? at_[a] : at_[b];
  // The length counts a little, too, because long and thin triangles look bad in the light.
  const double length = glm::distance(at_[a], at_[b]);
  queue_.push({both.at(to) + 1e-7 * length * length * length, a, b, version_[a] + version_[b], to});
}

void Joiner::reduceTo(int triangles) {
  while (left_ > triangles && !queue_.empty()) {
    const Pair next = queue_.top();
    queue_.pop();
    if (mayCollapse(next)) collapse(next);
  }
}

/// False if the pair is outdated, or if the surface would fold or touch itself.
bool Joiner::mayCollapse(const Pair& pair) {
  const auto& [cost, a, b, version, to] = pair;
  if (isGone_[a] || isGone_[b] || version != version_[a] + version_[b]) return false;
  const auto nearA = neighbours(a), nearB = neighbours(b);
  std::vector<Corner> shared;
  std::ranges::set_intersection(nearA, nearB, std::back_inserter(shared));
  return shared.size() <= 2 && !turnsOver(a, b, to) && !turnsOver(b, a, to);
}

/// Replaces two corners by one. The triangles that have both of them disappear, and the second corner's other triangles
/// get the first one.
void Joiner::collapse(const Pair& pair) {
  const bool keepsSecond = keepsCorners_ && pair.to == at_[pair.b];
  const Corner kept = keepsSecond ? pair.b : pair.a, lost = keepsSecond ? pair.a : pair.b;
  at_[kept] = pair.to;
  quadrics_[kept] = quadrics_[kept] + quadrics_[lost];
  isGone_[lost] = true;
  for (const std::uint32_t i : around_[lost]) {
    if (isFlat_[i]) continue;
    Corners& f = faces_[i];
    if (std::ranges::find(f, kept) != f.end()) {
      isFlat_[i] = true;
      --left_;
    } else {
      *std::ranges::find(f, lost) = kept;
      around_[kept].push_back(i);
    }
  }
  std::erase_if(around_[kept], [&](std::uint32_t i) { return isFlat_[i]; });
  ++version_[kept];
  for (const Corner v : neighbours(kept)) offer(kept, v);
}

std::set<Joiner::Corner> Joiner::neighbours(Corner corner) const {
  std::set<Corner> all;
  for (const std::uint32_t i : around_[corner])
    if (!isFlat_[i]) all.insert(faces_[i].begin(), faces_[i].end());
  all.erase(corner);
  return all;
}

/// True if a triangle of the corner would turn too far when the corner moves there. The triangles that it shares with
/// `other` do not count, because they disappear.
bool Joiner::turnsOver(Corner corner, Corner other, glm::dvec3 to) {
  for (const std::uint32_t i : around_[corner]) {
    const Corners& f = faces_[i];
    if (isFlat_[i] || std::ranges::find(f, other) != f.end()) continue;
    const glm::dvec3 before = facing(f), from = std::exchange(at_[corner], to), after = facing(f);
    at_[corner] = from;
    if (glm::dot(before, after) < 0.25 * glm::length(before) * glm::length(after)) return true;
  }
  return false;
}

void Joiner::finish() {
  mesh_.triangles.clear();
  for (std::size_t i = 0; i < faces_.size(); ++i)
    if (!isFlat_[i]) mesh_.triangles.insert(mesh_.triangles.end(), faces_[i].begin(), faces_[i].end());
  if (!keepsCorners_) {
    mesh_.normals.clear();
    for (std::size_t i = 0; i < at_.size(); ++i) mesh_.positions[i] = vec3(at_[i]);
  }
  dropUnused(mesh_);
}

void join(Mesh& mesh, int triangles, const std::function<float(vec3)>& importance, bool keepsCorners) {
  Joiner joiner(mesh, importance, keepsCorners);
  joiner.reduceTo(triangles);
  joiner.finish();
}

}  // namespace

void simplify(Mesh& mesh, int triangles, const std::function<float(vec3)>& importance) {
  join(mesh, triangles, importance, false);
}

Mesh simplified(const Mesh& mesh, int triangles) {
  Mesh simpler = mesh;
  simpler.simpler.clear();
  // The inner side is left out. It cannot be seen from afar, and its dark corners would be mixed with the outer ones.
  const auto isInside = [&](std::uint32_t v) {
    return !mesh.colors.empty() && (mesh.colors[v] == kRim || mesh.colors[v] == kLining);
  };
  simpler.triangles.clear();
  for (auto v = mesh.triangles.begin(); v != mesh.triangles.end(); v += 3)
    if (std::none_of(v, v + 3, isInside)) simpler.triangles.insert(simpler.triangles.end(), v, v + 3);
  dropUnused(simpler);
  join(simpler, triangles, {}, true);
  return simpler;
}

void turnThin(Mesh& mesh) {
  using Corner = std::uint32_t;
  const auto facing = [&](Corner a, Corner b, Corner c) {
    return glm::cross(mesh.positions[b] - mesh.positions[a], mesh.positions[c] - mesh.positions[a]);
  };
  const auto length = [&](Corner a, Corner b) { return glm::distance(mesh.positions[a], mesh.positions[b]); };
  // How high a triangle is above its longest edge, against the length of this edge.
  const auto slim = [&](Corner a, Corner b, Corner c) {
    const float longest = std::max({length(a, b), length(b, c), length(c, a)});
    return glm::length(facing(a, b, c)) / (longest * longest);
  };
  std::map<std::pair<Corner, Corner>, std::size_t> owner;  // the triangle of each edge
  const auto own = [&](std::size_t i) {
    for (std::size_t k = 0; k < 3; ++k) owner[{mesh.triangles[i + k], mesh.triangles[i + (k + 1) % 3]}] = i;
  };
  for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) own(i);
  for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
    Corner* v = &mesh.triangles[i];
    const float before = slim(v[0], v[1], v[2]);
    if (before > 0.15f) continue;
    while (length(v[0], v[1]) < std::max(length(v[1], v[2]), length(v[2], v[0]))) std::rotate(v, v + 1, v + 3);
    const Corner a = v[0], b = v[1], top = v[2];
    const auto beside = owner.find({b, a});
    if (beside == owner.end()) continue;
    const std::size_t j = beside->second;
    Corner* w = &mesh.triangles[j];
    const Corner other = w[0] + w[1] + w[2] - a - b;
    const vec3 way = facing(w[0], w[1], w[2]);
    const bool staysFlat = glm::dot(facing(a, other, top), way) > 0 && glm::dot(facing(other, b, top), way) > 0;
    if (!staysFlat || owner.contains({top, other}) || std::min(slim(a, other, top), slim(other, b, top)) < before)
      continue;
    owner.erase({a, b}), owner.erase({b, a});
    v[0] = a, v[1] = other, v[2] = top;
    w[0] = other, w[1] = b, w[2] = top;
    own(i), own(j);
  }
}

void slice(Mesh& mesh, const std::function<float(vec3)>& line) {
  std::vector<float> side;
  for (const vec3& p : mesh.positions) side.push_back(line(p));
  std::map<std::pair<std::uint32_t, std::uint32_t>, std::uint32_t> cuts;
  const auto cut = [&](std::uint32_t a, std::uint32_t b) {
    const auto [known, isNew] = cuts.emplace(std::minmax(a, b), static_cast<std::uint32_t>(mesh.positions.size()));
    if (isNew) {
      // The cut is always computed from the lower corner, so that corners in the same place are cut in the same place.
      if (side[a] >= 0) std::swap(a, b);
      float low = 0, high = 1;
      const vec3 from = mesh.positions[a], to = mesh.positions[b];
      for (int i = 0; i < 12; ++i) {
        const float middle = (low + high) / 2;
        (line(glm::mix(from, to, middle)) < 0 ? low : high) = middle;
      }
      mesh.positions.push_back(glm::mix(from, to, low));
      if (!mesh.normals.empty()) mesh.normals.push_back(engine::unit(glm::mix(mesh.normals[a], mesh.normals[b], low)));
      if (!mesh.colors.empty()) mesh.colors.push_back(mesh.colors[low < 0.5f ? a : b]);
      side.push_back(0);
    }
    return known->second;
  };
  std::vector<std::uint32_t> made;
  for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
    std::array<std::uint32_t, 3> v{mesh.triangles[i], mesh.triangles[i + 1], mesh.triangles[i + 2]};
    const auto below = [&](std::size_t k) { return side[v[k % 3]] < 0; };
    std::size_t lone = 3;
    for (std::size_t k = 0; k < 3; ++k)
      if (below(k) != below(k + 1) && below(k) != below(k + 2)) lone = k;
    if (lone == 3) {
      made.insert(made.end(), v.begin(), v.end());
      continue;
    }
    const std::uint32_t a = v[lone], b = v[(lone + 1) % 3], c = v[(lone + 2) % 3];
    const std::uint32_t ab = cut(a, b), ac = cut(a, c);
    made.insert(made.end(), {a, ab, ac, ab, b, c, ab, c, ac});
  }
  mesh.triangles = std::move(made);
  mesh.changed();
}

void dropUnused(Mesh& mesh) {
  std::vector<std::uint32_t> becomes(mesh.positions.size(), ~0u);
  std::uint32_t count = 0;
  for (const std::uint32_t v : mesh.triangles)
    if (becomes[v] == ~0u) becomes[v] = count++;
  const auto keep = [&](auto& list) {
    if (list.empty()) return;
    auto old = std::exchange(list, {});
    list.resize(count);
    for (std::size_t i = 0; i < old.size(); ++i)
      if (becomes[i] != ~0u) list[becomes[i]] = old[i];
  };
  keep(mesh.positions), keep(mesh.normals), keep(mesh.uvs), keep(mesh.colors), keep(mesh.skins);
  for (std::uint32_t& v : mesh.triangles) v = becomes[v];
  mesh.changed();
}

void keepOnly(Mesh& mesh, const std::function<bool(vec3)>& wanted) {
  std::vector<std::uint32_t> kept;
  for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
    const std::uint32_t* v = &mesh.triangles[i];
    if (wanted((mesh.positions[v[0]] + mesh.positions[v[1]] + mesh.positions[v[2]]) / 3.0f))
      kept.insert(kept.end(), v, v + 3);
  }
  mesh.triangles = std::move(kept);
  dropUnused(mesh);
}

void open(Mesh& mesh, vec3 point, vec3 outwards, float deep, float wide, float lean) {
  const auto isOnPlane = [&](std::uint32_t v) {
    return std::abs(glm::dot(mesh.positions[v] - point, outwards)) < 0.004f &&
           glm::distance(mesh.positions[v], point) < wide;
  };
  std::vector<std::uint32_t> kept;
  std::map<std::pair<std::uint32_t, std::uint32_t>, int> edges;
  for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
    const std::uint32_t a = mesh.triangles[i], b = mesh.triangles[i + 1], c = mesh.triangles[i + 2];
    const vec3 facing = glm::cross(mesh.positions[b] - mesh.positions[a], mesh.positions[c] - mesh.positions[a]);
    const bool isCap = std::abs(glm::dot(facing, outwards)) > 0.7f * glm::length(facing);
    if (isCap && isOnPlane(a) && isOnPlane(b) && isOnPlane(c)) continue;
    kept.insert(kept.end(), {a, b, c});
    for (const auto [from, to] : {std::pair(a, b), {b, c}, {c, a}})
      if (isOnPlane(from) && isOnPlane(to)) edges[{from, to}] = 1;
  }
  // An edge between two remaining triangles does not belong to the opening.
  std::erase_if(edges, [&](const auto& edge) { return edges.contains({edge.first.second, edge.first.first}); });
  mesh.triangles = std::move(kept);
  vec3 middle{0};
  for (const auto& [edge, one] : edges) middle += mesh.positions[edge.first] / static_cast<float>(edges.size());

  // The edge turns inwards, first with a rim and then into the dark. The rim is lit like the cloth beside it: edge-on
  // it is thinner than a pixel, and would be a dotted line.
  std::map<std::uint32_t, std::uint32_t> inner;
  const auto inside = [&](std::uint32_t v) {
    const auto [known, isNew] = inner.emplace(v, static_cast<std::uint32_t>(mesh.positions.size()));
    if (!isNew) return known->second;
    const vec3 p = mesh.positions[v], in = engine::unit(middle - p);
    mesh.normals[v] -= outwards * glm::dot(mesh.normals[v], outwards);
    mesh.normals[v] = glm::length(mesh.normals[v]) > 0.2f ? engine::unit(mesh.normals[v]) : -in;
    mesh.positions.insert(mesh.positions.end(), {p + in * 0.003f, p + in * (0.003f + lean * deep) - outwards * deep});
    mesh.normals.insert(mesh.normals.end(), {mesh.normals[v], in});
    mesh.colors.insert(mesh.colors.end(), {kRim, kLining});
    return known->second;
  };
  for (const auto& [edge, one] : edges) {
    const auto [a, b] = edge;
    const std::uint32_t ia = inside(a), ib = inside(b);
    mesh.triangles.insert(mesh.triangles.end(), {b, a, ia, b, ia, ib, ib, ia, ia + 1, ib, ia + 1, ib + 1});
  }
  dropUnused(mesh);
}

}  // namespace clay
