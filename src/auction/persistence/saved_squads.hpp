#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "auction/franchise.hpp"

/// A squad as the files hold it: "CODE?player|player|!purse!cards~". Each field of a player is followed by ";". No
/// field may contain one of these signs.
namespace VazAuction::saved {

struct Squad {
  std::string code;
  std::vector<DataHolder> players;
  Rupees purse = 0;
  int cards = 0;
};

std::string write(const Franchise& team);
std::string writeUnsold(const Players& players);

/// None if any part of the text is damaged.
std::optional<std::vector<Squad>> readSquads(std::string_view text);
std::optional<std::vector<DataHolder>> readUnsold(std::string_view text);

}  // namespace VazAuction::saved
