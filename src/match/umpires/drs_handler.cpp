#include "match/umpires/drs_handler.hpp"

#include "ballplay/ball_deliverer.hpp"
#include "ballplay/ball_information_holder.hpp"
#include "fielding/player.hpp"
#include "match/ball_char.hpp"
#include "match/in_play.hpp"
#include "match/match.hpp"
#include "match/match_config.hpp"
#include "match/player_data.hpp"
#include "match/std_positions.hpp"
#include "teams/player_info.hpp"

namespace DRS {

void LBW_DRS::TakeDecision(const BallChar& ballChar, bool& isOutTechnically) {
  const MatchConfig& config = MatchConfig::get();
  const float left = places().leftStumpPosition.position().x, right = places().rightStumpPosition.position().x;
  const float bails = places().bailposition.position().y;
  const auto isBeforeStumps = [&](engine::vec3 point, float leniency) {
    return point.x >= left - leniency && point.x <= right + leniency && point.y <= bails + leniency;
  };
  const auto ballAt = [](float z) { return BallDeliverer::bd->GetBallPositionAtZ(z); };

  const float bounce = ballChar.bouncePosition.x;
  const float inLine = config.lbwPitchInLineLeniency;
  isBallPitchedInLine = bounce > left - inLine && bounce < right + inLine;

  constexpr float kOutsideLeg = 0.025f;
  const bool isRightHanded = striker().data->info->isRightHanded;
  isBallPitchedOutsideLeg = isRightHanded ? bounce >= right + kOutsideLeg : bounce <= left - kOutsideLeg;

  isBallHittingStumps = isBeforeStumps(ballAt(places().battingWicket.position().z), config.lbwWicketHitLeniency);
  isImpactInLine =
      ballChar.isHitByLeg && isBeforeStumps(ballAt(ball().impactPoint.z), config.lbwImpactPositionLeniency);
  isOutTechnically = isBallPitchedInLine && isBallHittingStumps && isImpactInLine && !isBallPitchedOutsideLeg;
}

DRSHandler::DRSHandler(int reviews)
    : situationDict{{DRSSituation::LBW, std::make_shared<LBW_DRS>()}}, reviewsLeft(reviews) {}

void DRSHandler::TakeReview(DRSSituation situation, const BallChar& ballChar, bool outByUmpire) {
  isOutByUmpire = outByUmpire;
  const auto rule = situationDict.find(situation);
  if (reviewsLeft <= 0 || rule == situationDict.end()) return SkipReview();

  rule->second->TakeDecision(ballChar, isOutTechnically);
  lBWParams = rule->second->GetLBWParam();
  isFinalDecisionOut = isOutTechnically;
  isDecisionTurnedOver = isOutTechnically != isOutByUmpire;
  isUmpireDecisionCorrect = !isDecisionTurnedOver;
  if (isUmpireDecisionCorrect) --reviewsLeft;
}

void DRSHandler::SkipReview() {
  isFinalDecisionOut = isOutByUmpire;
  isUmpireDecisionCorrect = true;
  isDecisionTurnedOver = false;
}

}  // namespace DRS

void DRSSystem::init(bool userControl) {
  reviewsLeftUser = reviewsLeftAI = Match::mmd->powers.drsReviewCount;
  isUserControl = userControl;
}
