/*
 * Runs the registered actions about once a second of real time; the first round comes before the
 * first wait.
 */
#include "contests/server_time.hpp"

#include "engine/routine.hpp"

ENGINE_COMPONENT(ServerTime)

void ServerTime::registerForUpdate(engine::Target& owner, std::function<void()> action) {
  registeredForUpdate.join(owner, std::move(action));
}

void ServerTime::start() {
  run([this]() -> engine::Routine {
    while (true) {
      registeredForUpdate.raise();
      co_await engine::realSeconds(1);
    }
  });
}
