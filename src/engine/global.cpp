#include "engine/global.hpp"

#include <vector>

#include "engine/per_game.hpp"

namespace engine {

namespace {

struct Kept {
  void* what;
  void (*end)(void*);
};
std::vector<Kept>& globals() {
  static std::vector<Kept> made;
  return made;
}
std::vector<Kept>& values() {
  static std::vector<Kept> all;
  return all;
}

}  // namespace

void detail::endWithGame(void* global, void (*end)(void*)) { globals().push_back({global, end}); }
void detail::putBackWithGame(void* value, void (*putBack)(void* value)) { values().push_back({value, putBack}); }

void endGlobals() {
  // A destructor may create another global object.
  while (!globals().empty()) {
    const Kept last = globals().back();
    globals().pop_back();
    last.end(last.what);
  }
  for (const Kept& value : values()) value.end(value.what);
}

}  // namespace engine
