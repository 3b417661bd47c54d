#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/random.hpp"

/// What a device tells the other one about a cutscene; `Missed` asks for lost messages again.
enum class CutSceneStatus : int { reached, ended, Missed };

/// The cutscenes that the match queues by code, in the order of their registration.
enum class CutSceneCode : int {
  STDM,
  TMIN,
  BTIN,
  BTOT,
  BT50,
  BTST,
  BLST,
  HWKE,
  DRBT,
  DRBL,
  TOSS,
  BTSL,
  BLSL,
  BTSC,
  BLSC,
  INND,
  INNO,
  TARG,
  UMP,
  NA,
  CR,
  WTCN,
  MTCN,
  MOM,
  SD,
  DLS,
};
inline constexpr int kCutSceneCodes = 26;

/// What is known of a cutscene before any match. A new one is a code above, its row in cut_scene.cpp, and a component
/// below the scene's `AllCutScenes`.
struct CutSceneKind {
  enum class Realtime { plays, onlyTakesEffect, isLeftOut };

  CutSceneCode code;
  /// As modes and the other device of a realtime match call it: "STDM".
  std::string_view name;
  /// With the next ball it may show again; any other one shows until somebody says that it has not.
  bool onceABall = false;
  Realtime realtime = Realtime::plays;
};
const CutSceneKind& kindOf(CutSceneCode code);
inline std::string_view nameOf(CutSceneCode code) { return kindOf(code).name; }

/// A presentation moment of a match: a scene component that the queue starts, updates each frame and ends.
///
/// A subclass sets `name` to its code when it wakes or starts.
class CutScene : public engine::Component {
 public:
  /// It plays in the current match; otherwise only its effect runs.
  bool isEnabled = false;
  std::string name;
  bool canFinishCutScene = false;
  /// Set by the cutscene when it has finished; the queue ends it on the next check.
  bool cutSceneEnded = false;
  bool hasShownCutScene = false;
  /// This device chooses for both in a realtime match.
  bool hasAuthorityToInput = false;
  /// Codes whose realtime messages it takes as its own; when empty, only its own.
  std::vector<std::string> symmetricGroups;
  // By player number, in a realtime match.
  std::array<bool, 4> SceneReached{};
  std::array<bool, 4> SceneEnded{};

  /// One frame.
  virtual void UpdateCutScene() = 0;
  virtual void StartCutScene() = 0;
  /// Tears down and applies the outcome; usually sets `hasShownCutScene`.
  virtual void EndCutScene() = 0;
  /// Back to idle: ended, not shown.
  virtual void resetCutscene();
  /// The effect on the match without showing anything; sets `cutSceneEnded` and `hasShownCutScene`.
  virtual void ExecuteFunctionalPart() = 0;
  /// There is nothing to it but a view: where nobody sees the match, only its effect runs.
  virtual bool onlyShows() const { return false; }

  virtual void OnOpponentLeft(std::string_view /*playerName*/, int /*userId*/, bool /*isHardDisconnected*/) {}
  virtual void OnReconnect(int /*playerno*/) {}
  /// Notes how far this device has come, and tells the other one.
  virtual void SendCutsceneMessageData(CutSceneStatus status);
  /// Of the other device, about this cutscene or one that plays there in its place.
  bool takesMessageOf(std::string_view cutSceneName) const;
  /// False where that is known already: then it is about the next one of this kind.
  bool OnCutSceneMessageRecieved(CutSceneStatus status);
  // In a realtime match in place of the plain ones. Cutscenes without a realtime form leave them.
  virtual void MpUpdateCutScene() {}
  virtual void MpStartCutScene() {}
  virtual void MpEndCutScene() {}

  /// Its part is done: it ends, in a realtime match once the other device has come so far.
  void endHere();
  /// By this device of a realtime match.
  bool isReachedHere() const;
  bool isEndedHere() const;
  bool bothReached() const { return SceneReached[0] && SceneReached[1]; }
  bool bothEnded() const { return SceneEnded[0] && SceneEnded[1]; }
  void ShowSyncingPopup();
  void HideSyncingPopup();
  /// Draws on which both devices of a realtime match must agree.
  static engine::Random& RandomSeeded();

 protected:
  void markShownAndEnded() { cutSceneEnded = hasShownCutScene = true; }
  // What a tap ends asks for it in every frame, and the screen says so meanwhile.
  /// A finger was lifted in this frame.
  static bool isTapped();
  /// A finger has landed in this frame.
  static bool isPressed();
  /// The screen is touched.
  static bool isHeld();
};
