#pragma once

#include <functional>
#include <numbers>
#include <vector>

#include "engine/graphics/mesh.hpp"

/// Shapes that melt into each other, and the meshes cut from them. All in metres.
namespace clay {

using engine::Mesh;
using engine::Pixel;
using engine::vec2;
using engine::vec3;

inline constexpr float kPi = std::numbers::pi_v<float>;

/// One cross-section of a limb: where along it, half its width and depth, and how far it lies forward.
struct Section {
  float at, wide, deep, forward = 0;
};

/// The distance from a surface, negative inside. Shapes are added one after the other; `melt` says over what length a
/// new one flows into what is there.
class Clay {
 public:
  using Distance = std::function<float(vec3)>;

  /// Sections along the line from `from` to `to`; `front` is where "deep" points. Above 2, `square` makes them boxier
  /// than an ellipse.
  Clay& limb(vec3 from, vec3 to, std::vector<Section> sections, float melt = 0.02f, vec3 front = {0, 0, 1},
             float square = 2);
  Clay& ball(vec3 centre, vec3 radius, float melt = 0.01f);
  /// A stick with a radius at each end.
  Clay& stick(vec3 from, vec3 to, float fromRadius, float toRadius, float melt = 0.008f);
  Clay& add(Distance shape, float melt = 0);
  /// Takes a shape away.
  Clay& carve(vec3 centre, vec3 radius, float melt = 0.01f);
  /// Keeps only what lies behind a plane.
  Clay& cut(vec3 point, vec3 normal);
  /// Moves the surface outwards by what this returns.
  Clay& grow(std::function<float(vec3)> by);

  float operator()(vec3 p) const;
  vec3 normal(vec3 p) const;

 private:
  struct Shape {
    enum class Kind { add, carve, cut, grow } kind;
    float melt;
    Distance distance;
    vec3 centre{0};
    float reach = 1e9f;  // beyond this from the centre it cannot matter
  };
  std::vector<Shape> shapes_;
};

/// Cuts the surface into triangles within a box: sees details of the size `cell`, and spends that many triangles where
/// the surface bends most, or where `importance` is above 1.
Mesh polygons(const Clay& clay, vec3 min, vec3 max, float cell, int triangles,
              const std::function<float(vec3)>& importance = {});
/// Joins corners until that many triangles are left. They may move, and lose all but their places.
void simplify(Mesh& mesh, int triangles, const std::function<float(vec3)>& importance = {});
/// The same for a finished mesh: the corners that are left are as they were.
Mesh simplified(const Mesh& mesh, int triangles);
/// Cuts the triangles that cross a line, which lies where the function is 0. Such lines are seams of cloth.
void slice(Mesh& mesh, const std::function<float(vec3)>& line);

/// Opens what a plane has cut, such as a hem or a cuff: one looks into the dark inside of it.
void open(Mesh& mesh, vec3 point, vec3 outwards, float deep);

/// Drops the triangles whose middle is not wanted.
void keepOnly(Mesh& mesh, const std::function<bool(vec3 middle)>& wanted);
/// Forgets corners that no triangle uses any more.
void dropUnused(Mesh& mesh);

/// How much of the sky each point of the mesh sees past `around`; kept as the opacity of its colours.
void shadeCorners(Mesh& mesh, const Clay& around, float reach = 0.12f);

/// Smooth random bumps of about that size, 0 to 1.
float bumps(vec3 p, float size, unsigned seed = 0);

/// Texture coordinates by patches: each triangle belongs to the patch that `patchOf` names for its middle, and `uv`
/// says where a point lies in it. Corners that several patches share are doubled.
void unwrap(Mesh& mesh, const std::function<int(vec3 middle)>& patchOf,
            const std::function<vec2(int patch, vec3 point)>& uv);

/// What one point of a texture is on the surface.
struct Spot {
  vec3 at{0}, normal{0};
  float hollow = 0;  // above 0 in folds, below on ridges
  bool known = false;
};
/// All points of the square texture of an unwrapped mesh, moved onto the clay that it was cut from.
std::vector<Spot> spotsOf(const Mesh& mesh, const Clay& shape, int size);

}  // namespace clay
