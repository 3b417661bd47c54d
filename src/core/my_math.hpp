#pragma once

#include <limits>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths.hpp"

namespace Kova::Core::Common {

struct QuadraticRoot {
  double realValue = 0;
  bool isReal = false;
  double imagValue = 0;
};

struct QuadraticSolution {
  /// One root or two.
  std::vector<QuadraticRoot> roots;

  /// Finds the first real root above 0. Returns false, and sets `r` to 0, where there is none.
  bool TryGetRealPositiveRoot(float& r) const;
};

/// Small calculations that the rules of the game share. Vectors: x sideways, y up, z along the pitch.
class MyMath {
 public:
  using vec2 = engine::vec2;
  using vec3 = engine::vec3;
  using vec4 = engine::vec4;

  /// Solves a·x² + b·x + c = 0.
  static QuadraticSolution SolveQuadratic(double a, double b, double c);

  static vec3 setX(vec3 v, float x) { return {x, v.y, v.z}; }
  static vec3 setY(vec3 v, float y) { return {v.x, y, v.z}; }
  static vec3 setZ(vec3 v, float z) { return {v.x, v.y, z}; }
  static vec3 addY(vec3 v, float y) { return {v.x, v.y + y, v.z}; }
  static vec3 setXYZ(vec3, float x, float y, float z) { return {x, y, z}; }
  static vec3 clampX(vec3 v, float min, float max) { return {v.x < min ? min : v.x > max ? max : v.x, v.y, v.z}; }
  static vec3 clampY(vec3 v, float min, float max) { return {v.x, v.y < min ? min : v.y > max ? max : v.y, v.z}; }
  /// Limits each component to its range. Where `min` is above `max`, the result is `min`.
  static vec3 ClampVector(vec3 v, vec3 min, vec3 max) { return glm::max(glm::min(v, max), min); }
  static vec2 V3toV2xz(vec3 v) { return {v.x, v.z}; }
  static float DistanceXZ(vec3 u, vec3 w) { return glm::distance(V3toV2xz(u), V3toV2xz(w)); }
  /// +1 or -1: the side of `from` on which `to` lies, seen along the axis.
  static float AngleAroundAxis(vec3 from, vec3 to, vec3 axis) {
    return glm::dot(glm::cross(from, to), axis) > 0 ? 1.0f : -1.0f;
  }
  static vec3 CorrectNaN(vec3 v);

  static float getLower(float a, float b) { return a < b ? a : b; }
  static float getUpper(float a, float b) { return a > b ? a : b; }
  static float LerpUnclamped(float from, float to, float value) { return to * value + (1 - value) * from; }
  static float InverseLerpUnclamped(float from, float to, float value) { return (value - from) / (to - from); }
  static vec3 Vector3LerpUnClamped(vec3 u, vec3 w, float value) { return u + (w - u) * value; }
  /// True where x lies strictly between `a` and `b`, whichever of them is larger.
  static bool isBetween(float a, float b, float x) { return (x > a && x < b) || (x > b && x < a); }
  static bool isBetween(float a, float b, float x, float skinWidth) {
    return (x > a - skinWidth && x < b + skinWidth) || (x > b - skinWidth && x < a + skinWidth);
  }
  static bool isBetweenDeviation(float center, float distance, float x) {
    return -distance < x - center && x - center < distance;
  }
  /// A value between `start` and `end` that follows a curve. `points` are the curve's values at even steps of `value`
  /// from 0 to 1.
  static float customEasing(float start, float end, float value, const std::vector<float>& points);
  /// Returns the first point above the number, and its index; the last point where none is above it.
  static float clampToArrayPoints(float number, const std::vector<float>& points, int& index);
  static int RandomSign();
  static std::vector<int> arrayToList(std::span<const int> values) { return {values.begin(), values.end()}; }

  /// Finds where the line from `start` to `end` crosses the circle, on the side that the line leaves by. NaN where it
  /// misses the circle. Where the crossing does not lie between `start` and `end`, the result is 65 m from the origin
  /// in the direction of `start`.
  static vec3 getLineCircleIntersectionPoint(float centerX, float centerZ, float radius, vec3 start, vec3 end);

  /// The first `limit` letters, always followed by "..".
  static std::string trimName(std::string_view text, int limit);
  /// The text, cut to `limit` letters. ".." follows only where something was cut off.
  static std::string shortName(std::string_view text, int limit);
  static std::string getUniqueKey();
  static int ParseInt(std::string_view text, int defaultValue = 0);

  /// A grey of this brightness (0 to 255), with the opacity of `color`.
  static vec4 setColorGray(vec4 color, float level);
  /// Reads a colour from "RRGGBB" or "RRGGBBAA".
  static vec4 GetColorFromString(std::string_view hex);
  static float HexToFloatNormalized(std::string_view hex) { return static_cast<float>(HexToDec(hex)) / 255; }
  static int HexToDec(std::string_view hex);
};

struct MyVectorExtensions {
  static engine::vec3 Set(engine::vec3 v, std::optional<float> x, std::optional<float> y = {},
                          std::optional<float> z = {}) {
    return {x.value_or(v.x), y.value_or(v.y), z.value_or(v.z)};
  }
  static engine::vec3 Flat(engine::vec3 v, float height = 0) { return {v.x, height, v.z}; }
  // True where the two points are nearer to each other (`LessThan`), or further apart (`GreaterThan`), than `epsilon`.
  static bool LessThan(engine::vec3 a, engine::vec3 b, float epsilon = std::numeric_limits<float>::denorm_min());
  static bool GreaterThan(engine::vec3 a, engine::vec3 b, float epsilon = std::numeric_limits<float>::denorm_min());
};

}  // namespace Kova::Core::Common

struct ExtensionUtility {
  /// A short form of the number: "999", "1.5K", "2.5M".
  static std::string ToKMB(int number);
  static bool CompareString(std::string_view text, bool ignoreCase, const std::vector<std::string>& values);
};
