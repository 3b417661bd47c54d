#include "teams/rivals.hpp"

#include "engine/files.hpp"
#include "engine/log.hpp"

namespace {

struct List {
  std::vector<Rival> results;
  FIELDS(results)
};

}  // namespace

const std::vector<Rival>& allRivals() {
  static const List all = [] {
    const auto list = engine::json::read<List>(engine::files::resource("data/rivals.json").value_or(""));
    if (!list) engine::logError("The list of rivals is missing or damaged");
    return list.value_or(List());
  }();
  return all.results;
}
