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
  // An object's own switch, whatever its parents are.
  static void Show(engine::Object& object) { object.show(); }
  static void Hide(engine::Object& object) { object.hide(); }
};

class GameUtility {
 public:
  /// The device reports a network; no server is asked.
  static bool IsInternetAvailable();
  /// The folder for the game's own files, without a separator at its end.
  static std::string PathStub();
  static const std::string& CurrentScene();
  static bool IsMpMenuSceneRunning() { return CurrentScene() == scenes::lobby; }
  static bool IsGameSceneRunning() { return CurrentScene() == scenes::match; }
  static bool IsLoadingSceneRunning() { return CurrentScene() == scenes::loading; }

  /// Whoever has the sounds joins it.
  static inline engine::Event<> buttonSoundAsked;
  static void playButtonSound() { buttonSoundAsked.raise(); }

  static float NormalTimeScale();
  static void SetTimeScaleToZero();

  /// Shows the alert in that scene; runs the action at once in any other, or where another dialog is open.
  static void SceneBaseAlert(const std::function<void()>& action, std::string_view title, std::string_view msg,
                             std::string_view showMsgOnScene);
  /// Sideways only; both lie in the same parent.
  static bool CheckIfObjectInside(const engine::ui::Widget& outer, const engine::ui::Widget& inner);
  /// This installation's id: 32 hexadecimal digits, made once.
  static std::string AuthID();
  /// The id has just been made: the next login is this installation's first.
  static inline engine::Event<> authIDMade;
};

/// Looks of buttons whose object stays active, so that layouts keep their place.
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

/// Looks of a whole group of widgets, which is never deactivated.
struct CanvasGroupExtension {
  static void Show(engine::ui::Widget& group) { set(group, 1, true); }
  static void Hide(engine::ui::Widget& group) { set(group, 0, false); }
  static void Disable(engine::ui::Widget& group) { set(group, 0.9f, false); }
  static void MakeNonIntractable(engine::ui::Widget& group) { set(group, 1, false); }

 private:
  static void set(engine::ui::Widget& group, float opacity, bool touchable) {
    group.opacity = opacity;
    group.touchable = touchable;
  }
};

struct RectTransformExtension {
  /// Touching edges do not count.
  static bool RectOverlaps(const engine::ui::Widget& a, const engine::ui::Widget& b);
};
