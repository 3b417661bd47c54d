#pragma once

#include <functional>

#include "engine/component.hpp"
#include "engine/event.hpp"

/// Ticks once a real second, for the countdowns of contest screens that outlast a scene's own clock.
class ServerTime : public engine::Component {
 public:
  static engine::Ref<ServerTime> instance;

  /// Until `owner` ends, or takes itself off.
  void registerForUpdate(engine::Target& owner, std::function<void()> action);
  void deRegisterForUpdate(const engine::Target& owner) { registeredForUpdate.leave(owner); }

 private:
  void wake() override { instance = this; }
  void start() override;

  engine::Event<> registeredForUpdate;
};
