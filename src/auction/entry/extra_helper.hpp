#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "teams/player_info.hpp"

/// What an auction has brought: who was bought by which franchise.
class ExtraHelper {
 public:
  using Squad = std::vector<std::shared_ptr<Kova::Core::Common::PlayerInfo>>;

  /// Of the last auction.
  static ExtraHelper& helper();

  /// Player keys by the franchise's code.
  std::map<std::string, std::vector<std::string>, std::less<>> playerKeyNames;

  /// The squad of a franchise, a balanced eleven first. Empty for a code that has bought nobody.
  Squad getPlayerInfos(std::string_view teamName) const;
  /// The same for any list of keys: four batsmen, three bowlers, three all-rounders and a keeper, then the others.
  static Squad balanced(const std::vector<std::string>& keys);
  /// Keys of the first six who bowl.
  static std::vector<std::string> getBowlingOrder(const Squad& players);
};
