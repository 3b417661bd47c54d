#pragma once

#include <array>
#include <string>
#include <string_view>

#include "core/scenes.hpp"
#include "engine/global.hpp"
#include "engine/per_game.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// The one switch between scenes: covers the picture, frees what the next scene does not need, and lets the loading
/// scene bring it up. Lives for the whole run.
class ScreenManager : public engine::Single<ScreenManager> {
 public:
  static inline engine::Ref<ScreenManager>& sm = instance;

  /// Runs until a little after the cover is gone. Empty: no switch runs.
  engine::RoutineHandle LoadRoutine;
  /// Of a scene that brings its own, on the way there or back; else empty.
  std::string_view loadingPicture;
  /// The update dialog has been seen in this run.
  bool hasShwonUpdatePopUp = false;

  /// Refused while another switch is on its way.
  void LoadGameScene(std::string_view levelname, std::string_view lastLoadedScene, bool fromMP = false);
  bool isCovered() const { return m_blackScreenCover.isShown(); }

 private:
  void wake() override;
  void sceneLoaded(std::string_view scene) override;
  static void makeRoomFor(const scenes::Needs& target);
  engine::Routine switchScene(std::string target, std::string left);

  engine::ui::Widget& m_blackScreenCover = widget<engine::ui::Widget>("blackScreenCover");
  float m_minDuration = 1.5f;
  bool isUnderWay = false;
};

/// Frees at quiet moments what frees itself nowhere else: the textures of sides and grounds that are gone.
class GarbageCollection {
 public:
  static inline engine::Global<GarbageCollection> instance;

  void collectGC(int seconds);
  /// Until the next call of that.
  void DisableGC() { isEnabled = false; }
  void LogMode() const;

 private:
  bool isEnabled = true;
};

/// What the main menu must know about the match that was left.
class ReturningFromGameScene {
 public:
  static inline engine::Global<ReturningFromGameScene> instance;

  bool mpIsReturningFromGameScene = false;
};

/// The lines of the loading screen. On the way out of a match it has none.
struct LoadingScreenMessage {
  static constexpr std::array loadingMsgs{
      "Teams have arrived at the stadium...",        "Ground staff is preparing the pitch...",
      "Players are having net session...",           "The crowd has started entering the stadium...",
      "Captains are inspecting pitch condition...",  "Teams are getting ready to play a match...",
      "Looks like it's going to be a great game...",
  };
  /// Of the next one.
  static inline engine::PerGame<std::size_t> index = 0;
  static inline engine::PerGame<bool> calledFromGamescene = false;
};
