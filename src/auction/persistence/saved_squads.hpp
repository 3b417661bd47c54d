#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "auction/franchise.hpp"

/// How the files of an auction are written: a squad is "CODE?player|player|!purse!cards~", a player his fields, each
/// with ";" behind it. No field holds one of these signs.
namespace VazAuction::saved {

struct Squad {
  std::string code;
  std::vector<DataHolder> players;
  Rupees purse = 0;
  int cards = 0;
};

std::string write(const Franchise& team);
std::string writeUnsold(const Players& players);

/// None where any of it is damaged.
std::optional<std::vector<Squad>> readSquads(std::string_view text);
std::optional<std::vector<DataHolder>> readUnsold(std::string_view text);

}  // namespace VazAuction::saved
