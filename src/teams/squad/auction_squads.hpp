#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "teams/player_info.hpp"

/// The result of the last auction: which franchise has bought whom.
class ExtraHelper {
 public:
  using Squad = std::vector<std::shared_ptr<Kova::Core::Common::PlayerInfo>>;

  static ExtraHelper& helper();

  /// Player keys by the franchise's code.
  std::map<std::string, std::vector<std::string>, std::less<>> playerKeyNames;

  /// The squad of a franchise, with a balanced eleven first. Empty where the franchise has bought nobody.
  Squad getPlayerInfos(std::string_view teamName) const;
  /// Players by their keys, a balanced eleven first: four batsmen, three bowlers, three all-rounders and a keeper, then
  /// the others.
  static Squad balanced(const std::vector<std::string>& keys);
  /// The keys of the first six players who bowl.
  static std::vector<std::string> getBowlingOrder(const Squad& players);
};
