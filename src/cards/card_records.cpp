#include "cards/card_records.hpp"

#include <set>

bool Strategy::isWhole() const {
  return team.size() == kEleven && std::set<std::string_view>(team.begin(), team.end()).size() == kEleven;
}
