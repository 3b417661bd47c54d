#include "pvp/dashboard/pvp_league_result.hpp"

#include "core/game_profile_manager.hpp"
#include "engine/preferences.hpp"
#include "pvp/pvp_apis_handler.hpp"
#include "pvp/pvp_manager.hpp"

ENGINE_COMPONENT(PvpLeagueResult)

engine::Ref<PvpLeagueResult> PvpLeagueResult::instance;

void PvpLeagueResult::UpdateLeague() {
  const auto waiting = PvPManager::instance->GetPendingResultRequest();
  if (!waiting) return;
  const auto take = [this](const auto& reply, const Status&) {
    if (!reply) return;
    matchResult = reply->matchReward;
    PvPManager& cards = *PvPManager::instance;
    {
      const engine::preferences::Together together;
      cards.payPendingResult();
      cards.ClearMatchUpdatePending();
    }
    cards.getDashboardData(true);
    cards.GetLeagueData(true);
  };
  const UserProfile& user = *GameProfileManager::instance->currentUser;
  run(PvPApisHandler::instance->updateMatchResult(*waiting, user.userId, user.accessToken, take),
      engine::WhenHidden::goesOn);
}
