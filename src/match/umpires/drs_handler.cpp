#include "match/umpires/drs_handler.hpp"

#include "match/match.hpp"

namespace DRS {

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
