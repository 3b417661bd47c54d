#include "modes/tour/custom_tour_dashboard.hpp"

#include <fmt/format.h>

#include "core/dialogs/notification_message.hpp"
#include "engine/text.hpp"
#include "match/match.hpp"
#include "modes/match_card.hpp"
#include "modes/tour/custom_tour_manager.hpp"
#include "modes/tour/custom_tour_ui.hpp"
#include "teams/all_team_data.hpp"
#include "teams/team.hpp"

ENGINE_COMPONENT(CustomSeriesItem, ACTIONS(OnClickInfo))
ENGINE_COMPONENT(CustomTourDashboard)

namespace {

struct Standing {
  std::string outcome;
  const char* status;
  const char* look;
};

Standing standingOf(const CustomSeries& cs, const std::string& yours, const std::string& theirs) {
  if (!cs.isCompleted)
    return {fmt::format("TOTAL MATCHES : {}", cs.totalMatches), cs.isLocked ? "LOCKED" : "PLAY",
            cs.isLocked ? "stateLocked" : "stateOpen"};
  if (cs.isSeriestTie) return {"<b>SERIES DRAWN</b>", "COMPLETE", "stateTied"};
  return {fmt::format("<b>{} WON THE SERIES</b>", cs.isSeriestWon ? yours : theirs), "COMPLETE",
          cs.isSeriestWon ? "stateWon" : "stateLost"};
}

}  // namespace

void CustomSeriesItem::setTexts(std::string_view yourTeam, std::string_view oppoTeam, const CustomSeries& cs) {
  const std::string yours = engine::text::upper(yourTeam), theirs = engine::text::upper(oppoTeam);
  const Standing standing = standingOf(cs, yours, theirs);
  seriesName.text = cs.title();
  trophy.sprite = CustomTourManager::getTrophyImage(cs);
  trophy.grey = cs.isCompleted && !cs.isSeriestWon;
  totalMatches.text = standing.outcome;
  seriesStatus.text = fmt::format("{} {} : {} {}", yours, cs.matchesWon, cs.matchesLose, theirs);
  Txt_reward.text = cs.isCompleted ? "YOU WON" : "WIN UP TO";
  Txt_tickets.text = fmt::format("x{}", CustomTourManager::rewardOf(cs));
  rewardRow.setShown(cs.canBeWon() && (!cs.isAbandoned || cs.isPaidEarly));
  info.setShown(!cs.isLocked);
  Txt_status.text = standing.status;
  Txt_status.setStyle(standing.look);
  button.selected = !cs.isLocked && !cs.isCompleted;
  const bool isLost = cs.isCompleted && !cs.isSeriestWon && !cs.isSeriestTie;
  trophy.opacity = cs.isLocked || isLost ? 0.4f : 1;
}

void CustomSeriesItem::OnClickInfo() { CustomTourUI::instance->ShowTicketCalculationInfoPanel(Txt_tickets.text); }

void CustomTourDashboard::wake() {
  for (std::size_t i = 0; i < series.size(); ++i) series[i]->pressed.join(*this, [this, i] { onClickSeries(i); });
}

void CustomTourDashboard::showDashboard() {
  const CustomTour& tour = tours().customTour;
  newtourButton.setShown(tour.isCompleted);
  deleteTourButton.setShown(!tour.isCompleted);
  tours().takeSides(false);
  yourteamFlag.sprite = flagOf(tour.yourTeam);
  oppoteamFlag.sprite = flagOf(tour.oppTeam);
  yourteamName.text = Match::mmd->yourTeam->fullName;
  oppoteamName.text = Match::mmd->opponentTeam->fullName;
  for (std::size_t i = 0; i < series.size(); ++i) {
    const bool isPlayed = i < tour.customSeries.size() && tour.customSeries[i]->totalMatches > 0;
    series[i]->setShown(isPlayed);
    if (isPlayed) series[i]->get<CustomSeriesItem>()->setTexts(tour.yourTeam, tour.oppTeam, *tour.customSeries[i]);
  }
}

void CustomTourDashboard::onClickSeries(std::size_t index) {
  const auto chosen = tours().customTour.customSeries.at(index);
  if (chosen->isLocked) {
    const auto before = tours().seriesBefore(*chosen);
    const std::string name = before ? before->title() + " Series" : "";
    return NotificationMessage::tell(fmt::format("You must complete {} to unlock {} Series!", name, chosen->title()));
  }
  tours().openSeries(chosen);
  if (chosen->matchSetupCompleted)
    CustomTourUI::instance->loadMatchSelection();
  else
    CustomTourUI::instance->loadmatchSettings();
}
