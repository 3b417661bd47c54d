/*
 * Turns the running match into a log of records and back. The first record holds the version and
 * the set-up; each later one is a step with a summary, the new deliveries, the figures of players
 * that changed, and the present state of roles, course, field and innings. The same helpers serve
 * writing and reading, and since values are stored without marks, both ways must visit them in the
 * same order. Pointers to players travel as numbers. On a resume, restoreSetUp comes first, and
 * restorePlay follows once the players stand in their teams.
 */
#include "match/saved_match.hpp"

#include <algorithm>
#include <filesystem>
#include <map>
#include <ranges>

#include "ballplay/bowler_manager.hpp"
#include "core/build_settings.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"
#include "fielding/field_arrangement.hpp"
#include "fielding/field_manager.hpp"
#include "fielding/field_view.hpp"
#include "fielding/player.hpp"
#include "fielding/wicket_keeper_manager.hpp"
#include "match/ball_char.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/over_management.hpp"
#include "match/player_data.hpp"
#include "match/save_archive.hpp"
#include "match/team.hpp"
#include "match/umpire.hpp"
#include "match/weather_manager.hpp"
#include "teams/player_info.hpp"

using Kova::Core::Common::BallChar;
using Kova::Core::Common::PlayerData;

namespace {

std::filesystem::path pathOf(std::string_view key) {
  return engine::files::dataFolder() / ("match_" + engine::files::safeName(key) + ".log");
}

// --- The set-up: what no ball changes.

void squad(SaveArchive& archive, std::shared_ptr<Team>& team) {
  // Reading starts from a fresh team; whoever still holds the former pointer keeps the former
  // team.
  if (archive.isReading()) team = std::make_shared<Team>();
  Team& t = *team;
  // The keeper is a pointer, so its key name is saved and looked up again once the roster has been
  // read.
  std::string keeper = t.wickteKeeperInfo ? t.wickteKeeperInfo->keyName : "";
  archive(t.teamName, t.teamType, t.teamId, t.fullName, t.displayName, t.rosterPlayerInfos, t.bowlingOrder,
          t.captainIndex, t.preferredFieldArrangements, t.flag, t.smallFlag, t.rank, t.wins, t.losses, t.matches,
          t.keeperIndex, t.jerseyConfig, t.indexPos, keeper);
  if (!archive.isReading()) return;
  t.wickteKeeperInfo = t.getPlayerInfoFromKey(keeper);
  if (!t.rosterPlayerInfos.empty())
    t.captainPlayerInfo = t.rosterPlayerInfos.at(static_cast<std::size_t>(t.captainIndex));
}

/// The rules of the mode as they were. The table's record takes them, since others compare records by identity.
void rules(SaveArchive& archive, std::shared_ptr<GameMode>& mode) {
  std::string name, fields;
  if (!archive.isReading()) {
    auto value = *engine::json::parse(engine::json::write(*mode));
    // These entries are taken out of the text, so a save carries no values of its own for them.
    for (const auto* kept : {"maxOversPerBowler", "defaultOverIndex", "allowedModes", "defaultModeIndex",
                             "followOnRuns", "enableDls", "bowlingSequenceArray", "cutsceneConfig"})
      value.erase(kept);
    name = mode->name;
    fields = value.write();
  }
  archive(name, fields);
  if (!archive.isReading()) return;
  mode = GameMode::fromName(name);
  engine::json::read(*mode, fields);
}

void setUp(SaveArchive& archive, Match& m) {
  squad(archive, m.yourTeam);
  squad(archive, m.opponentTeam);
  rules(archive, m.gameMode);
  archive(m.difficulty, m.noOfOvers, m.overLimitPerBowler, m.followOnRuns, m.matchUniqueKey, m.SelectedStadiumInMatch,
          m.stadiumPitchCondition, m.stadiumMatchCondition, m.TimeOfMatch, m.weatherProbability, m.isPVPMatch,
          m.tossWon, m.userBatsFirst, m.wicketsLost, m.fakeData, m.seed);
  // Taken from the pitch table by name in both directions, so a changed table also applies to a
  // resumed match.
  m.stadiumPitchCondition.ballSpeedFactor = PitchType::getPitch(m.stadiumPitchCondition.name).ballSpeedFactor;
}

// --- The course: what may change with every ball, and is small.

void course(SaveArchive& archive, Match& m) {
  Umpire& umpire = *Umpire::ump;
  // noOfOvers stands in the set-up too. The set-up keeps its value from the first write; the one
  // here is read later and therefore wins.
  archive(m.target, m.noOfOvers, m.powers, m.HasCaptainReactionsShownOnce, m.selectedFieldingType,
          m.currentFeildArrangement, m.reducedOverDLS, m.team1_DLS_Resources, m.currentControl, m.oversToSimulate,
          m.countableBallsToSimulate, umpire.fourFrequencyR, umpire.sixFrequencyR, umpire.drsUser.reviewsLeft,
          umpire.drsAI.reviewsLeft);
  // From here on, values are stored only for managers that exist. The same managers must exist
  // when the step is read, or all that follows would be read from the wrong position.
  if (WeatherManager::instance) {
    WeatherManager& weather = *WeatherManager::instance;
    archive(weather.weatherDisturbance, weather.matchModified, weather.reducedOversDLS);
  }
  if (WicketKeeperManager::wkm) archive(WicketKeeperManager::wkm->swapBatsmenCrossedInRunout);
  if (BowlerManager::bm) archive(BowlerManager::bm->bowlingSide);
}

/// The field that the user has arranged by hand.
void manualField(SaveArchive& archive, Match& m) {
  struct Place {
    engine::vec3 position;
    PositionName name;
  };
  std::vector<Place> places;
  if (m.manualFieldArrangement)
    for (const auto& place : m.manualFieldArrangement->fieldPositions)
      places.push_back({place->position, place->positionName});
  archive(places);
  // An empty list means that no field was arranged by hand, so the arrangements stay as they are.
  if (!archive.isReading() || places.empty() || FieldManager::fm->fieldArrangements.empty()) return;
  // The last arrangement is the one that chooseField activates for a manual field, so the saved
  // places go into it.
  m.manualFieldArrangement = FieldManager::fm->fieldArrangements.back();
  const auto& own = m.manualFieldArrangement->fieldPositions;
  for (std::size_t i = 0; i < std::min(own.size(), places.size()); ++i) {
    own[i]->SetPosition(places[i].position);
    own[i]->positionName = places[i].name;
  }
}

/// Puts the saved arrangement into force.
void chooseField(const Match& match) {
  FieldManager& field = *FieldManager::fm;
  const int last = static_cast<int>(field.fieldArrangements.size()) - 1;
  // With six arrangements `last` is 5: a saved index of 9 becomes 5, and -1 becomes 0.
  field.activeIndex =
      match.selectedFieldingType == FieldingType::Manual ? last : std::clamp(match.currentFeildArrangement, 0, last);
  if (FieldView::instance) FieldView::instance->arrangementIndex = match.currentFeildArrangement;
}

// --- Players are written as numbers: 0 to 10 for the user's side, 11 to 21 for the opponent's, -1 for nobody.

Player* playerAt(int number) {
  // Number 14 is the opponent's player at index 3, as 14 % 11 is 3. A number beyond the roster
  // throws.
  if (number < 0) return nullptr;
  const Team& team = number < 11 ? *Match::mmd->yourTeam : *Match::mmd->opponentTeam;
  return team.rosterPlayers.at(static_cast<std::size_t>(number % 11));
}

// Tries the user's side first and gives -1 when nobody passes the test. Both teams need eleven
// roster entries, though an entry may be null.
template <class Test>
int firstNumber(Test test) {
  for (int number = 0; number < 22; ++number)
    if (const Player* player = playerAt(number); player && test(*player)) return number;
  return -1;
}
int numberOf(const PlayerData* data) {
  return data ? firstNumber([data](const Player& player) { return player.data.get() == data; }) : -1;
}
PlayerData* dataAt(int number) {
  const Player* player = playerAt(number);
  return player ? player->data.get() : nullptr;
}

void roles(SaveArchive& archive, Team& team) {
  // The order of these places is their order in the record. An empty place is written as -1 and
  // comes back as null.
  for (auto* place : {&team.previousBatsman, &team.currentBatsman, &team.runner, &team.justCameToPitch,
                      &team.dismissedPlayer, &team.currentBowler, &team.wicketKeeper}) {
    int number = *place ? numberOf((*place)->data.get()) : -1;
    archive(number);
    if (archive.isReading()) *place = playerAt(number);
  }
  archive(team.currentBowlerIndex, team.substituteBowlerIndex, team.currentIndex_EJ);
}

void figures(SaveArchive& archive, Player& player) {
  PlayerData& data = *player.data;
  // currentData points to one of the two innings' figures. Only which one is saved, and the
  // pointer is set again after both have been read. Null counts as the first.
  bool second = data.currentData && data.currentData == data.inningPairData[1];
  archive(data.playerRole, data.power, data.power1, data.currentConfidence, player.hasCelebrated50,
          player.hasCelebrated100, second, data.inningPairData[0], data.inningPairData[1]);
  if (archive.isReading()) data.currentData = data.inningPairData[second];
}

// --- Innings and deliveries

void state(SaveArchive& archive, Innings& innings) {
  // The innings must already have a current over, on reading as well; restorePlay opens one before
  // it calls this.
  Over& over = *innings.overManager->currentOver;
  int bowler = over.bowledBy ? numberOf(over.bowledBy->data.get()) : -1;
  archive(innings.isComplete, innings.declaredInnings, innings.ballCount, innings.ballCountForFour,
          innings.ballCountForSix, innings.wicketCelebrationCount, innings.inningsJustStarted, innings.wicketsFallen,
          innings.ballEndedAtGameplayCam, over.powerPlayType, bowler, *innings.overManager);
  if (archive.isReading()) over.bowledBy = playerAt(bowler);
}

/// A delivery with its place in the match and the players it belongs to.
struct Delivery {
  int innings = 0;
  int over = 0;
  Over::PowerPlayType powerPlay{};
  int striker = -1, bowler = -1, batsman = -1, outPlayer = -1, fieldedBy = -1;
  std::shared_ptr<BallChar> ball;
  FIELDS(innings, over, powerPlay, striker, bowler, batsman, outPlayer, fieldedBy, ball)
};

// Finds the player whose figures hold this very ball object, or -1. The search runs from the back,
// where the newest deliveries stand.
int strikerOf(const std::shared_ptr<BallChar>& ball, int innings) {
  return firstNumber([&](const Player& player) {
    const auto figures = player.data->getData(innings);
    return figures && std::ranges::find(figures->deliveriesPlayed.rbegin(), figures->deliveriesPlayed.rend(), ball) !=
                          figures->deliveriesPlayed.rend();
  });
}

/// All deliveries of the match after the first `skip`.
std::vector<Delivery> deliveriesAfter(std::size_t skip) {
  std::vector<Delivery> found;
  for (const auto& innings : Match::mmd->allInnings) {
    if (!innings || !innings->isStarted) continue;
    for (const auto& over : innings->overManager->overs) {
      // With skip 8 and overs of 6, 6 and 3 balls, the first over is passed whole and leaves 2;
      // the second then gives its last four balls and the third all three, seven in total.
      if (skip >= over->balls.size()) {
        skip -= over->balls.size();
        continue;
      }
      for (; skip < over->balls.size(); ++skip) {
        const auto& ball = over->balls[skip];
        found.push_back({innings->inningIndex, over->overNo, over->powerPlayType, strikerOf(ball, innings->inningIndex),
                         numberOf(ball->bowler), numberOf(ball->batsman), numberOf(ball->outPlayer),
                         numberOf(ball->fieldedBy), ball});
      }
      // The loop has run skip up to the size of this over; without the reset, balls of the next
      // overs would be left out.
      skip = 0;
    }
  }
  return found;
}

// Adds overs until there are `number` of them, each linked to the one before, and returns the
// newest. Deliveries must therefore arrive in the order in which they were bowled.
Over& overOf(OverManagement& scorer, int number) {
  while (static_cast<int>(scorer.overs.size()) < number) {
    auto over = std::make_shared<Over>();
    over->previousOver = scorer.currentOver;
    over->overNo = static_cast<int>(scorer.overs.size()) + 1;
    scorer.currentOver = over;
    scorer.overs.push_back(std::move(over));
  }
  return *scorer.currentOver;
}

/// The one to which the ball after the last belongs.
void openNextOver(OverManagement& scorer) {
  const Over* last = scorer.currentOver.get();
  // isCompleted counts as 0 or 1: after a completed over 6 this asks for over 7, otherwise for
  // over 6 again. An innings without overs gets its first.
  overOf(scorer, last ? last->overNo + last->isCompleted() : 1);
}

// Enters one ball wherever the match refers to it: its over, the fallen wickets, and the figures
// of striker, bowler and dismissed player. All of them share the one ball object, which strikerOf
// relies on when it compares pointers.
void putBack(const Delivery& delivery) {
  const auto& ball = delivery.ball;
  OverManagement& scorer = *Match::mmd->allInnings.at(static_cast<std::size_t>(delivery.innings))->overManager;
  Over& over = overOf(scorer, delivery.over);
  over.powerPlayType = delivery.powerPlay;
  over.bowledBy = playerAt(delivery.bowler);
  over.balls.push_back(ball);
  scorer.lastBall = ball;
  if (ball->isWicket) scorer.fowDeliveries.push_back(ball);

  // The ball's own links to players are set from the numbers, which mean the same player as long
  // as the roster order is unchanged.
  ball->bowler = dataAt(delivery.bowler);
  ball->batsman = dataAt(delivery.batsman);
  ball->outPlayer = dataAt(delivery.outPlayer);
  ball->fieldedBy = dataAt(delivery.fieldedBy);
  if (const PlayerData* striker = dataAt(delivery.striker))
    striker->getData(delivery.innings)->deliveriesPlayed.push_back(ball);
  if (ball->bowler) ball->bowler->getData(delivery.innings)->deliveriesBowled.push_back(ball);
  if (ball->isWicket && ball->outPlayer) ball->outPlayer->getData(delivery.innings)->deliveryWhichGotUOut = ball;
}

}  // namespace

