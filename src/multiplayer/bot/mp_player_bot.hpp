#pragma once

#include <string_view>
#include <vector>

#include "multiplayer/mp_player_base.hpp"

namespace Kova::Multiplayer {

struct MPBotProfile;

/// The computer in the place of a person.
class MPPlayerBot final : public MPPlayerBase {
 public:
  explicit MPPlayerBot(const MPBotProfile& profile);
  ~MPPlayerBot() override;

  /// Is heard in one of the next frames.
  void RpcSendData(std::string_view text, MpState tag) override;

  /// 1 for a win of the user, -1 otherwise: his next bot plays accordingly.
  static void UpdateMatchHistory(int matchResult);

 private:
  std::vector<int> preferedTeam;
};

}  // namespace Kova::Multiplayer
