#pragma once

#include <functional>

#include "engine/event.hpp"
#include "engine/single.hpp"

/// Ticks once a real second, for the countdowns of contest screens that outlast a scene's own clock.
class ServerTime : public engine::Single<ServerTime> {
 public:
  /// Until `owner` ends, or takes itself off.
  void registerForUpdate(engine::Target& owner, std::function<void()> action);
  void deRegisterForUpdate(const engine::Target& owner) { registeredForUpdate.leave(owner); }

 private:
  void start() override;

  engine::Event<> registeredForUpdate;
};