SavedMatch::SavedMatch(std::string_view name) : key(name), log_(pathOf(name)) {}

bool SavedMatch::exists(std::string_view key) { return engine::files::exists(pathOf(key)); }

std::string SavedMatch::version() const {
  std::string version;
  // Set-up and first step are written together, so a file with fewer than two records counts as no
  // save. The version heads the first record and can be read without the rest.
  if (log_.records().size() > 1) SaveArchive(log_.records().front())(version);
  return version;
}

std::vector<std::string> SavedMatch::summary() const {
  std::vector<std::string> texts;
  // The summary is the first value of each step, so the newest one is found without reading the
  // match.
  if (log_.records().size() > 1) SaveArchive(log_.records().back())(texts);
  return texts;
}

void SavedMatch::write(const std::vector<std::string>& summary) {
  Match& match = *Match::mmd;
  SaveArchive step;
  auto texts = summary;
  auto balls = deliveriesAfter(ballsWritten_);
  std::map<int, std::string> changed;
  for (int number = 0; number < 22; ++number) {
    SaveArchive player;
    figures(player, *playerAt(number));
    // The figures are compared as text with what was last written, and only differing ones enter
    // the step. The texts start out empty, so the first step holds all 22 players, which
    // restorePlay needs.
    auto& last = players_[static_cast<std::size_t>(number)];
    if (auto now = player.take(); now != last) changed[number] = last = std::move(now);
  }
  int current = match.currentInnings->inningIndex;
  // restorePlay reads these four values from every step, so they must stay at its head, in this
  // order.
  step(texts, balls, changed, current);
  roles(step, *match.yourTeam);
  roles(step, *match.opponentTeam);
  course(step, match);
  manualField(step, match);
  // Earlier innings are written again in full with each step, because only the last step is read
  // for them.
  for (int i = 0; i <= current; ++i) state(step, *match.allInnings[static_cast<std::size_t>(i)]);
  ballsWritten_ += balls.size();

  if (begun_) {
    log_.append(step.take());
    return;
  }
  SaveArchive first;
  std::string version = BuildSettings::get().appVersion;
  first(version);
  setUp(first, match);
  begun_ = log_.restart({first.take(), step.take()});
}

