#pragma once

#include <functional>

#include "engine/event.hpp"
#include "engine/single.hpp"

/// Calls its listeners once per real second. Contest screens count down by it, because it also runs while game time is
/// stopped.
class ServerTime : public engine::Single<ServerTime> {
 public:
  /// Calls `action` every second until `owner` is destroyed or calls `deRegisterForUpdate`.
  void registerForUpdate(engine::Target& owner, std::function<void()> action);
  void deRegisterForUpdate(const engine::Target& owner) { registeredForUpdate.leave(owner); }

 private:
  void start() override;

  engine::Event<> registeredForUpdate;
};
