#pragma once

#include <string>
#include <string_view>

#include "engine/ui/sprite.hpp"
#include "multiplayer/mp_state.hpp"

namespace Kova::Multiplayer {

/// One of the two players, a person or a bot.
class MPPlayerBase {
 public:
  MPPlayerBase(std::string_view name, std::string userId, std::string_view avatar);
  MPPlayerBase(const MPPlayerBase&) = delete;
  virtual ~MPPlayerBase() = default;

  /// Of 32 letters at most.
  const std::string Name;
  const std::string UserId;
  /// A picture's name under "profile pics/": one that there is, whatever the other device says.
  const std::string AvatarUrl;
  engine::ui::Sprite picture;

  /// Everybody has a picture that stays his.
  static std::string avatarOf(std::string_view userId);

  std::string GetDisplayName() const;
  /// Says it in his name, to everybody.
  virtual void RpcSendData(std::string_view text, MpState tag) = 0;
};

}  // namespace Kova::Multiplayer
