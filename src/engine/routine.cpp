#include "engine/routine.hpp"

#include <algorithm>
#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/routine_scheduler.hpp"
#include "engine/time.hpp"
#include "engine/world.hpp"

namespace engine {

struct RoutineState : std::enable_shared_from_this<RoutineState> {
  Routine::Handle handle;
  Target* owner = nullptr;
  Object* object = nullptr;
  Component* component = nullptr;
  WhenHidden whenHidden = WhenHidden::ends;
  std::string tag;
  std::size_t slot = 0;
  bool inside = false;   // its code is running now
  bool stopped = false;  // ends at its next wait
  bool done = false;
  std::function<bool()> condition;
  std::vector<std::shared_ptr<RoutineState>> waiters;
  std::shared_ptr<RoutineState> part;  // awaited as a part of this one

  void resume();
  void end();
  void stop();
  bool isConditionMet();
  void report() const { reportException(*object, component, tag.empty() ? "a routine" : tag); }
  bool isHidden() const { return !object->isActive(); }
  bool isPaused() const { return whenHidden == WhenHidden::pauses && isHidden(); }
};

namespace {

using routines::Phase;

/// What a routine waits for, side by side so that a frame looks through many quickly.
struct Slot {
  Wait::Kind kind;
  std::int64_t frame;  // the first frame in which it may go on
  double due;
  std::shared_ptr<RoutineState> state;
};
std::vector<Slot> slots;
bool holes = false;
Phase phase = Phase::physicsStep;

Phase phaseOf(Wait::Kind kind) {
  switch (kind) {
    case Wait::Kind::physicsStep:
      return Phase::physicsStep;
    case Wait::Kind::lateFrame:
      return Phase::lateFrame;
    case Wait::Kind::endOfFrame:
      return Phase::endOfFrame;
    default:
      return Phase::main;
  }
}

// Sums of sixtieths are not exact: a time is due half a frame early.
bool isDue(const Slot& slot) {
  switch (slot.kind) {
    case Wait::Kind::gameTime:
      return time::now() + time::delta() / 2 >= slot.due && time::delta() > 0;
    case Wait::Kind::realTime:
      return time::real() + time::realDelta() / 2 >= slot.due;
    case Wait::Kind::condition:
      return slot.state->isConditionMet();
    case Wait::Kind::other:
      return false;
    default:
      return true;
  }
}

template <class Chosen>
void stopWhere(Chosen chosen) {
  for (std::size_t i = 0, count = slots.size(); i < count; ++i)
    if (slots[i].state && chosen(*slots[i].state)) std::shared_ptr(slots[i].state)->stop();
}

}  // namespace

void RoutineState::resume() {
  const auto self = shared_from_this();
  inside = true;
  handle.resume();
  inside = false;
  if (stopped)
    stop();
  else if (handle.done())
    end();
}

void RoutineState::end() {
  const auto self = shared_from_this();
  done = true;
  std::exchange(handle, nullptr).destroy();
  condition = nullptr;
  slots[slot].state = nullptr;
  holes = true;
  // Whoever waited for this goes on in the same place of the frame.
  for (auto& waiter : std::exchange(waiters, {})) {
    if (waiter->done) continue;
    if (waiter->isPaused())
      slots[waiter->slot].kind = Wait::Kind::nextFrame;
    else
      waiter->resume();
  }
}

void RoutineState::stop() {
  if (done) return;
  stopped = true;
  if (part) part->stop();
  if (done) return;  // stopping the part has ended this one, too
  // A routine that is stopped from inside one of its parts runs on to the next wait, because its captures are still in
  // use.
  if (inside || (part && !part->done)) return;
  const auto waiting = std::exchange(waiters, {});
  end();
  // Waiting routines are told later, because they may be about to be stopped, too.
  for (auto& waiter : waiting) {
    if (waiter->stopped)
      waiter->stop();
    else if (!waiter->done)
      slots[waiter->slot].kind = Wait::Kind::nextFrame;
  }
}

/// Tests the condition of a wait. If it throws an exception, the routine ends as if it had thrown it itself. A
/// condition that stops the routine still uses what both have captured, so the routine only ends after the test.
bool RoutineState::isConditionMet() {
  const auto self = shared_from_this();
  bool isMet = false;
  inside = true;
  try {
    isMet = condition();
  } catch (...) {
    report();
    stopped = true;
  }
  inside = false;
  if (stopped) stop();
  return isMet && !stopped;
}

bool RoutineHandle::isRunning() const { return state_ && !state_->done && !state_->stopped; }
void RoutineHandle::stop() {
  if (const auto state = state_) state->stop();
}

Routine::~Routine() {
  if (handle_) handle_.destroy();
}

RoutineHandle Routine::start(Target& owner, WhenHidden whenHidden, std::string_view tag) && {
  const auto state = std::make_shared<RoutineState>();
  state->handle = std::exchange(handle_, nullptr);
  state->handle.promise().state = state.get();
  state->owner = &owner;
  state->component = dynamic_cast<Component*>(&owner);
  state->object = state->component ? &state->component->object : dynamic_cast<Object*>(&owner);
  state->whenHidden = whenHidden;
  state->tag = tag;
  state->slot = slots.size();
  slots.push_back({Wait::Kind::other, 0, 0, state});

  RoutineHandle started;
  started.state_ = state;
  const bool dead = state->component ? World::isDead(*state->component) : World::isDead(*state->object);
  if (dead || (whenHidden == WhenHidden::ends && state->isHidden()))
    state->stop();
  else
    state->resume();
  return started;
}

void Routine::promise_type::unhandled_exception() { state->report(); }

Wait Routine::promise_type::await_transform(Routine&& part) {
  const auto started = std::move(part).start(*state->owner, state->whenHidden, state->tag);
  state->part = started.state_;
  return finished(started);
}

bool Wait::await_ready() const {
  if (kind == Kind::condition) return condition();
  return kind == Kind::other && !other.isRunning();
}

void Wait::await_suspend(Routine::Handle routine) {
  RoutineState& state = *routine.promise().state;
  Slot& slot = slots[state.slot];
  slot.kind = kind;
  const bool stillInThisFrame = phaseOf(kind) > phase && phaseOf(kind) != Phase::main;
  slot.frame = time::frame() + (stillInThisFrame ? 0 : 1);
  slot.due = duration + (kind == Kind::realTime ? time::real() : time::now());
  if (kind == Kind::condition) state.condition = std::move(condition);
  if (kind == Kind::other) other.state_->waiters.push_back(state.shared_from_this());
}

namespace routines {

void beginFrame() {
  phase = Phase::physicsStep;
  if (!std::exchange(holes, false)) return;
  std::erase_if(slots, [](const Slot& slot) { return !slot.state; });
  for (std::size_t i = 0; i < slots.size(); ++i) slots[i].state->slot = i;
}

void run(Phase now) {
  phase = now;
  const std::int64_t frame = time::frame();
  // Routines started during this loop are left out: their first part has already run.
  for (std::size_t i = 0, count = slots.size(); i < count; ++i) {
    const Slot& slot = slots[i];
    if (!slot.state || slot.frame > frame || phaseOf(slot.kind) != now || slot.state->isPaused() || !isDue(slot))
      continue;
    const auto state = slots[i].state;
    const auto condition = std::exchange(state->condition, nullptr);  // the routine may still use its captures
    state->resume();
  }
}

void ownersHidden() {
  stopWhere([](const RoutineState& s) { return s.whenHidden == WhenHidden::ends && s.isHidden(); });
}
void ownersDestroyed() {
  stopWhere(
      [](const RoutineState& s) { return World::isDead(*s.object) || (s.component && World::isDead(*s.component)); });
}
void endAll() {
  stopWhere([](const RoutineState&) { return true; });
}

}  // namespace routines

void stopRoutines(std::string_view tag) {
  stopWhere([&](const RoutineState& s) { return s.tag == tag; });
}
void stopRoutines(std::string_view tag, const Target& owner) {
  stopWhere([&](const RoutineState& s) { return s.owner == &owner && s.tag == tag; });
}
void stopRoutines(const Target& owner) {
  stopWhere([&](const RoutineState& s) { return s.owner == &owner; });
}
int runningRoutines() {
  return static_cast<int>(std::count_if(slots.begin(), slots.end(), [](const Slot& s) { return s.state != nullptr; }));
}

Wait nextFrame() { return {}; }
Wait seconds(float duration) { return {Wait::Kind::gameTime, duration, nullptr, {}}; }
Wait realSeconds(float duration) { return {Wait::Kind::realTime, duration, nullptr, {}}; }
Wait physicsStep() { return {Wait::Kind::physicsStep, 0, nullptr, {}}; }
Wait lateFrame() { return {Wait::Kind::lateFrame, 0, nullptr, {}}; }
Wait endOfFrame() { return {Wait::Kind::endOfFrame, 0, nullptr, {}}; }
Wait until(std::function<bool()> condition) { return {Wait::Kind::condition, 0, std::move(condition), {}}; }
Wait finished(RoutineHandle other) { return {Wait::Kind::other, 0, nullptr, std::move(other)}; }

}  // namespace engine
