#pragma once

#include "core/bag_kinds.hpp"
#include "engine/animation/animator.hpp"
#include "engine/animation/head_look.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/scene_view.hpp"

/// A developer's buttons, each of which asks one service of the game for one thing, and a fielder to try turns with.
class TestingButtons : public engine::Component {
 public:
  /// That of a realtime match of five overs.
  void Entrytransaction();
  /// As after a tie in it.
  void ResultMpTest();
  void AddBagPro() { ShowBagReward(CricketBagIds::probag); }
  void AddBagChampionBag() { ShowBagReward(CricketBagIds::championbag); }
  void AddStarBag() { ShowBagReward(CricketBagIds::starbag); }
  /// As if a match had dropped it.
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

  // The fielder, who has his eye on a ball that runs past him and comes back to the stumps.
  /// Nobody's role, no movement, and his model where it belongs.
  void resetPlayerMachine();
  /// He follows the next ball; whatever he was about ends.
  void resetCoroutine();
  /// Turns him one step. True once he faces it.
  bool FaceTarget(const engine::Object& target);
  engine::Routine FielderBallChasingRotateOnly();
  engine::Routine FielderBallChasingRotateAndRun();

 private:
  void start() override;
  void lateUpdate() override;

  engine::Routine ballIsAside();
  float fromBall(const engine::Object& place) const;

  engine::ui::Text& adsText = widget<engine::ui::Text>("adsText");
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
