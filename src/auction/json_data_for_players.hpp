#pragma once

#include <deque>
#include <string_view>

#include "auction/data_holder.hpp"

namespace VazAuction {

/// The database of all players for sale, in the order of sale.
class JsonDataForPlayers {
 public:
  static std::deque<DataHolder> FetchDataFromFile();
  /// Reads the database from a text. An entry that cannot be sold is logged and left out.
  static std::deque<DataHolder> read(std::string_view text);
};

}  // namespace VazAuction
