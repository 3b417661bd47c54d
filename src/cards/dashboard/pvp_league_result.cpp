#include "cards/card_records.hpp"
#include "cards/pvp_apis_handler.hpp"
#include "cards/pvp_manager.hpp"
#include "core/player/game_profile_manager.hpp"
#include "engine/single.hpp"

/// Sends a match result that the server has not got yet, and holds the reward from its answer.
class PvpLeagueResult : public engine::Single<PvpLeagueResult> {
 public:
  PvpmatchResultD matchResult;

  void UpdateLeague();
};

ENGINE_COMPONENT(PvpLeagueResult)

void PvpLeagueResult::UpdateLeague() {
  const auto waiting = PvPManager::instance->GetPendingResultRequest();
  if (!waiting) return;
  const auto take = [this, sent = *waiting](const auto& reply, const Status&) {
    if (!reply) return;
    matchResult = reply->matchReward;
    PvPManager::instance->settlePendingResult(sent, matchResult);
    PvPManager::instance->getDashboardData(true);
  };
  const UserProfile& user = *GameProfileManager::instance->currentUser;
  run(PvPApisHandler::instance->updateMatchResult(*waiting, user.userId, user.accessToken, take),
      engine::WhenHidden::goesOn);
}
