#pragma once

#include <string>
#include <string_view>

#include "engine/ui/sprite.hpp"
#include "multiplayer/mp_state.hpp"

namespace Kova::Multiplayer {

/// One of the two players of a realtime match: a person or a bot.
class MPPlayerBase {
 public:
  MPPlayerBase(std::string_view name, std::string userId, std::string_view avatar);
  MPPlayerBase(const MPPlayerBase&) = delete;
  virtual ~MPPlayerBase() = default;

  /// At most 32 letters.
  const std::string Name;
  const std::string UserId;
  /// A picture's name in "profile pics/". It is always one that exists, whatever the other device sends.
  const std::string AvatarUrl;
  engine::ui::Sprite picture;

  /// The picture of a user, which is always the same one.
  static std::string avatarOf(std::string_view userId);

  std::string GetDisplayName() const;
  /// Sends a message in this player's name to both devices.
  virtual void RpcSendData(std::string_view text, MpState tag) = 0;
};

}  // namespace Kova::Multiplayer
