#pragma once

#include <string>
#include <string_view>

#include "engine/ui/sprite.hpp"
#include "multiplayer/mp_state.hpp"

namespace Kova::Multiplayer {

/// One of the two players, a person or a bot.
class MPPlayerBase {
 public:
  MPPlayerBase(std::string name, std::string userId, std::string avatar)
      : Name(std::move(name)), UserId(std::move(userId)), AvatarUrl(std::move(avatar)) {}
  MPPlayerBase(const MPPlayerBase&) = delete;
  virtual ~MPPlayerBase() = default;

  const std::string Name, UserId;
  /// A picture's name under "profile pics/".
  const std::string AvatarUrl;
  engine::ui::Sprite picture;

  std::string GetDisplayName() const { return Name.substr(0, 16); }
  /// Says it in his name, to everybody.
  virtual void RpcSendData(std::string_view text, MpState tag) = 0;
};

}  // namespace Kova::Multiplayer
