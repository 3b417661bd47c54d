#include "presentation/stadium_score_board.hpp"

#include <algorithm>

#include "engine/graphics/lettering.hpp"
#include "engine/graphics/renderer.hpp"
#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "engine/ui/vector_art.hpp"
#include "fielding/player.hpp"
#include "match/player_data.hpp"
#include "match/team.hpp"
#include "teams/player_info.hpp"

using engine::Pixel;
using engine::Texture;
using engine::vec2;
using engine::ui::Letters;

ENGINE_COMPONENT(StadiumScoreBoard)

std::vector<StadiumScoreBoard*> StadiumScoreBoard::allBoards;

namespace {

constexpr int kWidth = 640, kHeight = 352;
constexpr Pixel kWhite{255, 255, 255, 255}, kPale{170, 190, 225, 255}, kGold{255, 200, 60, 255};

void fill(Texture& on, vec2 low, vec2 size, Pixel color) {
  for (int y = 0; y < static_cast<int>(size.y); ++y)
    for (int x = 0; x < static_cast<int>(size.x); ++x)
      on.setPixel(static_cast<int>(low.x) + x, static_cast<int>(low.y) + y, color);
}

void drawFlag(Texture& on, const std::string& name, vec2 low, int width, int height) {
  if (name.empty()) return;
  const engine::ui::Pixels flag = engine::ui::drawArt(name, width, height);
  for (int y = 0; y < flag.height; ++y)
    for (int x = 0; x < flag.width; ++x) {
      const std::uint32_t c = flag.rgba[static_cast<std::size_t>(y * flag.width + x)];
      if (c >> 24 < 128) continue;
      const auto part = [c](int shift) { return static_cast<std::uint8_t>(c >> shift); };
      on.setPixel(static_cast<int>(low.x) + x, static_cast<int>(low.y) + height - 1 - y,
                  {part(0), part(8), part(16), 255});
    }
}

void writeRight(Texture& on, std::string_view text, const Letters& letters, vec2 upperRight, Pixel color) {
  engine::write(on, text, letters, upperRight - vec2(engine::letterSize(text, letters).x, 0), color);
}

/// A name that is too long becomes smaller.
Letters fitted(std::string_view text, Letters letters, float width) {
  letters.size *= std::min(1.0f, width / std::max(1.0f, engine::letterSize(text, letters).x));
  return letters;
}

void setPlayer(StadiumScoreBoard::Side& side, const Player* player) {
  if (player) side.player = player->data->info->name;
}

/// Calls an operation of every screen that is in the scene.
void onAll(void (StadiumScoreBoard::*operation)()) {
  for (StadiumScoreBoard* board : StadiumScoreBoard::allBoards)
    if (board->object.isActive()) (board->*operation)();
}

}  // namespace

StadiumScoreBoard::StadiumScoreBoard() : screen(object.need("screen").component<engine::MeshRenderer>()) {}

void StadiumScoreBoard::wake() { allBoards.push_back(this); }
void StadiumScoreBoard::destroyed() { std::erase(allBoards, this); }

void StadiumScoreBoard::setScoreBoard(const Team& yourTeam, const Team& oppTeam, std::string_view yourScore,
                                      std::string_view oppScore, std::string_view yourOvers, std::string_view oppOvers,
                                      bool isBatting) {
  for (StadiumScoreBoard* board : allBoards)
    board->set(yourTeam, oppTeam, yourScore, oppScore, yourOvers, oppOvers, isBatting);
}

void StadiumScoreBoard::set(const Team& yourTeam, const Team& oppTeam, std::string_view yourScore,
                            std::string_view oppScore, std::string_view yourOvers, std::string_view oppOvers,
                            bool isBatting) {
  const auto put = [](Side& side, const Team& team, std::string_view score, std::string_view overs, bool bats) {
    side.flag = team.flag;
    side.name = team.displayName;
    side.score = score;
    side.overs = overs;
    side.status = bats ? "BATSMAN" : "BOWLER";
    setPlayer(side, bats ? team.currentBatsman.get() : team.currentBowler.get());
  };
  put(your, yourTeam, yourScore, yourOvers, isBatting);
  put(opp, oppTeam, oppScore, oppOvers, !isBatting);
  showsStatus = true;
}

