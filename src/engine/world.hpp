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

/// All living objects, and the lists that a frame goes through. Only for the engine's own files.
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
  /// The scene of all objects that are kept when the scene changes.
  std::unique_ptr<Scene> kept;

  std::vector<Component*> awake;     // for messages to all
  std::vector<Component*> starting;  // to be started in the next frame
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
  std::function<bool()> nextScene;  // called between two frames until it has opened the next scene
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
  /// Adds a component to the lists of the frame callbacks in `marks`.
  void listen(Component& c, int marks);
  /// Calls all frame callbacks again that were skipped because they had nothing to do without a window.
  void becomeSeen();

  /// Removes it from the game. Its memory is freed at the end of the frame.
  void kill(Object& object);
  void kill(Component& component);
  void endLife(Component& component);
  /// Ends the components of an object and of all below it.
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
