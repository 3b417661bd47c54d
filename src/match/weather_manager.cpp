#include "match/weather_manager.hpp"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/preferences.hpp"
#include "engine/random.hpp"
#include "engine/text.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/over_management.hpp"
#include "match/team.hpp"
#include "match/weather_cutscene.hpp"
#include "presentation/commentary_audio.hpp"
#include "presentation/cut_scene_manager.hpp"

using engine::text::rounded;

ENGINE_COMPONENT(WeatherManager)

engine::Ref<WeatherManager> WeatherManager::instance;

namespace {

constexpr std::array dryModes{GameModes::TestMatch, GameModes::TestMatchCT, GameModes::KovaJourney,
                              GameModes::KovaCareer, GameModes::ZCL};
constexpr std::string_view fullMembersICC =
    "Afghanistan Australia Bangladesh England India Ireland New Zealand Pakistan South Africa Sri Lanka West Indies "
    "Zimbabwe";

/// Forces a scenario, 0 to 4; 5 leaves the weather alone.
int testingMode() { return engine::preferences::getInt("weatherTestingMode", 5); }

/// What a side has with so many overs and balls to come, as a share of the whole innings of such a match, in percent.
/// Overs of short matches stand for several of a 50-over innings.
float share(int matchOvers, int overs, int balls, int wicketsLost) {
  const int ballsPerOver = 6 * (50 / matchOvers);
  return 100 * WeatherManager::resources(300 - overs * ballsPerOver - balls, wicketsLost) /
         WeatherManager::resources(300 - matchOvers * ballsPerOver, 0);
}

}  // namespace

/// The Duckworth-Lewis table, Standard Edition: with u overs left and w wickets lost a side has this share of what a
/// whole 50-over innings is worth. Each wicket lowers the total that can still be reached.
float WeatherManager::resources(int row, int wicketsLost) {
  constexpr std::array<double, 10> reach{1, 0.8843, 0.7596, 0.6301, 0.4998, 0.3755, 0.2621, 0.16403, 0.08896, 0.03526};
  constexpr double decay = 0.02742;
  const double overs = (300 - std::clamp(row, 0, 299)) / 6.0;
  const double f = reach[static_cast<std::size_t>(std::clamp(wicketsLost, 0, 9))];
  const double share = f * (1 - std::exp(-decay * overs / f)) / (1 - std::exp(-decay * 50));
  return static_cast<float>(std::round(share * 1000) / 10);
}

int WeatherManager::GetParScore(float first, float second, int requiredruns) {
  auto runs = static_cast<float>(requiredruns);
  if (first > second) runs *= second / first;
  if (first < second) {
    const Match& match = *Match::mmd;
    const bool fullMember = fullMembersICC.find(match.yourTeam->fullName) != std::string_view::npos;
    const float average = (fullMember ? 245.0f : 200.0f) * static_cast<float>(match.noOfOvers) / 50;
    runs += (second - first) * average / 100;
  }
  return rounded(runs);
}

void WeatherManager::CallWeatherSystem() {
  Match& match = *Match::mmd;
  if (std::ranges::count(dryModes, match.GetCurrentGameMode()) || match.isMP() || !match.gameMode->enableDls) return;

  if (match.team1_DLS_Resources < 100) {
    // The first side lost overs in the middle of its innings; both sides now have the shorter match.
    const float second = share(match.noOfOvers + match.reducedOverDLS, match.noOfOvers, 1, 0);
    match.target = GetParScore(match.team1_DLS_Resources, second, match.target);
    return;
  }
  const bool fullMatch = match.gameMode->mode == Mode::FULLGAME;
  if (!matchModified && match.reducedOverDLS == 0 && (fullMatch || testingMode() != 5)) WeatherOccurence();
}

