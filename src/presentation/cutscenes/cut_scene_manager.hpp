#pragma once

#include <array>
#include <deque>
#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/per_game.hpp"
#include "engine/single.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

/// Marks the object that holds the cutscenes.
class AllCutScenes : public engine::Component {};

/// Registers every cutscene under its code, says which play in the match's mode, and plays the queued ones in turn.
/// Play stands still meanwhile.
class CutSceneManager : public engine::Single<CutSceneManager> {
 public:
  static inline engine::Ref<CutSceneManager>& csm = instance;
  /// Told of each cutscene when it starts, or takes effect without being shown.
  static inline std::function<void(const CutScene& scene, bool isShown)> trace;

  std::deque<engine::Ref<CutScene>> cutScenes;
  engine::Ref<CutScene> activeCutScene;
  /// From a successful `addCutScene` until the queue has run dry.
  bool scenesAvailableToShow = false;
  /// In a realtime match one device shows one of these while the other shows another.
  static inline const std::vector<std::string> scoreCardsAndSelections{"BTSL", "BLSL", "BTSC", "BLSC"};

  /// Once for each game scene, after every cutscene woke and started.
  void SetupCutScenes();
  void AddAllCutScenesInList();
  void SetCutscenesVisibility();

  /// The cutscene of a code. A code without a scene object has a stand-in, which is disabled and whose effect keeps the
  /// match going, so that this never fails.
  CutScene& operator[](CutSceneCode code) { return *allCutScenes[static_cast<std::size_t>(code)]; }

  bool IsCutsceneEnabled(CutSceneCode code);
  bool IsCutsceneEnabled(std::string_view csName);
  /// Queues a cutscene. One that is disabled has its effect at once, and the answer is false.
  bool addCutScene(CutSceneCode code);
  bool addCutScene(std::string_view cutsceneName);
  /// Queued or playing: who waits for a cutscene waits while this holds.
  bool containsInQueue(const CutScene& cs) const;
  bool containsInQueue(CutSceneCode code) { return containsInQueue((*this)[code]); }
  /// Those that show once a ball may show again.
  void nextBall();
  /// Empties the queue.
  void resetCutScenesAndManager(bool forcefullyEndActiveCutScene);
  /// How far the other player of a realtime match has come. That counts once the same cutscene, or its like, plays
  /// here.
  struct PeerMessage {
    std::string cutSceneName;
    CutSceneStatus status{};
  };
  static void hearPeer(PeerMessage message);
  /// Gives the active cutscene what waits for it.
  void deliverMessages();
  /// This device has ended one that a bot has ended before it was shown here.
  void CheckAndExecuteMissedMessage(const std::string& csName);
  /// In the order of their arrival, also before the match's scene is there.
  static engine::PerGame<std::deque<PeerMessage>> MPMessages;

  /// One frame.
  void CutSceneManagerUpdate();
  /// Tells the analytics, in a realtime match.
  void SendCutsceneEndedEvent(std::string_view cutsceneName);

 private:
  void startNext(bool realtime);

  std::array<engine::Ref<CutScene>, kCutSceneCodes> allCutScenes;
  /// A bot has ended them while another one played here.
  std::set<std::string> MissedCsMessageBot;
};
