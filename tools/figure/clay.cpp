#include "clay.hpp"

#include <algorithm>
#include <map>

namespace clay {

using engine::clamp01;
using engine::kJoints;
using engine::kRest;
using engine::Pose;
using engine::quat;
using engine::rest;
using engine::unit;

namespace {

/// The smaller of two distances, rounded where they are close to each other.
float melted(float a, float b, float over) {
  if (over <= 0) return std::min(a, b);
  const float h = std::max(over - std::abs(a - b), 0.0f) / over;
  return std::min(a, b) - h * h * over * 0.25f;
}

float smoothStep(float t) { return t * t * (3 - 2 * t); }

}  // namespace

Clay& Clay::add(Distance shape, float melt) {
  shapes_.push_back({Shape::Kind::add, melt, std::move(shape)});
  return *this;
}

Clay& Clay::limb(vec3 from, vec3 to, std::vector<Section> sections, float melt, vec3 front) {
  const vec3 along = unit(to - from);
  const vec3 side = unit(glm::cross(along, front));
  front = glm::cross(side, along);
  const float first = sections.front().at, last = sections.back().at;
  float widest = 0;
  for (const Section& s : sections) widest = std::max({widest, s.wide, s.deep + std::abs(s.forward)});
  add(
      [=](vec3 p) {
        const vec3 off = p - from;
        const float at = glm::dot(off, along), held = std::clamp(at, first, last);
        std::size_t i = 1;
        while (i + 1 < sections.size() && sections[i].at < held) ++i;
        const Section &a = sections[i - 1], &b = sections[i];
        const float t = smoothStep(clamp01((held - a.at) / std::max(1e-5f, b.at - a.at)));
        const float wide = glm::mix(a.wide, b.wide, t), deep = glm::mix(a.deep, b.deep, t);
        const vec2 flat{glm::dot(off, side) / wide, (glm::dot(off, front) - glm::mix(a.forward, b.forward, t)) / deep};
        const float round = (glm::length(flat) - 1) * std::min(wide, deep);
        const float past = std::abs(at - held);
        return past > 0 ? std::sqrt(std::max(round, 0.0f) * std::max(round, 0.0f) + past * past) +
                              std::min(round, 0.0f) * 0.2f
                        : round;
      },
      melt);
  shapes_.back().centre = from + along * ((first + last) / 2);
  shapes_.back().reach = (last - first) / 2 + widest;
  return *this;
}

Clay& Clay::ball(vec3 centre, vec3 radius, float melt) {
  add(
      [=](vec3 p) {
        const float k = glm::length((p - centre) / radius);
        const float slope = glm::length((p - centre) / (radius * radius));
        return slope > 0 ? k * (k - 1) / slope : -std::min({radius.x, radius.y, radius.z});
      },
      melt);
  shapes_.back().centre = centre;
  shapes_.back().reach = std::max({radius.x, radius.y, radius.z});
  return *this;
}

Clay& Clay::stick(vec3 from, vec3 to, float fromRadius, float toRadius, float melt) {
  const vec3 way = to - from;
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
  shapes_.back().kind = Shape::Kind::carve;
  return *this;
}

Clay& Clay::cut(vec3 point, vec3 normal) {
  shapes_.push_back({Shape::Kind::cut, 0, [=](vec3 p) { return glm::dot(p - point, normal); }});
  return *this;
}

Clay& Clay::grow(std::function<float(vec3)> by) {
  shapes_.push_back({Shape::Kind::grow, 0, std::move(by)});
  return *this;
}

float Clay::operator()(vec3 p) const {
  float distance = 1;
  for (const Shape& shape : shapes_) {
    const float least = glm::distance(p, shape.centre) - shape.reach;
    switch (shape.kind) {
      case Shape::Kind::add:
        if (least < distance + shape.melt) distance = melted(distance, shape.distance(p), shape.melt);
        break;
      case Shape::Kind::carve:
        if (least < shape.melt + 0.02f) distance = -melted(-distance, shape.distance(p), shape.melt);
        break;
      case Shape::Kind::cut:
        distance = std::max(distance, shape.distance(p));
        break;
      case Shape::Kind::grow:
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
    slope[axis] = (*this)(p + step) - (*this)(p - step);
  }
  const float length = glm::length(slope);
  return length > 0 ? slope / length : engine::kUp;
}

Mesh polygons(const Clay& clay, vec3 min, vec3 max, float cell, int triangles,
              const std::function<float(vec3)>& importance) {
  const glm::ivec3 size = glm::ivec3(glm::ceil((max - min) / cell)) + 1;
  const auto index = [&](int x, int y, int z) { return static_cast<std::size_t>((z * size.y + y) * size.x + x); };
  const auto corner = [&](int x, int y, int z) { return min + vec3(x, y, z) * cell; };
  std::vector<float> distance(index(0, 0, size.z));
  for (int z = 0; z < size.z; ++z)
    for (int y = 0; y < size.y; ++y) {
      // Far from the surface several steps at once are safe.
      for (int x = 0; x < size.x;) {
        const float here = clay(corner(x, y, z));
        const int skip = std::max(1, static_cast<int>((std::abs(here) - 0.03f) / cell * 0.6f));
        for (int i = 0; i < skip && x < size.x; ++i, ++x) distance[index(x, y, z)] = here;
      }
    }

  // A corner for each cell that the surface crosses, in the middle of the crossings; a square for each crossed edge.
  Mesh mesh;
  std::vector<int> ofCell(distance.size(), -1);
  for (int z = 0; z + 1 < size.z; ++z)
    for (int y = 0; y + 1 < size.y; ++y)
      for (int x = 0; x + 1 < size.x; ++x) {
        vec3 sum{0};
        int crossings = 0;
        const auto cross = [&](glm::ivec3 a, glm::ivec3 b) {
          const float da = distance[index(x + a.x, y + a.y, z + a.z)], db = distance[index(x + b.x, y + b.y, z + b.z)];
          if ((da < 0) == (db < 0)) return;
          sum += glm::mix(vec3(a), vec3(b), da / (da - db));
          ++crossings;
        };
        for (int i = 0; i < 2; ++i)
          for (int j = 0; j < 2; ++j)
            cross({0, i, j}, {1, i, j}), cross({i, 0, j}, {i, 1, j}), cross({i, j, 0}, {i, j, 1});
        if (crossings == 0) continue;
        ofCell[index(x, y, z)] = static_cast<int>(mesh.positions.size());
        mesh.positions.push_back(corner(x, y, z) + sum / static_cast<float>(crossings) * cell);
      }
  for (int i = 0; i < 3; ++i)
    for (vec3& p : mesh.positions) p -= clay.normal(p) * std::clamp(clay(p), -cell * 0.3f, cell * 0.3f);
  for (const vec3& p : mesh.positions) mesh.normals.push_back(clay.normal(p));

  const auto square = [&](int a, int b, int c, int d) {
    if (a < 0 || b < 0 || c < 0 || d < 0) return;
    std::array<std::uint32_t, 4> v{static_cast<std::uint32_t>(a), static_cast<std::uint32_t>(b),
                                   static_cast<std::uint32_t>(c), static_cast<std::uint32_t>(d)};
    const auto at = [&](int i) { return mesh.positions[v[static_cast<std::size_t>(i)]]; };
    const vec3 out = mesh.normals[v[0]] + mesh.normals[v[1]] + mesh.normals[v[2]] + mesh.normals[v[3]];
    if (glm::dot(glm::cross(at(2) - at(0), at(3) - at(1)), out) < 0) std::swap(v[1], v[3]);
    // Along the shorter diagonal.
    if (glm::distance(at(0), at(2)) < glm::distance(at(1), at(3)))
      mesh.triangles.insert(mesh.triangles.end(), {v[0], v[1], v[2], v[0], v[2], v[3]});
    else
      mesh.triangles.insert(mesh.triangles.end(), {v[1], v[2], v[3], v[1], v[3], v[0]});
  };
  const auto differs = [&](std::size_t a, std::size_t b) { return (distance[a] < 0) != (distance[b] < 0); };
  for (int z = 1; z + 1 < size.z; ++z)
    for (int y = 1; y + 1 < size.y; ++y)
      for (int x = 1; x + 1 < size.x; ++x) {
        const std::size_t here = index(x, y, z);
        const auto cellAt = [&](int i, int j, int k) { return ofCell[index(x - i, y - j, z - k)]; };
        if (differs(here, index(x + 1, y, z)))
          square(cellAt(0, 0, 0), cellAt(0, 1, 0), cellAt(0, 1, 1), cellAt(0, 0, 1));
        if (differs(here, index(x, y + 1, z)))
          square(cellAt(0, 0, 0), cellAt(1, 0, 0), cellAt(1, 0, 1), cellAt(0, 0, 1));
        if (differs(here, index(x, y, z + 1)))
          square(cellAt(0, 0, 0), cellAt(1, 0, 0), cellAt(1, 1, 0), cellAt(0, 1, 0));
      }
  simplify(mesh, triangles, importance);
  for (const vec3& p : mesh.positions) mesh.normals.push_back(clay.normal(p));
  return mesh;
}

void shadeCorners(Mesh& mesh, const Clay& around, float reach) {
  mesh.colors.resize(mesh.positions.size(), {255, 255, 255, 255});
  for (std::size_t i = 0; i < mesh.positions.size(); ++i) {
    float hidden = 0, weight = 0.5f;
    for (int step = 1; step <= 5; ++step, weight *= 0.7f) {
      const float out = reach * static_cast<float>(step) / 5;
      hidden += weight * clamp01((out - around(mesh.positions[i] + mesh.normals[i] * (out + 0.004f))) / out);
    }
    mesh.colors[i].a = static_cast<std::uint8_t>(255 * std::clamp(1 - hidden * 0.62f, 0.15f, 1.0f));
  }
}

// The modelling pose.

namespace {

/// How a joint is turned against the resting pose.
quat turnOf(Joint joint) {
  const auto about = [](float degrees) { return glm::angleAxis(glm::radians(degrees), vec3(0, 0, 1)); };
  switch (joint) {
    case Joint::armR:
    case Joint::forearmR:
    case Joint::handR:
    case Joint::fingersR:
      return about(40);
    case Joint::armL:
    case Joint::forearmL:
    case Joint::handL:
    case Joint::fingersL:
      return about(-40);
    case Joint::thighR:
    case Joint::shinR:
    case Joint::footR:
    case Joint::toesR:
      return about(5);
    case Joint::thighL:
    case Joint::shinL:
    case Joint::footL:
    case Joint::toesL:
      return about(-5);
    default:
      return engine::kNoTurn;
  }
}

const std::array<Pose, kJoints>& modelPose() {
  static const auto pose = [] {
    std::array<Pose, kJoints> joints;
    for (const engine::JointRest& r : kRest) {
      const Pose& parent = joints[static_cast<std::size_t>(r.parent)];
      Pose& own = joints[static_cast<std::size_t>(r.joint)];
      own.rotation = turnOf(r.joint);
      if (r.joint == Joint::batR || r.joint == Joint::batL) own.rotation = parent.rotation;
      own.position =
          r.parent == r.joint ? r.position : parent.position + parent.rotation * (r.position - rest(r.parent).position);
    }
    return joints;
  }();
  return pose;
}
const Pose& posed(Joint joint) { return modelPose()[static_cast<std::size_t>(joint)]; }

/// Where a bone ends: at the next joint of its limb.
vec3 tipOf(Joint joint) {
  switch (joint) {
    case Joint::hips:
      return Model::place(Joint::spine);
    case Joint::spine:
      return Model::place(Joint::chest);
    case Joint::chest:
      return Model::place(Joint::neck);
    case Joint::neck:
      return Model::place(Joint::head);
    case Joint::head:
      return Model::point(joint, {0, 1.74f, 0.01f});
    case Joint::collarR:
      return Model::place(Joint::armR);
    case Joint::collarL:
      return Model::place(Joint::armL);
    case Joint::armR:
      return Model::place(Joint::forearmR);
    case Joint::armL:
      return Model::place(Joint::forearmL);
    case Joint::forearmR:
      return Model::place(Joint::handR);
    case Joint::forearmL:
      return Model::place(Joint::handL);
    case Joint::handR:
      return Model::place(Joint::fingersR);
    case Joint::handL:
      return Model::place(Joint::fingersL);
    case Joint::fingersR:
    case Joint::fingersL:
      return Model::point(joint, rest(joint).position - vec3(0, 0.09f, 0));
    case Joint::thighR:
      return Model::place(Joint::shinR);
    case Joint::thighL:
      return Model::place(Joint::shinL);
    case Joint::shinR:
      return Model::place(Joint::footR);
    case Joint::shinL:
      return Model::place(Joint::footL);
    case Joint::footR:
      return Model::place(Joint::toesR);
    case Joint::footL:
      return Model::place(Joint::toesL);
    default:
      return Model::point(joint, rest(joint).position + vec3(0, 0, 0.06f));
  }
}

}  // namespace

vec3 Model::place(Joint joint) { return posed(joint).position; }
vec3 Model::point(Joint joint, vec3 atRest) {
  return posed(joint).position + posed(joint).rotation * (atRest - rest(joint).position);
}
vec3 Model::turned(Joint joint, vec3 direction) { return posed(joint).rotation * direction; }

void tie(Mesh& mesh, const std::vector<Joint>& joints) {
  mesh.skins.resize(mesh.positions.size());
  for (std::size_t i = 0; i < mesh.positions.size(); ++i) {
    const vec3 p = mesh.positions[i];
    struct Pull {
      Joint joint;
      float weight;
    };
    std::vector<Pull> pulls;
    for (const Joint joint : joints) {
      const vec3 from = Model::place(joint), way = tipOf(joint) - from;
      const float t = clamp01(glm::dot(p - from, way) / std::max(1e-6f, glm::dot(way, way)));
      const float distance = std::max(0.012f, glm::distance(p, from + way * t));
      pulls.push_back({joint, std::pow(distance, -6.0f)});
    }
    std::ranges::sort(pulls, std::greater(), &Pull::weight);
    pulls.resize(std::min<std::size_t>(pulls.size(), 4));
    float sum = 0;
    for (const Pull& pull : pulls) sum += pull.weight;
    int left = 255;
    engine::Skin& skin = mesh.skins[i];
    skin = {};
    for (std::size_t k = 0; k < pulls.size(); ++k) {
      skin.joint[k] = static_cast<std::uint8_t>(pulls[k].joint);
      skin.share[k] = static_cast<std::uint8_t>(std::lround(pulls[k].weight / sum * 255));
      left -= skin.share[k];
    }
    skin.share[0] = static_cast<std::uint8_t>(skin.share[0] + left);

    // Back to the resting pose, the way in which the game bends it again: by blended dual quaternions.
    quat turn{0, 0, 0, 0}, way{0, 0, 0, 0};
    const quat first = glm::conjugate(posed(static_cast<Joint>(skin.joint[0])).rotation);
    for (std::size_t k = 0; k < 4; ++k) {
      if (skin.share[k] == 0) continue;
      const auto joint = static_cast<Joint>(skin.joint[k]);
      const quat q = glm::conjugate(posed(joint).rotation);
      const vec3 shift = rest(joint).position - q * posed(joint).position;
      const float weight = static_cast<float>(skin.share[k]) / 255 * (glm::dot(q, first) < 0 ? -1.0f : 1.0f);
      turn += q * weight;
      way += quat(0, shift * 0.5f) * q * weight;
    }
    const float size = 1 / glm::length(turn);
    turn *= size, way *= size;
    const quat moved = way * glm::conjugate(turn);
    mesh.positions[i] = turn * p + 2.0f * vec3(moved.x, moved.y, moved.z);
    mesh.normals[i] = turn * mesh.normals[i];
  }
  mesh.changed();
}

void tieTo(Mesh& mesh, Joint joint) {
  engine::Skin skin;
  skin.joint[0] = static_cast<std::uint8_t>(joint);
  mesh.skins.assign(mesh.positions.size(), skin);
  mesh.changed();
}

void unwrap(Mesh& mesh, const std::function<int(vec3, vec3)>& patchOf, const std::function<vec2(int, vec3)>& uv) {
  const Mesh whole = mesh;
  mesh.positions.clear(), mesh.normals.clear(), mesh.colors.clear(), mesh.uvs.clear(), mesh.triangles.clear();
  std::map<std::pair<std::uint32_t, int>, std::uint32_t> known;
  for (std::size_t i = 0; i + 2 < whole.triangles.size(); i += 3) {
    vec3 middle{0}, normal{0};
    for (std::size_t k = 0; k < 3; ++k)
      middle += whole.positions[whole.triangles[i + k]] / 3.0f, normal += whole.normals[whole.triangles[i + k]];
    const int patch = patchOf(middle, unit(normal));
    for (std::size_t k = 0; k < 3; ++k) {
      const std::uint32_t old = whole.triangles[i + k];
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

}  // namespace clay
