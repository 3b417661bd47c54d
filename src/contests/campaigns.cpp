#include "contests/campaigns.hpp"

#include <algorithm>
#include <array>

#include "contests/contest_records.hpp"
#include "engine/time.hpp"

namespace {

using RecordedInnings = std::vector<CashLeagueInningData>;

int totalRuns(const RecordedInnings& innings) {
  int total = 0;
  for (const CashLeagueInningData& ball : innings) total += ball.runScore;
  return total;
}

/// The most runs between two wickets. What came before the first is a partnership, too, and so is what follows the
/// last.
int bestPartnership(const RecordedInnings& innings) {
  if (std::ranges::none_of(innings, &CashLeagueInningData::isWicket)) return totalRuns(innings);
  int best = 0, before = 0;
  for (const CashLeagueInningData& ball : innings) {
    if (!ball.isWicket && &ball != &innings.back()) continue;
    best = std::max(best, ball.scoreTillThisDelivery - before);
    before = ball.scoreTillThisDelivery;
  }
  return best;
}

/// True for any six, also off a no-ball, which scores a run more.
bool isSix(const CashLeagueInningData& ball) { return ball.reachedBoundary && !ball.hasBounced; }
bool isFour(const CashLeagueInningData& ball) { return ball.reachedBoundary && ball.hasBounced; }
bool isSingle(const CashLeagueInningData& ball) {
  return ball.runScore == 1 && ball.hasBounced && !ball.reachedBoundary;
}

/// How many balls of an innings are such.
template <bool (*is)(const CashLeagueInningData&)>
int countOf(const RecordedInnings& innings) {
  return static_cast<int>(std::ranges::count_if(innings, is));
}

struct Row {
  std::string_view name, infoEvent, unit, units, label;
  std::string CampaignInfoText::* rule;
  int (*score)(const RecordedInnings&);
};
using Rules = CampaignInfoText;
constexpr std::array<Row, 5> kCampaigns{{
    {CampaignName::BATTINGMAESTRO, "i_Batting_Maestro", " RUN", " RUNS", "RUNS:", &Rules::BATTINGMAESTRO, totalRuns},
    {CampaignName::SUPERSIX, "i_6s_King", " SIX", " SIXES", "SIX (6s):", &Rules::SUPERSIX, countOf<isSix>},
    {CampaignName::SUPERFOUR, "i_4s_Forever", " FOUR", " FOURS", "FOUR (4s):", &Rules::SUPERFOUR, countOf<isFour>},
    {CampaignName::SUPERSINGLE, "i_1s_Champion", " SINGLE", " SINGLES", "SINGLE (1s):", &Rules::SUPERSINGLE,
     countOf<isSingle>},
    {CampaignName::ULTIMATEPARTNERSHIP, "i_Ultimate_Partnership", " RUN", " RUNS",
     "PARTNERSHIP:", &Rules::ULTIMATEPARTNERSHIP, bestPartnership},
}};
constexpr std::string_view kUnknown = "CAMPAIGN NOT BUILT, YET!";

const Row* rowOf(int campaignID) {
  const auto index = static_cast<std::size_t>(campaignID - 1);
  return index < kCampaigns.size() ? &kCampaigns[index] : nullptr;
}

}  // namespace

std::string_view CampaignName::GetName(int campaignID) {
  const Row* campaign = rowOf(campaignID);
  return campaign ? campaign->name : kUnknown;
}
std::string_view CampaignName::GetCampaignInfoEventName(int campaignID) {
  const Row* campaign = rowOf(campaignID);
  return campaign ? campaign->infoEvent : kUnknown;
}

std::string LiveActiveContest::GetStatus() const {
  const std::int64_t now = engine::time::utcTicks();
  std::string_view state = ContestActiveStatus::EXPIRED_DECLARED;
  if (status == ContestActiveStatus::UPCOMINGCONTEST && now < startDateTime)
    state = ContestActiveStatus::UPCOMINGCONTEST;
  else if (status == ContestActiveStatus::UPCOMINGCONTEST || status == ContestActiveStatus::ACTIVECONTEST)
    state = now < endDateTime ? ContestActiveStatus::ACTIVECONTEST : ContestActiveStatus::EXPIRED_PENDING;
  else if (status == ContestActiveStatus::EXPIRED_PENDING)
    state = ContestActiveStatus::EXPIRED_PENDING;
  return std::string(state);
}

std::int64_t LiveActiveContest::resultAt() const { return endDateTime + kUntilResult; }

int campaignScore(int campaignID, const RecordedInnings& innings) {
  const Row* campaign = rowOf(campaignID);
  return campaign ? campaign->score(innings) : 0;
}

std::string_view campaignUnit(int campaignID, int score) {
  const Row* campaign = rowOf(campaignID);
  return !campaign ? std::string_view() : score == 1 ? campaign->unit : campaign->units;
}

std::string_view campaignLabel(int campaignID) {
  const Row* campaign = rowOf(campaignID);
  return campaign ? campaign->label : std::string_view();
}

std::string campaignRule(int campaignID, const CampaignInfoText& rules) {
  const Row* campaign = rowOf(campaignID);
  return campaign ? rules.*campaign->rule : "KEEP CHECKING TO FIND OUT";
}
