#include "core/bag_kinds.hpp"

#include "engine/look_up.hpp"
#include "engine/text.hpp"

std::string BagKind::title() const { return engine::text::upper(name); }

const BagKind& kindOf(CricketBagIds bag) { return kBagKinds.at(static_cast<std::size_t>(bag)); }

const BagKind* findBag(std::string_view id) { return engine::lookUp(kBagKinds, id, &BagKind::id); }

std::string reportedName(std::string_view id) { return engine::text::replaced(id, "bag", "_bag"); }
