#include "app/options.hpp"

#include <algorithm>
#include <charconv>
#include <functional>
#include <map>
#include <random>
#include <string_view>

#include "core/scenes.hpp"

namespace app {

const char* const kUsage = R"(./play [options]

  --size 1280x720     of the window or the picture
  --full-screen
  --data FOLDER       where settings and matches are kept
  --seed N            the same seed and the same input give the same match; without it a window draws one, all else takes 1

  --overs N           a match at once: 2, 5, 10, 20 or 50 overs
  --mode test         match, chase of 5 overs or more, or test with 15, 30, 60 or 90 overs a day
  --side IND          the side that you play, --against AUS the other one
  --time NIGHT        DAY, AFTERNOON, EVENING, DUSK or NIGHT
  --stadium std_qen   one of resources/stadiums.json
  --controls swipe    or joystick
  --difficulty HARD   EASY, MEDIUM or HARD
  --watch             the computer plays both sides
  --scripted          the balls are drawn, not played

  --score FILE        prints the cards of a match that is written down ball by ball, as in src/match/score_book.hpp
  --tournament "WORLD CUP"   draws the results of a whole tournament, seen by your side, and prints tables and play-offs;
                      "TEST CHAMPIONSHIP" has standings and a final
  --auction MI        the computer bids for all ten franchises of an auction; prints squads and prices, yours first
  --headless          the computer plays a match without a window, as fast as it can
  --keep              the same, saved and told ball by ball: stop it, and it goes on there the next time
  --matches N         that many of them, and how like real cricket they are; sides, ground and time are drawn unless
                      they are named, and without --overs these are T20s, or Tests of 90 overs a day
  --workers N         so many of these at a time, else one on each core
  --trace             prints each cutscene and signal as it comes; in brackets those that are not shown
  --shot FILE         writes a picture and ends
  --film FOLDER       writes a picture every half second instead, or every so many --every .1, from second --from on
  --pictures FOLDER   wanders through the game and leaves a picture of every screen
  --sound FILE        writes what is heard, as .wav, and ends
  --at SECONDS        when that picture is taken, or how long is listened
  --eye "NUMBERS"     from where, at what point and through which lens, as in "0 2 0 0 1 11 40"
  --screen NAME       one of resources/screens, to be seen in the picture
  --scene NAME        opens one of resources/scenes
  --clips [NAME]      shows the movements of the game from any side; "stand joy" a face: calm, strain, joy, anger, grief
  --line-up IND,AUS   shows two elevens as they are dressed; IND_T is the Test side
)";

namespace {

template <class Number>
bool read(std::string_view text, Number& into) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), into);
  return error == std::errc() && end == text.data() + text.size();
}

bool readSize(std::string_view text, Options& options) {
  const auto x = text.find('x');
  return x != std::string_view::npos && read(text.substr(0, x), options.width) &&
         read(text.substr(x + 1), options.height) && options.width > 0 && options.height > 0;
}

using Take = std::function<bool(Options&, std::string_view)>;

Take text(std::string Options::* member) {
  return [member](Options& options, std::string_view value) {
    options.*member = value;
    return true;
  };
}
template <class Number>
Take number(Number Options::* member) {
  return [member](Options& options, std::string_view value) { return read(value, options.*member); };
}

/// Any word about the match begins it at once.
template <class Value>
Take match(Value MatchChoice::* member) {
  return [member](Options& options, std::string_view value) {
    options.playsAtOnce = true;
    if constexpr (std::is_arithmetic_v<Value>)
      return read(value, options.match.*member);
    else
      options.match.*member = value;
    return true;
  };
}
bool readControls(Options& options, std::string_view value) {
  using Kova::Core::Common::ControlType;
  options.playsAtOnce = true;
  options.match.controls = value == "swipe" ? ControlType::CLASSIC_HYBRID : ControlType::JOYSTICK_PRO;
  return value == "swipe" || value == "joystick";
}

