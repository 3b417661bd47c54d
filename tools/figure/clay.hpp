#pragma once

#include <functional>
#include <numbers>
#include <vector>

#include "engine/graphics/mesh.hpp"

/// Shapes that are modelled like clay, and the meshes that are cut from them. All lengths are in metres.
namespace clay {

using engine::Mesh;
using engine::Pixel;
using engine::vec2;
using engine::vec3;

inline constexpr float kPi = std::numbers::pi_v<float>;

/// A cross-section of a limb: its place along the limb, half its width and depth, and how far it lies forward.
struct Section {
  float at, wide, deep, forward = 0;
};

/// The smaller of two distances, rounded where they differ by less than `over`.
float melted(float a, float b, float over);

/// A shape that is built from simple ones, which are added one after the other. `melt` is the length over which a new
/// one flows into what is there. The shape is described by the distance from its surface, which is negative inside.
class Clay {
 public:
  using Distance = std::function<float(vec3)>;

  /// Adds a limb with these sections along the line from `from` to `to`. Its depth is measured towards `front`. With
  /// `square` above 2 the sections are boxier than an ellipse.
  Clay& limb(vec3 from, vec3 to, std::vector<Section> sections, float melt = 0.02f, vec3 front = {0, 0, 1},
             float square = 2);
  Clay& ball(vec3 centre, vec3 radius, float melt = 0.01f);
  /// Adds a stick with a radius at each end.
  Clay& stick(vec3 from, vec3 to, float fromRadius, float toRadius, float melt = 0.008f);
  Clay& add(Distance shape, float melt = 0);
  /// Removes an ellipsoid.
  Clay& carve(vec3 centre, vec3 radius, float melt = 0.01f);
  /// Removes everything in front of a plane.
  Clay& cut(vec3 point, vec3 normal);
  /// Moves the surface outwards by the returned length.
  Clay& grow(std::function<float(vec3)> by);

  float operator()(vec3 p) const;
  vec3 normal(vec3 p) const;

 private:
  struct Shape {
    enum class Kind { add, carve, cut, grow } kind;
    float melt;
    Distance distance;
    vec3 centre{0};
    float reach = 1e9f;  // farther from the centre this shape changes nothing
  };
  std::vector<Shape> shapes_;
};

/// Cuts the surface inside a box into triangles. It sees details of the size `cell`, and uses `triangles` triangles.
/// Most of them go where the surface bends, or where `importance` is above 1.
Mesh polygons(const Clay& clay, vec3 min, vec3 max, float cell, int triangles,
              const std::function<float(vec3)>& importance = {});
/// Joins corners until only this many triangles are left. The remaining corners may move, and keep nothing but their
/// places.
void simplify(Mesh& mesh, int triangles, const std::function<float(vec3)>& importance = {});
/// Does the same to a finished mesh. The corners that are left are not changed.
Mesh simplified(const Mesh& mesh, int triangles);
/// Removes needles, which have no useful normal and turn over when cloth bends: the longest edge of such a triangle is
/// replaced by the other diagonal between it and its neighbour.
void turnThin(Mesh& mesh);
/// Cuts the triangles that cross a line, so that it becomes an edge. The line lies where the function is 0. It is used
/// for the seams of cloth.
void slice(Mesh& mesh, const std::function<float(vec3)>& line);

/// Opens the mesh at a plane, as at a hem or a cuff, and adds the dark inside that can be seen there. `wide` is the
/// distance from the point within which the opening lies. `lean` is how far the inside comes towards the middle on its
/// way up, against its depth.
void open(Mesh& mesh, vec3 point, vec3 outwards, float deep, float wide = 0.3f, float lean = 0.3f);

/// Removes the triangles whose middle is not wanted.
void keepOnly(Mesh& mesh, const std::function<bool(vec3 middle)>& wanted);
/// Removes the corners that no triangle uses any more.
void dropUnused(Mesh& mesh);

/// Stores in the opacity of each corner's colour how much of the sky it sees past `around`.
void shadeCorners(Mesh& mesh, const Clay& around, float reach = 0.12f);

/// A random value from 0 to 1, which is always the same for the same numbers.
float random(int a, int b, int c = 0, unsigned seed = 12345);
/// Smooth random bumps of about this size. The result is from 0 to 1.
float bumps(vec3 p, float size, unsigned seed = 0);

/// Sets the texture coordinates. `patchOf` tells to which patch the corner of a triangle belongs, and `uv` where a
/// point lies in that patch. Corners that several patches share are doubled.
void unwrap(Mesh& mesh, const std::function<int(vec3 middle, vec3 corner)>& patchOf,
            const std::function<vec2(int patch, vec3 point)>& uv);
/// The same for patches of whole triangles, which `patchOf` knows by their middles.
void unwrap(Mesh& mesh, const std::function<int(vec3 middle)>& patchOf,
            const std::function<vec2(int patch, vec3 point)>& uv);

/// The place on the surface that one point of a texture shows.
struct Spot {
  vec3 at{0}, normal{0};
  float hollow = 0;  // as `hollowAt` tells
  bool known = false;
};
/// How much the surface bends inwards around one of its points: above 0 in folds, below on ridges.
float hollowAt(const Clay& shape, vec3 p, vec3 normal);
/// The places for all points of the square texture of an unwrapped mesh. They are moved onto the clay from which the
/// mesh was cut.
std::vector<Spot> spotsOf(const Mesh& mesh, const Clay& shape, int size);

}  // namespace clay
