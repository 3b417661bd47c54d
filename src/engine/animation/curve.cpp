#include "engine/animation/curve.hpp"

#include <algorithm>
#include <map>

#include "engine/animation/lines.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"

namespace engine {

Curve::Curve(std::vector<Key> keys) : keys_(std::move(keys)) {}

Curve Curve::straight(std::vector<Key> keys) {
  for (std::size_t i = 0; i + 1 < keys.size(); ++i)
    keys[i].out = keys[i + 1].in = (keys[i + 1].value - keys[i].value) / std::max(1e-4f, keys[i + 1].at - keys[i].at);
  return Curve(std::move(keys));
}

float Curve::value(float at) const {
  if (keys_.empty()) return 0;
  if (at <= keys_.front().at) return keys_.front().value;
  if (at >= keys_.back().at) return keys_.back().value;
  const auto b = std::upper_bound(keys_.begin(), keys_.end(), at, [](float t, const Key& k) { return t < k.at; });
  const auto a = b - 1;
  const float length = b->at - a->at, t = (at - a->at) / length, t2 = t * t, t3 = t2 * t;
  return a->value * (2 * t3 - 3 * t2 + 1) + a->out * length * (t3 - 2 * t2 + t) + b->value * (3 * t2 - 2 * t3) +
         b->in * length * (t3 - t2);
}

const Curve& curve(std::string_view name) {
  static std::map<std::string, Curve, std::less<>> read;
  if (const auto found = read.find(name); found != read.end()) return found->second;
  std::vector<Curve::Key> keys;
  const std::string path = "animation/curves/" + std::string(name) + ".txt";
  try {
    const auto text = files::resource(path);
    if (!text) logError("There is no curve '" + path + "'");
    readLines(text.value_or(""), path, [&](std::string_view words) {
      Line line(words);
      Curve::Key key{line.number(), line.number()};
      if (!line.done()) key.in = key.out = line.number();
      if (!line.done()) key.out = line.number();
      keys.push_back(key);
    });
  } catch (const std::exception& e) {
    logError(e.what());
    keys.clear();
  }
  return read.emplace(name, Curve(std::move(keys))).first->second;
}

}  // namespace engine
