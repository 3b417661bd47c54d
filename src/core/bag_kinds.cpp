#include "core/bag_kinds.hpp"

#include <algorithm>

#include "engine/text.hpp"

std::string BagKind::title() const { return engine::text::upper(name); }

const BagKind& kindOf(CricketBagIds bag) { return kBagKinds.at(static_cast<std::size_t>(bag)); }

const BagKind* findBag(std::string_view id) {
  const auto found = std::ranges::find(kBagKinds, id, &BagKind::id);
  return found == kBagKinds.end() ? nullptr : &*found;
}

std::string reportedName(std::string_view id) { return engine::text::replaced(id, "bag", "_bag"); }
