#include "cards/dashboard/pvp_leader_board_screen.hpp"

#include "cards/leagues/pvp_leader_board_profile.hpp"
#include "cards/pvp_apis_handler.hpp"
#include "core/game_utility.hpp"
#include "core/player/game_profile_manager.hpp"
#include "engine/preferences.hpp"
#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "shell/menu_screens.hpp"
#include "shell/no_internet_handler.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(PvPleaderBoardScreen, ACTIONS(GoToDashBoardScren))

namespace {

namespace preferences = engine::preferences;

std::string keyOf(std::string_view userId) { return "LeaderBoardData" + std::string(userId); }

LederboardElement entryOf(const PvpLeaderBoardElement& place) {
  return {.stars = place.stars,
          .rank = place.rank,
          .name = engine::text::withoutTags(place.name),
          .currentLeagueName = place.currentLeagueName};
}

}  // namespace

void PvPleaderBoardScreen::open() {
  if (!instance) engine::build("dashboard_leaderboard", MenuScreens::instance->object);
  instance->GoToLeaderBoardScreen();
}

void PvPleaderBoardScreen::GoToLeaderBoardScreen() {
  GameUtility::playButtonSound();
  MenuScreens::instance->ShowScreen(object);
  leaderBoardInfo = {};
  getLeaderBoard();
  checkInternet();
}

void PvPleaderBoardScreen::GoToDashBoardScren() {
  GameUtility::playButtonSound();
  MenuScreens::instance->goBack();
}

void PvPleaderBoardScreen::checkInternet() {
  if (const auto kept = engine::json::read<LeaderboardInfo>(preferences::getText(keyOf(user().userId)))) {
    leaderBoardInfo = *kept;
    getLeaderBoard();
    return LeaderBoardApi();
  }
  NoInternetHandler::NoInternetHandlerChoice(
      [this] {
        PvPApisHandler::instance->cover();
        LeaderBoardApi();
      },
      [this] { checkInternet(); }, [this] { GoToDashBoardScren(); }, "INTERNET ERROR", PvPApisHandler::kNoInternet,
      false);
}

void PvPleaderBoardScreen::LeaderBoardApi() {
  constexpr int kLimit = 20;
  const auto answered = [this, userId = std::string(user().userId)](const auto& board, const Status&) {
    if (board) return take(*board);
    if (preferences::has(keyOf(userId))) return;
    NoInternetHandler::NoResponseHandler(
        [this] {
          PvPApisHandler::instance->cover();
          LeaderBoardApi();
        },
        [this] { GoToDashBoardScren(); }, "Server not responding", "Unable to fetch LeaderBoard .");
  };
  run(PvPApisHandler::instance->getLeaderboard(kLimit, user().userId, user().accessToken, answered));
}

void PvPleaderBoardScreen::take(const PvpLeaderBoardData& board) {
  leaderBoardInfo = {.self = entryOf(board.self)};
  for (const PvpLeaderBoardElement& place : board.leaderboard) leaderBoardInfo.leaderboard.push_back(entryOf(place));
  if (!board.leaderboard.empty()) leaderBoardInfo.self.userId = user().userId;
  getLeaderBoard();
  preferences::set(keyOf(user().userId), engine::json::write(leaderBoardInfo));
}

void PvPleaderBoardScreen::getLeaderBoard() {
  const LederboardElement& own = leaderBoardInfo.self;
  const bool isPlaced = !own.userId.empty();
  auto& ownRow = selfProfile.component<PvpLeaderBoardProfile>();
  isPlaced ? ownRow.show(std::to_string(own.rank), own.name, own.stars) : ownRow.show("0", user().name, user().stars);
  destroyChildren(places);
  places.setPosition(0);
  for (const LederboardElement& place : leaderBoardInfo.leaderboard) {
    auto& row = engine::build("card_board_row", places).component<PvpLeaderBoardProfile>();
    row.show(std::to_string(place.rank), place.name, place.stars);
    row.RankShield(place.rank, true);
    if (isPlaced && place.rank == own.rank) row.markAsOwn();
  }
}
