#include "auction/room/stage_screen.hpp"

#include <array>
#include <string>

#include "auction/game_model.hpp"
#include "engine/at.hpp"
#include "engine/graphics/renderer.hpp"
#include "engine/text.hpp"
#include "presentation/ground/sign_painting.hpp"
#include "teams/all_team_data.hpp"

using engine::Pixel;
using engine::ui::Letters;

namespace VazAuction {

ENGINE_COMPONENT(StageScreen)

namespace {

constexpr int kWidth = 960, kHeight = 540, kTop = 84, kHeads = 36, kRow = 42;
constexpr Pixel kWhite{255, 255, 255, 255}, kPale{170, 190, 225, 255}, kGold{255, 200, 60, 255};

/// The right edges of the columns, in pixels.
constexpr std::array<int, 6> kColumns{330, 500, 600, 715, 835, 935};

void writeRow(engine::Texture& on, const std::array<std::string, 6>& cells, float top, float size, Pixel ink) {
  const Letters letters{"body", size, true, false};
  for (std::size_t i = 0; i < cells.size(); ++i)
    engine::write(on, cells[i], letters,
                  {static_cast<float>(kColumns[i]) - engine::letterSize(cells[i], letters).x, top}, ink);
}

}  // namespace

void StageScreen::ShowDetailsOnTv(const GameModel& model) {
  if (!picture) {
    picture = std::make_shared<engine::Texture>("auction screen", kWidth, kHeight);
    picture->repeats = false;
    object.component<engine::MeshRenderer>().ownMaterial().set("_BaseMap", picture);
  }
  picture->fill({9, 18, 52, 255});
  fill(*picture, {0, kHeight - kTop}, {kWidth, kTop}, {22, 52, 138, 255});
  fill(*picture, {0, kHeight - kTop - 4}, {kWidth, 4}, kGold);
  const DataHolder* const player = model.CurrentSelectedPlayer;
  writeIn(*picture, player ? engine::text::upper(player->PlayerName) : "THE AUCTION", {20, kHeight - kTop + 8},
          {kWidth - 40, kTop - 16}, kWhite);

  float top = kHeight - kTop - 8;
  writeRow(*picture, {"Cards", "Purse", "Squad", "Capped", "Uncapped", "Overseas"}, top, 24, kPale);
  top -= kHeads - 4;
  for (const Franchise& team : model.VazTeams) {
    const Mislenious tally = team.tally();
    const Pixel ink = team.code == model.MyTeam ? kGold : kWhite;
    drawFlag(*picture, AllTeamData::LoadSprite(team.code).name(), {20, top - 38}, {34, 36});
    engine::write(*picture, team.code, {"body", 34, true, false}, {70, top}, ink);
    writeRow(*picture,
             {std::to_string(team.RetainCard), inLakh(team.BalanceValue), std::to_string(tally.total),
              std::to_string(engine::at(tally.inLevel, CareerLevel::Capped)),
              std::to_string(engine::at(tally.inLevel, CareerLevel::Uncapped)), std::to_string(tally.overSeas())},
             top, 34, ink);
    top -= kRow - 1;
  }
}

}  // namespace VazAuction
