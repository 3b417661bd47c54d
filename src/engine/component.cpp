#include "engine/component.hpp"

#include <algorithm>
#include <map>
#include <unordered_map>

#include "engine/look_up.hpp"
#include "engine/world.hpp"

namespace engine {

namespace {

Object* buildingOn = nullptr;

std::map<std::string, ComponentType, std::less<>>& types() {
  static std::map<std::string, ComponentType, std::less<>> all;
  return all;
}
std::unordered_map<std::type_index, const ComponentType*>& typesByClass() {
  static std::unordered_map<std::type_index, const ComponentType*> all;
  return all;
}

Object& ownerOfNext() {
  if (!buildingOn) throw std::logic_error("components are made by Object::add");
  return *buildingOn;
}

}  // namespace

Component::Component() : object(ownerOfNext()) {}
Component::~Component() = default;

// The ones below are found empty when they are first called, and not called again.
void Component::physicsStep() { skips_ |= World::kNoPhysicsStep; }
void Component::update() { skips_ |= World::kNoUpdate; }
void Component::lateUpdate() { skips_ |= World::kNoLateUpdate; }

void Component::setEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  if (awake_) World::get().setRunning(*this, isActive());
}

RoutineHandle Component::run(Routine routine, WhenHidden whenHidden, std::string_view tag) {
  return std::move(routine).start(*this, whenHidden, tag);
}

Routine Component::keepCaptures(std::function<Routine()> lambda) { co_await lambda(); }

RoutineHandle Component::later(float delay, std::function<void()> action, float repeat) {
  return run(
      [delay, action = std::move(action), repeat]() -> Routine {
        co_await seconds(delay);
        action();
        while (repeat > 0) {
          co_await seconds(repeat);
          action();
        }
      },
      WhenHidden::goesOn);
}

void Component::destroy() { World::get().kill(*this); }

void registerComponent(ComponentType type) {
  const std::string name = type.name;
  const ComponentType& kept = types().insert_or_assign(name, std::move(type)).first->second;
  typesByClass()[kept.type] = &kept;
}

const ComponentType* componentType(std::string_view name) { return lookUp(types(), name); }

namespace {

const ComponentType::Action* actionOf(const Component& component, std::string_view name) {
  const ComponentType* type = lookUp(typesByClass(), std::type_index(typeid(component)));
  if (!type) return nullptr;
  for (const auto& known : type->actions)
    if (known.name == name) return &known;
  return nullptr;
}

}  // namespace

bool callAction(Object& object, std::string_view action, float value) {
  for (Component* c : object.components()) {
    const auto* known = actionOf(*c, action);
    if (!known) continue;
    known->call(*c, value);
    return true;
  }
  return false;
}

bool knowsAction(const Object& object, std::string_view action) {
  return std::ranges::any_of(object.components(), [&](const Component* c) { return actionOf(*c, action) != nullptr; });
}

detail::Building::Building(Object& object) : before_(std::exchange(buildingOn, &object)) {}
detail::Building::~Building() { buildingOn = before_; }

void detail::Building::finish(Component& made, const std::type_info& type) {
  buildingOn = before_;
  const auto known = typesByClass().find(type);
  World::get().join(made, known == typesByClass().end() ? 0 : known->second->order);
}

std::vector<Object*> detail::allNamed(const Object& below, std::string_view name) {
  std::vector<Object*> found;
  const auto visit = [&](auto&& self, const Object& at) -> void {
    for (Object* c : at.children()) {
      if (c->name == name) found.push_back(c);
      self(self, *c);
    }
  };
  visit(visit, below);
  return found;
}

}  // namespace engine
