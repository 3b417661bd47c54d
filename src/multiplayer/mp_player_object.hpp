#pragma once

#include "multiplayer/mp_player_base.hpp"

namespace Kova::Multiplayer {

/// A person, here or on the other device.
class MPPlayerObject final : public MPPlayerBase {
 public:
  using MPPlayerBase::MPPlayerBase;

  /// Only who plays on this device can be spoken for.
  void RpcSendData(std::string_view text, MpState tag) override;
};

}  // namespace Kova::Multiplayer
