#include "modes/match_set_up.hpp"

#include "core/analytics/analytics_event_system.hpp"
#include "match/match.hpp"
#include "teams/team.hpp"

namespace {

constexpr std::string_view kStadium = "std_zid";

}  // namespace

void takeGround(const StadiumInfo& stadium, const PitchType& pitch, const MatchTime& time) {
  Match& match = *Match::mmd;
  match.SelectedStadiumInMatch = stadium.id.empty() ? *StadiumInfo::GetStadiumFromKey(kStadium) : stadium;
  match.stadiumPitchCondition = pitch;
  match.stadiumMatchCondition = time;
  match.TimeOfMatch = MatchTime::getMatchtimeIndex(time);
}

void takeUsualGround(const StadiumInfo& stadium) {
  GameMode& rules = *Match::mmd->gameMode;
  rules.defaultPitchType = PitchType::getPitch(rules.pitchTypeD);
  rules.defaultMatchTime = MatchTime::getMatchtime(rules.matchTimeD);
  takeGround(stadium, rules.defaultPitchType, rules.defaultMatchTime);
}

void tellMatchStart(std::string_view typeOfMatch, std::string_view tourId) {
  const Match& match = *Match::mmd;
  if (match.gameMode->mode == Mode::TEST)
    AnalyticsEventSystem::Test_Match_start(std::to_string(match.noOfOvers), match.difficulty, match.yourTeam->fullName,
                                           match.opponentTeam->fullName, match.matchUniqueKey);
  AnalyticsEventSystem::MatchStart(typeOfMatch, {}, tourId);
}
