#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/component.hpp"
#include "engine/scene.hpp"

namespace engine {

/// All that lives, and the lists that a frame goes through. Only the platform's own files include this.
struct World {
  /// Components with one kind of frame callback, by start order and then by age.
  struct Callbacks {
    std::vector<Component*> list;
    bool unsorted = false;
    bool holes = false;

    void add(Component& c);
    void remove(Component& c);
    template <class Call>
    void each(Call call);
  };

  std::vector<std::unique_ptr<Scene>> scenes;
  /// Holds what outlives a change of scene.
  std::unique_ptr<Scene> kept;
  Scene* current = nullptr;

  std::vector<Component*> starting;
  Callbacks physicsSteps, updates, lateUpdates;
  std::vector<Component*> all;

  struct Doomed {
    double due;
    Ref<Object> object;
  };
  std::vector<Doomed> doomed;
  std::vector<Object*> deadObjects;
  std::vector<Component*> deadComponents;

  std::string wantedScene;
  std::int64_t frame = 0;
  bool paused = false;
  bool quitting = false;

  static World& get();

  // Callbacks of a component's life, each guarded against exceptions.
  void wake(Component& c);
  void setRunning(Component& c, bool running);
  void activate(const std::vector<Object*>& objects);
  void kill(Object& object);
  void kill(Component& component);
  void bury();
  void startWaiting();
  void dropScenes();

  void sceneMessage(bool loaded, std::string_view scene);
  void appMessage(bool focusChange, bool value);

  static void physicsStepOf(Component& c) { c.physicsStep(); }
  static void updateOf(Component& c) { c.update(); }
  static void lateUpdateOf(Component& c) { c.lateUpdate(); }
  static void deliver(Component& c, const Contact& contact) { c.contact(contact); }
  static void deliverEnd(Component& c, Collider& other) { c.contactEnd(other); }
  enum class Trigger { enter, stay, exit };
  static void deliver(Component& c, Collider& other, Trigger what) {
    if (what == Trigger::enter)
      c.triggerEnter(other);
    else if (what == Trigger::stay)
      c.triggerStay(other);
    else
      c.triggerExit(other);
  }
};

/// Runs something of a component; an exception is reported with its name, and the game goes on.
template <class Call>
void guarded(const Component& c, Call call);
void reportException(const Component* c, std::string_view doing);

}  // namespace engine
