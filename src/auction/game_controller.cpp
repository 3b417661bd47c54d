#include "auction/game_controller.hpp"

#include <utility>

#include "auction/entry/auction_league.hpp"
#include "auction/game_model.hpp"
#include "core/analytics/analytics_event_system.hpp"
#include "core/scenes.hpp"
#include "engine/preferences.hpp"
#include "shell/loading/screen_manager.hpp"

namespace VazAuction {

void GameController::StartingNew() {
  if (model.hasBegun) return;
  AnalyticsEventSystem::AuctionDashboard("Start_New", model.MyTeam);
  const engine::preferences::Together together;  // a game that is killed here has the old auction or the new one
  saveData.startAnew();
  DoRetain();
}

void GameController::DoRetain() {
  if (std::exchange(model.hasBegun, true)) return;
  saveData.saveDataNow();
  view.room->PlayCutScene(auctionManager.enter(Phase::over, [this] { auctionManager.ChangePool(); }));
}

void GameController::goOn() {
  model.hasBegun = true;
  auctionManager.ChangePool();
}

void GameController::SaveAndQuit() {
  AnalyticsEventSystem::AuctionPause("Save_Exit");
  saveData.saveDataNow();
  auctionManager.enter(Phase::over);  // time goes on while the scene fades out, and could still sell the player
  GotoMainScene();
}

void GameController::RestartAuction() {
  const Franchise& mine = model.myTeam();
  AnalyticsEventSystem::AuctionEnd("restart_auction", mine.BalanceValue > 0 ? "remaining" : "used",
                                   mine.tally().total < SquadNeeds::kLeastPlayers ? "false" : "true");
  saveData.forget();
  model.hasBegun = false;
  ScreenManager::sm->LoadGameScene(scenes::auction, scenes::auction);
}

}  // namespace VazAuction
