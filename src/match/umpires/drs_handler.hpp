#pragma once

#include <map>
#include <memory>

#include "core/forward.hpp"
#include "engine/json.hpp"

/// Reviews of the umpire's rulings.
namespace DRS {

using Kova::Core::Common::BallChar;

enum class DRSSituation : int { LBW, SNICK };

/// What the third umpire finds about leg before wicket, in this order.
struct LBWParams {
  bool isPitchedInLine = false;
  bool isImpactInLine = false;
  bool isBallHittingStumps = false;
};

/// The rule by which the third umpire decides one kind of appeal.
class IDRSSituation {
 public:
  virtual ~IDRSSituation() = default;
  virtual void TakeDecision(const BallChar& ballChar, bool& isOutTechnically) = 0;
  virtual LBWParams GetLBWParam() const = 0;
};

/// Leg before wicket, from the way that the ball would have gone on. Stricter than the ruling on the field: the ball
/// must also pitch between the stumps, and strike the batsman in line with them.
class LBW_DRS : public IDRSSituation {
 public:
  bool isBallPitchedInLine = false;
  bool isBallPitchedOutsideLeg = false;
  bool isBallHittingStumps = false;
  bool isImpactInLine = false;

  void TakeDecision(const BallChar& ballChar, bool& isOutTechnically) override;
  LBWParams GetLBWParam() const override { return {isBallPitchedInLine, isImpactInLine, isBallHittingStumps}; }
};

/// One side's reviews in an innings, and what came of the last one.
class DRSHandler {
 public:
  explicit DRSHandler(int reviewsLeft = 0);

  /// SNICK has no rule: such a review changes nothing.
  std::map<DRSSituation, std::shared_ptr<IDRSSituation>> situationDict;
  int reviewsLeft;
  bool isOutTechnically = false;
  bool isOutByUmpire = false;
  bool isFinalDecisionOut = false;
  bool isUmpireDecisionCorrect = false;
  /// The review has changed the umpire's decision: the side keeps its review.
  bool isDecisionTurnedOver = false;
  LBWParams lBWParams;

  void TakeReview(DRSSituation situation, const BallChar& ballChar, bool outByUmpire);
  void SkipReview();
};

}  // namespace DRS

/// The count that the review prompt shows while `newDRSenabled` is off.
struct DRSSystem {
  int reviewsLeftUser = 0;
  int reviewsLeftAI = 0;
  bool isUserControl = false;
  FIELDS(reviewsLeftUser, reviewsLeftAI, isUserControl)

  void init(bool userControl);
};
