#pragma once

#include <string_view>
#include <vector>

namespace engine {

/// A value that changes with time or with another value, given by keys. It is smooth between keys unless they have
/// other slopes, and constant beyond the ends.
class Curve {
 public:
  struct Key {
    float at = 0;
    float value = 0;
    /// Slopes on both sides of the key.
    float in = 0, out = 0;
  };

  Curve() = default;
  /// The keys must be in order.
  explicit Curve(std::vector<Key> keys);
  /// A curve with straight lines between the keys. Their slopes are ignored.
  static Curve straight(std::vector<Key> keys);

  float value(float at) const;
  const std::vector<Key>& keys() const { return keys_; }
  float start() const { return keys_.empty() ? 0 : keys_.front().at; }
  float end() const { return keys_.empty() ? 0 : keys_.back().at; }

 private:
  std::vector<Key> keys_;
};

/// Reads `resources/animation/curves/NAME.txt`: a key a line, "at value [slope]" or "at value slopeBefore slopeAfter".
/// A missing or broken file is logged and gives 0 everywhere.
const Curve& curve(std::string_view name);

}  // namespace engine
