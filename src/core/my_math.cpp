#include "core/my_math.hpp"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <random>

#include "engine/log.hpp"
#include "engine/random.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"

namespace Kova::Core::Common {

bool QuadraticSolution::TryGetRealPositiveRoot(float& r) const {
  for (const QuadraticRoot& root : roots)
    if (root.isReal && root.realValue > 0) {
      r = static_cast<float>(root.realValue);
      return true;
    }
  r = 0;
  return false;
}

QuadraticSolution MyMath::SolveQuadratic(double a, double b, double c) {
  const double discriminant = b * b - 4 * a * c;
  if (discriminant < 0) {
    const QuadraticRoot root{-b / (2 * a), false, std::sqrt(-discriminant) / (2 * a)};
    return {{root, root}};
  }
  const double step = std::sqrt(discriminant);
  const QuadraticRoot first{(step - b) / (2 * a), true, 0};
  if (discriminant > 0) return {{first, {(-b - step) / (2 * a), true, 0}}};
  return {{first}};
}

engine::vec3 MyMath::CorrectNaN(vec3 v) {
  for (int i = 0; i < 3; ++i)
    if (std::isnan(v[i])) v[i] = 0;
  return v;
}

float MyMath::customEasing(float start, float end, float value, const std::vector<float>& points) {
  if (points.size() < 2) return start + (end - start) * engine::clamp01(value);
  const int steps = static_cast<int>(points.size()) - 1;
  const float place = static_cast<float>(steps) * value;
  const int step = std::clamp(static_cast<int>(place), 0, steps - 1);
  const auto at = static_cast<std::size_t>(step);
  const float part = engine::clamp01(place - static_cast<float>(step));
  return start + (end - start) * (points[at] + part * (points[at + 1] - points[at]));
}

float MyMath::clampToArrayPoints(float number, const std::vector<float>& points, int& index) {
  const auto above = std::ranges::find_if(points, [number](float point) { return point > number; });
  index =
      static_cast<int>(above == points.end() ? points.size() - 1 : static_cast<std::size_t>(above - points.begin()));
  return points[static_cast<std::size_t>(index)];
}

int MyMath::RandomSign() { return engine::matchRandom().range(0, 2) == 0 ? -1 : 1; }

engine::vec3 MyMath::getLineCircleIntersectionPoint(float centerX, float centerZ, float radius, vec3 start, vec3 end) {
  constexpr float kNone = std::numeric_limits<float>::quiet_NaN();
  const vec2 way = V3toV2xz(end) - V3toV2xz(start);
  const vec2 from = V3toV2xz(start) - vec2(centerX, centerZ);
  const float a = glm::dot(way, way);
  if (a <= 1e-7f) return vec3(kNone);
  const float b = 2 * glm::dot(from, way);
  const float discriminant = b * b - 4 * a * (glm::dot(from, from) - radius * radius);
  if (discriminant < 0) return vec3(kNone);
  const float t = (std::sqrt(discriminant) - b) / (2 * a);
  if (discriminant > 0 && (t <= 0 || t >= 1)) return engine::unit(start) * 65.0f;
  return {start.x + way.x * t, 0, start.z + way.y * t};
}

std::string MyMath::trimName(std::string_view text, int limit) {
  return engine::text::firstLetters(text, limit) + "..";
}

std::string MyMath::shortName(std::string_view text, int limit) {
  return engine::text::firstLetters(text, limit) == text ? std::string(text) : trimName(text, limit);
}

std::string MyMath::getUniqueKey() {
  std::random_device secure;  // must not be predictable: some keys are the only proof of a claim
  return std::to_string(engine::time::localTicks()) + ":" +
         std::to_string(std::uniform_int_distribution(100'000'000, 999'999'999)(secure)) + ":" +
         engine::text::number(static_cast<float>(engine::time::real()));
}

int MyMath::ParseInt(std::string_view text, int defaultValue) {
  if (text.empty()) return defaultValue;
  const auto value = engine::text::toInt(text);
  if (!value) engine::logInfo("Invalid String: '" + std::string(text) + "' is not a whole number");
  return value.value_or(defaultValue);
}

engine::vec4 MyMath::setColorGray(vec4 color, float level) {
  const float grey = static_cast<float>(static_cast<int>(level) & 255) / 255;
  return {grey, grey, grey, color.a};
}

int MyMath::HexToDec(std::string_view hex) {
  int value = 0;
  std::from_chars(hex.data(), hex.data() + hex.size(), value, 16);
  return value;
}

engine::vec4 MyMath::GetColorFromString(std::string_view hex) {
  const auto part = [hex](std::size_t at) { return HexToFloatNormalized(hex.substr(std::min(at, hex.size()), 2)); };
  return {part(0), part(2), part(4), hex.size() >= 8 ? part(6) : 1};
}

namespace {
float squaredDistance(engine::vec3 a, engine::vec3 b) { return glm::dot(a - b, a - b); }
}  // namespace

bool MyVectorExtensions::LessThan(engine::vec3 a, engine::vec3 b, float epsilon) {
  return squaredDistance(a, b) < epsilon * epsilon;
}
bool MyVectorExtensions::GreaterThan(engine::vec3 a, engine::vec3 b, float epsilon) {
  return squaredDistance(a, b) > epsilon * epsilon;
}

}  // namespace Kova::Core::Common

std::string ExtensionUtility::ToKMB(int number) {
  const struct {
    double from;
    int decimals;
    const char* letter;
  } units[] = {{1e9, 3, "B"}, {1e6, 2, "M"}, {1e3, 1, "K"}};
  for (const auto& unit : units)
    if (std::abs(static_cast<double>(number)) >= unit.from) {
      // Halves are rounded away from zero, as in prices.
      const double scale = std::pow(10.0, unit.decimals);
      return engine::text::number(std::round(number / unit.from * scale) / scale) + unit.letter;
    }
  return std::to_string(number);
}

bool ExtensionUtility::CompareString(std::string_view text, bool ignoreCase, const std::vector<std::string>& values) {
  return std::ranges::any_of(values, [&](const std::string& value) {
    return ignoreCase ? engine::text::lower(value) == engine::text::lower(text) : value == text;
  });
}