void StadiumScoreBoard::DecisionScreenHawk() { onAll(&StadiumScoreBoard::ShowHawkEyeScreen); }
void StadiumScoreBoard::BlastHawk() { onAll(&StadiumScoreBoard::ShowBlastAnimation); }
void StadiumScoreBoard::DecisionPendingScreenHawk() { onAll(&StadiumScoreBoard::ShowDecisionAnimation); }
void StadiumScoreBoard::OutDecisionScreenHawk() { onAll(&StadiumScoreBoard::ShowOutAnimation); }
void StadiumScoreBoard::NotOutDecisionScreenHawk() { onAll(&StadiumScoreBoard::ShowNotOutAnimation); }
void StadiumScoreBoard::HideDecisionScreenHawk() { onAll(&StadiumScoreBoard::DisableHawkEyeElement); }

void StadiumScoreBoard::ShowOutAnimation() {
  runOut = true;
  blast = decisionPending = false;
}
void StadiumScoreBoard::ShowNotOutAnimation() {
  notRunOut = true;
  blast = decisionPending = false;
}
void StadiumScoreBoard::DisableHawkEyeElement() { bgHawk = blast = decisionPending = runOut = notRunOut = false; }

std::string_view StadiumScoreBoard::verdict() const {
  if (notRunOut) return "NOT OUT";
  if (runOut) return "OUT";
  if (decisionPending) return "DECISION PENDING";
  return bgHawk || blast ? "REVIEW" : "";
}

/// Painted anew when what it says has changed; a verdict flashes.
void StadiumScoreBoard::lateUpdate() {
  if (engine::headless()) return;
  std::string wanted(verdict());
  if (wanted.empty())
    for (const Side& side : {your, opp})
      wanted += side.flag + side.name + side.score + side.overs + side.player + (showsStatus ? side.status : "") + "|";
  shownFor = wanted == painted ? shownFor + engine::time::realDelta() : 0;
  const bool isDark = !verdict().empty() && shownFor < 1.2f && static_cast<int>(shownFor * 5) % 2 == 1;
  if (picture) screen.ownMaterial().set("_EmissionColor", engine::vec4(1, 1, 1, isDark ? 0.25f : 1.0f));
  if (wanted == painted) return;
  painted = wanted;
  paint();
}

void StadiumScoreBoard::paint() {
  if (!picture) {
    picture = std::make_shared<Texture>("big screen", kWidth, kHeight);
    picture->repeats = false;
    screen.ownMaterial().set("_BaseMap", picture);
  }
  const std::string_view word = verdict();
  if (word.empty()) {
    picture->fill({9, 18, 52, 255});
    fill(*picture, {0, kHeight / 2}, {kWidth, kHeight / 2}, {22, 52, 138, 255});
    fill(*picture, {0, kHeight / 2 - 2}, {kWidth, 4}, kGold);
    paintSide(your, kHeight - 14);
    paintSide(opp, kHeight / 2 - 14);
    return;
  }
  const bool isOut = word == "OUT";
  picture->fill(isOut ? Pixel{168, 20, 26, 255} : notRunOut ? Pixel{16, 122, 54, 255} : Pixel{12, 22, 62, 255});
  const Letters letters = fitted(word, {"display", 170, true, false}, kWidth - 60);
  const vec2 size = engine::letterSize(word, letters);
  engine::write(*picture, word, letters, {(kWidth - size.x) / 2, (kHeight + size.y) / 2}, kWhite);
}

void StadiumScoreBoard::paintSide(const Side& side, float top) {
  drawFlag(*picture, side.flag, {18, top - 76}, 108, 72);
  const std::string name = engine::text::upper(side.name);
  engine::write(*picture, name, fitted(name, {"display", 58, true, false}, side.score.empty() ? 480 : 250),
                {142, top - 4}, kWhite);
  writeRight(*picture, side.score, {"display", 84, true, false}, {kWidth - 18, top + 6}, kWhite);
  if (!side.overs.empty())
    writeRight(*picture, side.overs + " OV", {"body", 40, true, false}, {kWidth - 18, top - 92}, kPale);
  if (!showsStatus) return;
  engine::write(*picture, side.status, {"body", 30, true, false}, {18, top - 88}, kGold);
  engine::write(*picture, side.player, fitted(side.player, {"body", 44, true, false}, 330), {142, top - 92}, kWhite);
}
