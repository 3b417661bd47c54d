#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "core/scenes.hpp"
#include "engine/event.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/widget.hpp"

/// Small helpers that nearly every screen uses.

struct GameObjectExtension {
  // Show or hide an object itself. It stays invisible while a parent is hidden.
  static void Show(engine::Object& object) { object.show(); }
  static void Hide(engine::Object& object) { object.hide(); }
};

class GameUtility {
 public:
  /// True where the device reports a network connection. No server is asked.
  static bool IsInternetAvailable();
  /// The folder for the game's own files, without a separator at its end.
  static std::string PathStub();
  static const std::string& CurrentScene();
  static bool IsMpMenuSceneRunning() { return CurrentScene() == scenes::lobby; }
  static bool IsGameSceneRunning() { return CurrentScene() == scenes::match; }
  static bool IsLoadingSceneRunning() { return CurrentScene() == scenes::loading; }

  /// Raised when a button is to be heard. The audio system plays the sound.
  static inline engine::Event<> buttonSoundAsked;
  static void playButtonSound() { buttonSoundAsked.raise(); }

  static float NormalTimeScale();
  static void SetTimeScaleToZero();

  /// Shows the alert and then runs the action, if the current scene is `showMsgOnScene`. In any other scene, or while
  /// another dialog is open, the action runs at once.
  static void SceneBaseAlert(const std::function<void()>& action, std::string_view title, std::string_view msg,
                             std::string_view showMsgOnScene);
  /// True where `inner` lies within `outer` horizontally. Both must have the same parent.
  static bool CheckIfObjectInside(const engine::ui::Widget& outer, const engine::ui::Widget& inner);
  /// This installation's id: 32 hexadecimal digits. Created on the first call.
  static std::string AuthID();
  /// Raised when `AuthID` has created the id: the next login is the first of this installation.
  static inline engine::Event<> authIDMade;
};

/// Shows and hides buttons by their look alone: the objects stay active, so that layouts do not move.
struct ButtonExtension {
  static void Show(engine::ui::Button& button) { HandleVisibility(button, true, false); }
  static void Hide(engine::ui::Button& button) { HandleVisibility(button, false, false); }
  static void Show_wTxt(engine::ui::Button& button) { HandleVisibility(button, true, true); }
  static void Hide_wTxt(engine::ui::Button& button) { HandleVisibility(button, false, true); }
  static void Disable(engine::ui::Button& button) { button.interactable = false; }
  static void HandleVisibility(engine::ui::Button& button, bool show, bool hasText);
};

struct ImageExtension {
  static void changeSprite(engine::ui::Image& image, const engine::ui::Sprite& sprite) { image.sprite = sprite; }
};

/// Shows and hides a group of widgets by opacity and touch. The group stays active.
struct CanvasGroupExtension {
  static void Show(engine::ui::Widget& group) { set(group, 1, true); }
  static void Hide(engine::ui::Widget& group) { set(group, 0, false); }
  static void Disable(engine::ui::Widget& group) { set(group, 0.9f, false); }
  static void MakeNonIntractable(engine::ui::Widget& group) { set(group, 1, false); }

 private:
  static void set(engine::ui::Widget& group, float opacity, bool touchable) {
    if (group.opacity == 0 && opacity > 0) group.comeIntoSight();
    group.opacity = opacity;
    group.touchable = touchable;
  }
};

struct RectTransformExtension {
  /// True where the two rectangles overlap. Rectangles that only touch do not.
  static bool RectOverlaps(const engine::ui::Widget& a, const engine::ui::Widget& b);
};