/// Plans the interruption: in which way, after which over and ball, and how many overs it costs.
void WeatherManager::WeatherOccurence() {
  using enum DisturbanceScenario;
  const Match& match = *Match::mmd;
  engine::Random& random = engine::matchRandom();
  const int overs = match.noOfOvers;
  if (overs != 5 && overs != 10 && overs != 20 && overs != 50) return;
  if (random.value() * 100 > match.weatherProbability) return;

  const bool firstInnings = match.currentInnings->isFirstInnings();
  DisturbanceScenario scenario{};
  if (const int forced = testingMode(); forced >= 0 && forced < 5) {
    scenario = static_cast<DisturbanceScenario>(forced);
    if (firstInnings != (scenario <= firstInterrupted)) return;
  } else {
    if (firstInnings && random.value() > 0.5f) return;
    scenario = static_cast<DisturbanceScenario>(firstInnings ? random.range(0, 2) : random.range(2, 5));
  }
  matchModified = true;

  const auto length = static_cast<float>(overs);
  const bool interrupted = scenario == firstInterrupted || scenario == secondInterrupted;
  const int early = interrupted ? overs / 3 : scenario == secondStopped ? rounded(length / 1.5f) : overs / 2;
  const int late = interrupted ? overs / 2 : scenario == secondStopped ? overs - 1 : rounded(length / 1.5f);
  weatherDisturbance = {scenario, random.range(early, late), random.range(0, 6)};
  // The over in which it comes is finished.
  const int most = overs - weatherDisturbance.occurrenceOver - 1;
  reducedOversDLS = std::clamp(random.range(overs / 5, rounded(length / 2.5f)), 1, most);
}

void WeatherManager::BallUpdate() {
  const Match& match = *Match::mmd;
  const Innings& innings = *match.currentInnings;
  const OverManagement& scorer = *innings.overManager;
  const auto& plan = weatherDisturbance;
  if (plan.occurrenceOver < 1 || match.reducedOverDLS != 0 || innings.testSimulate) return;
  // A first innings may end before its rain.
  if (innings.isFirstInnings() != (plan.scenario <= DisturbanceScenario::firstInterrupted)) return;
  // The sixth ball counts as 0: the next over is not open yet.
  if (static_cast<int>(scorer.overs.size()) == plan.occurrenceOver + 1 &&
      scorer.currentOver->getCountableDeliveries() % 6 == plan.occurrenceBall)
    InitDLSScenario();
}

void WeatherManager::InitDLSScenario() {
  using enum DisturbanceScenario;
  Match& match = *Match::mmd;
  const OverManagement& scorer = *match.currentInnings->overManager;
  const int wickets = static_cast<int>(scorer.fowDeliveries.size());
  const int overs = match.noOfOvers, begun = static_cast<int>(scorer.overs.size());
  const auto left = [&](int oversToCome, int balls = 0) { return share(overs, oversToCome, balls, wickets); };
  const float lost =
      left(overs - begun, scorer.currentOver->getCountableDeliveries()) - left(overs - begun - reducedOversDLS);

  match.reducedOverDLS = reducedOversDLS;
  switch (weatherDisturbance.scenario) {
    case firstInterrupted:
      match.team1_DLS_Resources = 100 - lost;
      [[fallthrough]];
    case firstCutShort:
      match.noOfOvers -= reducedOversDLS;
      break;
    case secondInterrupted:
      reviseTarget(100 - lost, overs - reducedOversDLS);
      break;
    case secondCutShort:
      reviseTarget(100 - left(reducedOversDLS), overs - reducedOversDLS);
      break;
    case secondStopped:
      match.reducedOverDLS = overs - begun;
      reviseTarget(100 - left(overs - begun), begun);
      break;
  }
  announce();
}

void WeatherManager::reviseTarget(float secondResources, int overs) {
  Match& match = *Match::mmd;
  match.target = GetParScore(match.team1_DLS_Resources, secondResources, match.target);
  match.noOfOvers = overs;
}

void WeatherManager::announce() {
  using enum DisturbanceScenario;
  const Match& match = *Match::mmd;
  const auto scenario = weatherDisturbance.scenario;
  const bool interrupted = scenario == firstInterrupted || scenario == secondInterrupted;
  const std::string change = scenario <= firstInterrupted
                                 ? fmt::format("Match is reduced to {} Overs !", match.noOfOvers)
                                 : fmt::format("DLS Target - {} in {} Overs !", match.target, match.noOfOvers);
  if (WeatherCutscene::instance)
    WeatherCutscene::instance->setAnnouncement(interrupted ? "PLAY INTERRUPTED" : "PLAY CUT SHORT",
                                               "THE MATCH IS MODIFIED DUE TO RAIN \n" + change);
  CutSceneManager::csm->addCutScene(CutSceneCode::DLS);
  CommentaryAudio::instance->RainInterruption();
}
