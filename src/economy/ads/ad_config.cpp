#include "economy/ads/ad_config.hpp"

#include <algorithm>
#include <array>

#include "core/debugging/my_debug.hpp"
#include "engine/at.hpp"
#include "engine/preferences.hpp"
#include "engine/text.hpp"

namespace text = engine::text;

namespace {

/// The most repetitions of a token. A higher number in a pattern is a mistake.
constexpr int kMostRepeats = 100;

/// The spots of one mode. All their names end with `suffix`. Most show nothing ("D"); for the others the pattern
/// follows the name.
struct SpotsOfMode {
  std::string_view suffix, spots;
};
constexpr std::array<SpotsOfMode, 10> kSpots{{
    {"",
     "MainMenu Pause=I BatsmanOut OverComplete=0.IV.0.I inningSummary=IV matchSummary PlayAgainZCLMode=IV "
     "RestartZCLMode=IV PauseExitZCLMode=IV ExitZCLMode=IV PauseZCLMode SixesInRow3 WicketsInRow3 Completes50 "
     "Completes100 TeamSelection MatchSettings StadiumSelection Target BatsmanSelection BatsmanWalkin BattingScorecard "
     "TossSelection ResumeSavedGame=0.IV TournamentSetup MatchList ResetTournamentData SessionBreak DayBreak=IV "
     "SaveAndExit"},
    {"_Tour",
     "Pause=I BatsmanOut OverComplete=IV inningSummary=IV matchSummary=IV SixesInRow3 WicketsInRow3 Completes50 "
     "Completes100 Target BatsmanSelection BatsmanWalkin BattingScorecard TossSelection SaveAndExit=IV "
     "ResumeSavedGame=0.IV"},
    {"_ZCL",
     "Pause BatsmanOut OverComplete=IV inningSummary matchSummary SixesInRow3 WicketsInRow3 Completes50 Completes100 "
     "Target BatsmanSelection BatsmanWalkin BattingScorecard TossSelection"},
    {"_Test",
     "Pause=I BatsmanOut OverComplete=IV inningSummary=IV matchSummary=IV SixesInRow3 WicketsInRow3 Completes50 "
     "Completes100 Target BatsmanSelection BatsmanWalkin BattingScorecard TossSelection SaveAndExit=IV "
     "ResumeSavedGame=0.IV"},
    {"_Quick",
     "Pause=I BatsmanOut OverComplete=IV inningSummary=IV matchSummary=IV SixesInRow3 WicketsInRow3 Completes50 "
     "Completes100 Target BatsmanSelection BatsmanWalkin BattingScorecard TossSelection SaveAndExit=IV "
     "ResumeSavedGame=0.IV"},
    {"_CT", "AbandonedSeries=IV ResetTour=IV"},
    {"_Career",
     "Pause=I BatsmanOut OverComplete=IV inningSummary matchSummary=IV SixesInRow3 WicketsInRow3 Completes50 "
     "BatsmanSelection BatsmanWalkin BattingScorecard TossSelection PauseExit=IV"},
    {"_WTC",
     "Pause=I BatsmanOut OverComplete=IV inningSummary matchSummary=IV SixesInRow3 WicketsInRow3 Completes50 "
     "BatsmanSelection BatsmanWalkin BattingScorecard TossSelection PauseExit=IV"},
    {"_KovaJourney", "PauseExit=IV Pause=I matchSummary=IV nextLevel=IV"},
    {"_Multiplayer1vs1",
     "Pause BatsmanOut OverComplete inningSummary matchSummary=IV SixesInRow3 WicketsInRow3 Completes50 Completes100 "
     "Target BatsmanSelection BatsmanWalkin BattingScorecard TossSelection"},
}};

}  // namespace

// Spots.

void AdSpot::initialise() {
  adPatternArr.clear();
  for (const std::string& token : text::split(adPattern, ".")) {
    const auto star = token.find('*');
    const auto count = star == token.npos ? 1 : text::toInt(token.substr(star + 1)).value_or(-1);
    if (count < 0 || count > kMostRepeats)
      adPatternArr.push_back(token);  // an unknown token, which shows nothing
    else
      adPatternArr.insert(adPatternArr.end(), static_cast<std::size_t>(count), token.substr(0, star));
  }
}

bool AdSpot::supports(std::string_view globalToken) const {
  constexpr std::array<std::string_view, 4> kAll{"V", "IV", "VI", "0"};
  const std::string own = getPatternAtActiveIndex();
  advance();
  if (own == "I") return globalToken == "I" || globalToken == "IV" || globalToken == "VI" || globalToken == "0";
  return std::ranges::find(kAll, own) != kAll.end() &&
         (globalToken == "I" || std::ranges::find(kAll, globalToken) != kAll.end());
}

std::string AdSpot::getPatternAtActiveIndex() const {
  return adPatternArr.empty() ? "" : engine::at(adPatternArr, index());
}

/// The index of the next token. It starts again at 0 where the pattern has become shorter.
int AdSpot::index() const {
  const int stored = engine::preferences::getInt("AdSpot" + name + "index");
  return stored >= 0 && stored < static_cast<int>(adPatternArr.size()) ? stored : 0;
}

void AdSpot::setIndex(int index) const { engine::preferences::set("AdSpot" + name + "index", index); }

void AdSpot::move(int steps) const {
  const int count = static_cast<int>(adPatternArr.size());
  if (count > 0) setIndex((index() + steps + count) % count);
}

// The configuration as a whole.

void AdConfig::Initialise() {
  for (AdSpot& spot : spots) spot.initialise();
  gameAdPattern.initialise();
  const std::size_t tokens = gameAdPattern.adPatternArr.size();
  adAfterTime = tokens == 0 ? 0 : inTime / static_cast<float>(tokens);
}

AdSpot* AdConfig::getAdSpot(std::string_view adSpotName) {
  const auto found = std::ranges::find(spots, adSpotName, &AdSpot::name);
  if (found != spots.end()) return &*found;
  MyDebug::logError("NO SUCH AD SPOT FOUND " + std::string(adSpotName));
  return nullptr;
}

AdConfig AdConfig::getDefaultAdConfig() {
  AdConfig config;
  for (const auto& [suffix, spots] : kSpots)
    for (const std::string& spot : text::split(spots, " ", false)) {
      const auto equals = spot.find('=');
      const std::string pattern = equals == spot.npos ? "D" : spot.substr(equals + 1);
      config.spots.push_back({spot.substr(0, equals) + std::string(suffix), pattern, {}});
    }
  return config;
}
