#pragma once

#include "core/bag_kinds.hpp"
#include "engine/animation/animator.hpp"
#include "engine/animation/head_look.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/scene_view.hpp"

/// Buttons for developers. Each one makes one request to a service of the game. There is also a fielder for testing
/// turns.
class TestingButtons : public engine::Component {
 public:
  /// Pays the entry fee of a realtime match of five overs.
  void Entrytransaction();
  /// Pays the reward for a tie in such a match.
  void ResultMpTest();
  void AddBagPro() { ShowBagReward(CricketBagIds::probag); }
  void AddBagChampionBag() { ShowBagReward(CricketBagIds::championbag); }
  void AddStarBag() { ShowBagReward(CricketBagIds::starbag); }
  /// Gives the player a bag, as if a match had dropped it.
  void ShowBagReward(CricketBagIds bag);
  void OnClickEnableDisableAds();
  void OnClickHttpOrHttps();
  void ONSync();
  static void FailedSync();
  void FetchEconomyConfig_APICall();
  void FetchPromotions_APICall();
  /// Logs the server's time.
  void PVPREWARD();
  void leaderboardApiCall();
  void close() { object.destroy(); }

  // The fielder. He looks at a ball that runs past him and comes back to the stumps.
  /// Resets the fielder: no role, no movement, and his model at its place.
  void resetPlayerMachine();
  /// Makes the fielder follow the next ball. Whatever he was doing ends.
  void resetCoroutine();
  /// Turns the fielder one step towards the target. Returns true once he faces it.
  bool FaceTarget(const engine::Object& target);
  engine::Routine FielderBallChasingRotateOnly();
  engine::Routine FielderBallChasingRotateAndRun();

 private:
  void start() override;
  void lateUpdate() override;

  engine::Routine ballIsAside();
  float fromBall(const engine::Object& place) const;

  Text& adsText = widget<Text>("adsText");
  engine::ui::SceneView& view = widget<engine::ui::SceneView>("view");

  engine::Object& _origin = anchor("fielder");
  engine::Object& wicket = anchor("wicket");
  engine::Object& interceptPointTransform = anchor("interceptPoint");
  engine::Animator& playerAnim = anchor("playerAnim").component<engine::Animator>();
  engine::HeadLook& fLookAnimator = playerAnim.object.component<engine::HeadLook>();
  float angleRequiredToStartRotation = 30;  // degrees
  float turnSpeed = 4;
  engine::RoutineHandle _instance;
};