const std::map<std::string_view, void (*)(Options&)> kSwitches{
    {"--help", [](Options& options) { options.help = true; }},
    {"--headless", [](Options& options) { options.headless = true; }},
    {"--trace", [](Options& options) { options.trace = true; }},
    {"--full-screen", [](Options& options) { options.fullScreen = true; }},
    {"--watch", [](Options& options) { options.match.watch = options.playsAtOnce = true; }},
    {"--scripted", [](Options& options) { options.match.scripted = options.playsAtOnce = true; }},
    {"--keep", [](Options& options) { options.headless = options.match.kept = true; }},
    {"--clips", [](Options& options) { options.scene = "clips"; }},
};

const std::map<std::string_view, Take> kValues{
    {"--size", [](Options& options, std::string_view value) { return readSize(value, options); }},
    {"--data", text(&Options::data)},
    {"--seed", number(&Options::seed)},
    {"--matches",
     [](Options& options, std::string_view value) {
       options.headless = true;
       return read(value, options.matches) && options.matches > 0;
     }},
    {"--workers", number(&Options::workers)},
    {"--shot", text(&Options::shot)},
    {"--film", text(&Options::film)},
    {"--from", number(&Options::from)},
    {"--every", number(&Options::every)},
    {"--pictures", text(&Options::pictures)},
    {"--score", text(&Options::score)},
    {"--tournament", text(&Options::tournament)},
    {"--auction", text(&Options::auction)},
    {"--sound", text(&Options::sound)},
    {"--at", number(&Options::at)},
    {"--scene", text(&Options::scene)},
    {"--screen", text(&Options::screen)},
    {"--line-up", text(&Options::lineUp)},
    {"--eye", text(&Options::eye)},
    {"--overs", match(&MatchChoice::overs)},
    {"--mode", match(&MatchChoice::mode)},
    {"--side", match(&MatchChoice::side)},
    {"--against", match(&MatchChoice::against)},
    {"--time", match(&MatchChoice::time)},
    {"--stadium", match(&MatchChoice::stadium)},
    {"--difficulty", match(&MatchChoice::difficulty)},
    {"--controls", readControls},
};

/// What follows from what was asked for, and from what was not.
void complete(Options& options, std::span<char*> arguments) {
  const auto isGiven = [&](std::string_view name) { return std::ranges::count(arguments, name) > 0; };
  MatchChoice& match = options.match;
  const bool isCompared = options.matches > 0;  // with real cricket, whose matches are long
  if (!isGiven("--overs")) {
    if (match.mode == "match" && isCompared) match.overs = 20;
    if (match.mode == "chase") match.overs = 5;
    if (match.mode == "test") match.overs = isCompared ? 90 : 15;
  }
  if (isCompared) {
    if (!isGiven("--side")) match.side.clear();
    if (!isGiven("--against")) match.against.clear();
    if (!isGiven("--time")) match.time.clear();
  }
  if (!options.lineUp.empty()) options.scene = "line_up";
  if (options.scene.empty()) options.scene = options.headless || options.playsAtOnce ? "services" : scenes::splash;
  if (options.headless) match.watch = true;
  if (options.isPlayed() && !isGiven("--seed")) options.seed = std::random_device()();
}

}  // namespace

std::optional<Options> readOptions(std::span<char*> arguments) {
  Options options;
  for (std::size_t i = 0; i < arguments.size(); ++i) {
    const std::string_view name = arguments[i];
    if (const auto found = kSwitches.find(name); found != kSwitches.end()) {
      found->second(options);
      const bool hasWord = i + 1 < arguments.size() && !std::string_view(arguments[i + 1]).starts_with("--");
      if (name == "--clips" && hasWord) options.clip = arguments[++i];
      continue;
    }
    const auto found = kValues.find(name);
    if (found == kValues.end() || ++i == arguments.size() || !found->second(options, arguments[i])) return std::nullopt;
  }
  complete(options, arguments);
  return options;
}

}  // namespace app
