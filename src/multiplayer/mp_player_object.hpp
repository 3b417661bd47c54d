#pragma once

#include "multiplayer/mp_player_base.hpp"

namespace Kova::Multiplayer {

/// A person, on this device or on the other one.
class MPPlayerObject final : public MPPlayerBase {
 public:
  using MPPlayerBase::MPPlayerBase;

  /// Sends a message. Ignored for the player of the other device.
  void RpcSendData(std::string_view text, MpState tag) override;
};

}  // namespace Kova::Multiplayer
