#include "contests/contest_rows.hpp"

#include <array>
#include <utility>

#include "contests/cash_league_contest_handler.hpp"
#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(ContestInfoLeaderboardItemData)
ENGINE_COMPONENT(ZCLPrizePoolItem)

void ContestInfoLeaderboardItemData::Set(int rank, std::string_view name, int score) {
  constexpr std::array<const char*, 3> kShields{"icon/medalGold", "icon/medalSilver", "icon/medalBronze"};
  const bool isOwn = name == CashLeagueContestHandler::instance->profile().googleplayProfileName;
  dynamic_cast<engine::ui::Panel&>(object).setStyle(isOwn ? "rowOwn" : "row");
  const bool hasShield = rank >= 1 && rank <= 3;
  shieldImage.setShown(hasShield);
  rankText.setShown(!hasShield);
  if (hasShield) shieldImage.sprite = kShields[static_cast<std::size_t>(rank - 1)];
  rankText.text = rank == 0 ? "-" : std::to_string(rank);
  nameText.text = name;
  scoreText.text = std::to_string(score);
}

void ZCLPrizePoolItem::setUpPrizePoolItem(std::string_view rank, std::string_view prizeAmount) {
  set(engine::text::upper(rank), "₹" + std::string(prizeAmount));
}
void ZCLPrizePoolItem::set(std::string_view event, std::string_view points) {
  rankText.text = event;
  prizeAmountText.text = points;
}

void fillBoard(engine::Object& list, const CashLeagueLeaderboardData& board) {
  destroyChildren(list);
  for (const LeaderboardDataItem& row : board.leaderboardData)
    engine::build("contest_board_row", list)
        .component<ContestInfoLeaderboardItemData>()
        .Set(engine::text::toInt(row.rank).value_or(0), row.name, row.score);
}

void fillPrizes(engine::Object& list, const std::vector<std::string>& winningsPerRank) {
  destroyChildren(list);
  for (const std::string& row : winningsPerRank) {
    const auto [rank, prize] = splitAtColon(row);
    engine::build("contest_prize_row", list).component<ZCLPrizePoolItem>().setUpPrizePoolItem(rank, prize);
  }
}

std::pair<std::string, std::string> splitAtColon(const std::string& text) {
  const std::size_t colon = std::min(text.find(':'), text.size());
  return {text.substr(0, colon), text.substr(std::min(colon + 1, text.size()))};
}
