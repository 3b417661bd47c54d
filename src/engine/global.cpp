#include "engine/global.hpp"

#include <vector>

namespace engine {

namespace {

struct Made {
  void* global;
  void (*end)(void*);
};
std::vector<Made>& allMade() {
  static std::vector<Made> all;
  return all;
}

}  // namespace

void detail::endWithGame(void* global, void (*end)(void*)) { allMade().push_back({global, end}); }

void endGlobals() {
  // One that ends may ask for another.
  while (!allMade().empty()) {
    const Made last = allMade().back();
    allMade().pop_back();
    last.end(last.global);
  }
}

}  // namespace engine
