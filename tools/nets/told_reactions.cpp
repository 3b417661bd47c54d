// When the men on the field may rejoice, grieve or appeal, with their bodies or only with their faces.

#include <algorithm>

#include "match/umpires/ump_decisions.hpp"
#include "told.hpp"

namespace nets::told {

namespace {

using Kova::Core::Common::OUT_TYPE;

/// The moment from which everybody knows that a batsman is out, or `Ball::kNever`.
double knownOut(const Ball& ball) {
  using D = UmpDecisions;
  if (!ball.isScored() || !ball.score.isWicket) return Ball::kNever;
  const bool isReferred =
      ball.signalled(D::THIRD_UMPIRE) < Ball::kNever || ball.signalled(D::LEG_THIRD_UMPIRE) < Ball::kNever;
  if (ball.score.outType == OUT_TYPE::BOLD || (ball.score.outType == OUT_TYPE::RUNOUT && !isReferred))
    return ball.stumps;
  if (ball.score.outType == OUT_TYPE::CATCH || ball.score.outType == OUT_TYPE::WK_CAUGHT) return ball.taken;
  return std::min({ball.signalled(D::OUT), ball.signalled(D::DRS_TURN_OUT), ball.verdict});
}
bool isWicketKnown(const Case& c) { return c.told.at > knownOut(c.ball) - 0.1; }
/// True if this side has won the match, or is about to.
bool hasWon(const Case& c, Ball::Winner side) { return c.ball.winner == side; }
/// True once the sides change: what the last ball has left in a face is hidden by the cards of that break.
bool isBreak(const Case& c) { return c.told.words.ends_with("face") && c.told.at > c.ball.inningsOver; }
bool isAward(const Case& c) { return c.told.words.find("TakeTrophy") != std::string::npos; }
bool isBeaten(const Ball& ball) { return ball.hit == Ball::kNever && !ball.score.isWicket; }

using enum Ball::Winner;

constexpr Rule kReactionRules[]{
    {"fielding*", "joy", "a wicket, a won match, or a captain who cheers his men up",
     [](const Case& c) {
       return isWicketKnown(c) || hasWon(c, fielders) || isAward(c) || isBreak(c) ||
              c.told.words.find("CaptainSoClose") != std::string::npos;
     }},
    {"fielding*", "CaptainSoClose", "a captain whose bowler has beaten the bat",
     [](const Case& c) { return isBeaten(c.ball); }},
    {"fielding*", "grief", "a boundary, a beaten bat, a dropped catch, a fumble, an appeal in vain, a lost match",
     [](const Case& c) {
       const Ball& ball = c.ball;
       return ball.rope < Ball::kNever || isBeaten(ball) || ball.dropped < Ball::kNever ||
              ball.fumbled < Ball::kNever || hasWon(c, batsmen) || isBreak(c);
     }},
    {"fielding*", "anger", "an appeal, or a talk about a review",
     [](const Case& c) {
       return c.ball.padded < Ball::kNever || c.ball.stumps < Ball::kNever ||
              (c.ball.isEdged && c.ball.taker == "keeper");
     }},
    {"batting*", "joy", "a boundary, a milestone, or a won match",
     [](const Case& c) {
       const Standing& now = c.told.standing;
       return c.ball.rope < Ball::kNever || std::max(now.striker.runs, now.runner.runs) >= 50 || hasWon(c, batsmen) ||
              isAward(c) || isBreak(c);
     }},
    {"batting*", "grief", "a wicket, a ball that is missed or hurts, or a lost match",
     [](const Case& c) {
       return c.ball.padded < Ball::kNever || isWicketKnown(c) || isBeaten(c.ball) || hasWon(c, fielders) || isBreak(c);
     }},
};

}  // namespace

std::span<const Rule> reactionRules() { return kReactionRules; }

}  // namespace nets::told
