#pragma once

#include <concepts>
#include <coroutine>
#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/ref.hpp"

namespace engine {

class Component;
class Object;
class Routine;
struct Wait;

/// What hiding the owner does to a routine.
enum class WhenHidden { ends, pauses, goesOn };

/// A started routine. Copies speak of the same one; stopping a finished one is harmless.
class RoutineHandle {
 public:
  RoutineHandle() = default;

  bool isRunning() const;
  /// A routine that stops itself runs on to its next wait.
  void stop();
  explicit operator bool() const { return isRunning(); }

 private:
  friend class Routine;
  friend struct Wait;
  std::shared_ptr<struct RoutineState> state_;
};

/// A rule that takes time, as a coroutine. It ends with its owner, silently.
///
///     Routine StumpsLight::flash() {
///       glow.show();
///       co_await seconds(0.5f);
///       glow.hide();
///     }
///
/// Started with `run(flash())` of its component or object; the first part runs inside that call. A lambda coroutine
/// with captures is started as `run([this]() -> Routine { ... })`, which keeps the captures alive. `co_await other()`
/// plays another routine as a part of this one: it has the same owner and is stopped with it.
class [[nodiscard]] Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Routine& operator=(Routine&&) = delete;
  ~Routine();

  /// Starts it. `owner` is a component or an object; `tag` names it for `stopRoutines`.
  RoutineHandle start(Target& owner, WhenHidden whenHidden = WhenHidden::ends, std::string_view tag = {}) &&;

 private:
  explicit Routine(Handle handle) : handle_(handle) {}
  Handle handle_;
};

/// Stops all routines with this tag, everywhere or those of one owner.
void stopRoutines(std::string_view tag);
void stopRoutines(std::string_view tag, const Target& owner);
/// Stops all that `owner` has started.
void stopRoutines(const Target& owner);
int runningRoutines();

/// Something that a routine waits for. Waits resume in the place of the frame that belongs to them.
struct Wait {
  enum class Kind { nextFrame, gameTime, realTime, physicsStep, lateFrame, endOfFrame, condition, other };
  Kind kind = Kind::nextFrame;
  double duration = 0;
  std::function<bool()> condition;
  RoutineHandle other;

  bool await_ready() const;
  void await_suspend(Routine::Handle routine);
  void await_resume() const noexcept {}
};

struct Routine::promise_type {
  struct RoutineState* state = nullptr;

  Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception();
  /// Also accepts waits that return a value.
  template <std::derived_from<Wait> Any>
  Any await_transform(Any wait) {
    return wait;
  }
  Wait await_transform(Routine&& part);
};

Wait nextFrame();
/// Waits in game time, which stands still while the game is paused.
Wait seconds(float duration);
Wait realSeconds(float duration);
Wait physicsStep();
/// Waits until all components had their `lateUpdate`.
Wait lateFrame();
Wait endOfFrame();
/// Waits until a condition is true. It is tested at once and then in every frame.
Wait until(std::function<bool()> condition);
/// Waits until another routine has ended or was stopped.
Wait finished(RoutineHandle other);

}  // namespace engine
