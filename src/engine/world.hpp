#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/scene.hpp"

namespace engine {

/// All that lives, and the lists that a frame goes through. Only the platform's own files include this.
struct World {
  /// Components with one kind of frame callback, by start order and then by age.
  struct Callbacks {
    void (*call)(Component&);
    unsigned char emptyMark;
    std::string_view name;
    std::vector<Component*> list;
    int lastOrder = 0;
    bool unsorted = false;
  };

  World();

  std::unique_ptr<Scene> current;
  /// Holds what outlives a change of scene.
  std::unique_ptr<Scene> kept;

  std::vector<Component*> awake;     // for messages to all
  std::vector<Component*> starting;  // their first frame is the next
  Callbacks physicsSteps, updates, lateUpdates;

  struct Doomed {
    double due;
    Ref<Object> object;
  };
  std::vector<Doomed> doomed;
  std::vector<Object*> deadObjects;
  std::vector<Component*> deadComponents;
  std::vector<std::unique_ptr<Scene>> deadScenes;

  std::int64_t frame = 0;
  std::function<bool()> nextScene;  // tried between two frames until it is open
  bool headless = true;
  bool paused = false;
  bool hasFocus = true;
  bool quitting = false;

  static World& get();

  void join(Component& made, int order);
  /// Wakes and enables the components below, by start order.
  void activate(Object& top);
  void deactivate(Object& top);
  void setRunning(Component& c, bool running);
  void wake(Component& c);
  /// Adds it to the lists with these marks.
  void listen(Component& c, int marks);
  /// Those who had nothing to do while nobody looked are asked again.
  void becomeSeen();

  /// Takes it out of everything; its memory lives to the end of the frame.
  void kill(Object& object);
  void kill(Component& component);
  void endLife(Component& component);
  /// Of an object and all below it.
  void endAll(Object& top);
  void destroyDue();
  void bury();

  void startWaiting();
  void run(Callbacks& callbacks);
  void tell(const std::function<void(Component&)>& message);
  void changeScene(std::string_view name, const std::function<void(Scene&)>& fill);

  static constexpr unsigned char kNoPhysicsStep = 1, kNoUpdate = 2, kNoLateUpdate = 4;

  static int order(const Component& c) { return c.order_; }
  static bool isDead(const Object& o) { return o.destroyed_; }
  static bool isDead(const Component& c) { return c.destroyed_; }
  static void setScene(Object& object, Scene* scene);

  static void appPaused(Component& c, bool isPaused) { c.appPaused(isPaused); }
  static void appFocus(Component& c, bool focus) { c.appFocus(focus); }

  // Touches, as the physics finds them.
  static void contact(Component& c, const Contact& contact) { c.contact(contact); }
  static void contactEnd(Component& c, Collider& other) { c.contactEnd(other); }
  static void triggerEnter(Component& c, Collider& other) { c.triggerEnter(other); }
  static void triggerStay(Component& c, Collider& other) { c.triggerStay(other); }
  static void triggerExit(Component& c, Collider& other) { c.triggerExit(other); }
};

/// Whether `callAction` would find the operation here.
bool knowsAction(const Object& object, std::string_view action);

/// Tells `onException` what the exception in flight says, and whose callback or routine threw it.
void reportException(const Object& object, const Component* component, std::string_view doing);
void reportException(std::string_view where);

}  // namespace engine