void SavedMatch::restoreSetUp() {
  SaveArchive archive(log_.records().at(0));
  std::string version;
  // The version is not used here, but it must be read to reach the set-up behind it.
  archive(version);
  setUp(archive, *Match::mmd);
}

void SavedMatch::restorePlay() {
  Match& match = *Match::mmd;
  // Everything below adds to innings and figures, so both must start out blank.
  match.buildInnings();
  for (const auto& team : {match.yourTeam, match.opponentTeam}) team->resetAllData();

  // Deliveries and players add up over all steps; the rest is as the last one has it.
  std::vector<Delivery> balls;
  SaveArchive last;
  int current = 0;
  for (const std::string& record : log_.records() | std::views::drop(1)) {
    // The archive only views the record's text, so the log's records must stay unchanged until the
    // last value has been read.
    last = SaveArchive(record);
    std::vector<std::string> summary;
    std::vector<Delivery> added;
    std::map<int, std::string> changed;
    // Only the head of each step is read here. After the loop, `last` stands just behind the head
    // of the newest step, where roles, course, field and innings follow.
    last(summary, added, changed, current);
    std::ranges::move(added, std::back_inserter(balls));
    // A later step replaces the player's earlier text, so the newest figures remain. They also
    // serve the next write as its base for comparison.
    for (auto& [number, text] : changed) players_.at(static_cast<std::size_t>(number)) = std::move(text);
  }

  // Players first: the deliveries go into their figures.
  for (int number = 0; number < 22; ++number) {
    SaveArchive player(players_[static_cast<std::size_t>(number)]);
    figures(player, *playerAt(number));
  }
  for (const Delivery& ball : balls) putBack(ball);
  // From here the reads follow the order in which `write` stored the values.
  roles(last, *match.yourTeam);
  roles(last, *match.opponentTeam);
  course(last, match);
  manualField(last, match);
  // Reads nothing from the archive, but needs the fielding type from course and the places from
  // manualField.
  chooseField(match);
  for (int i = 0; i <= current; ++i) {
    Innings& innings = *match.allInnings.at(static_cast<std::size_t>(i));
    innings.isStarted = true;
    // The deliveries have already rebuilt the overs. State needs the over in progress to exist,
    // since it puts the bowler and the power play into it.
    openNextOver(*innings.overManager);
    state(last, innings);
  }
  match.currentInnings = match.allInnings.at(static_cast<std::size_t>(current));
  // The next write then adds only deliveries bowled after the resume, and appends to the log
  // instead of starting it anew.
  ballsWritten_ = balls.size();
  begun_ = true;
}
