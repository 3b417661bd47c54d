#include "modes/live/live_button_data.hpp"

#include "core/game_utility.hpp"
#include "engine/dates.hpp"
#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "modes/live/live_series_data.hpp"
#include "modes/match_card.hpp"
#include "shell/widgets/loopable_lists.hpp"
#include "shell/widgets/timer_ui.hpp"

ENGINE_COMPONENT(LiveEventButtonItem)
ENGINE_COMPONENT(LiveButtonData)

void LiveButtonData::showEarliestMatch() {
  const LiveSeriesData& live = *LiveSeriesData::instance;
  if (!live.isLiveEventFeatureActive) object.hide();
  if (!object.isShown()) return;
  const bool hasMatches = live.isEventsDataAvailable && !live.isAllmacthesExpired();
  const bool isOffline = !live.isEventsDataAvailable && !GameUtility::IsInternetAvailable();
  liveEventDataPanel.setShown(hasMatches);
  noInternetPopup.setShown(isOffline);
  NoMatchesAvialable.setShown(!hasMatches && !isOffline);
  if (hasMatches) setData(live.findMatchData());
}

void LiveButtonData::setData(const std::vector<Match_local>& matches) {
  if (dataObjects.empty()) {
    std::vector<engine::Object*> items;
    for (std::size_t i = 0; i < matches.size(); ++i) {
      items.push_back(&engine::build("live_preview", liveEventDataPanel));
      dataObjects.push_back(&items.back()->component<LiveEventButtonItem>());
    }
    if (items.size() > 1) liveEventDataPanel.component<LoopableListView>().generateView(items);
  }
  for (std::size_t i = 0; i < dataObjects.size() && i < matches.size(); ++i) dataObjects[i]->setData(matches[i]);
}

void LiveEventButtonItem::setData(const Match_local& match) {
  yourTeamFlag.sprite = flagOf(match.Team1);
  opponentTeamFlag.sprite = flagOf(match.Team2);
  yourTeamName.text = engine::text::upper(match.Team1);
  opponentTeamName.text = engine::text::upper(match.Team2);
  matchDate.text = engine::dates::format(match.StartDate, "dd-MM-yyyy");
  matchTitle.text = match.Name;
  showEventTimer(match);
}

void LiveEventButtonItem::showEventTimer(const Match_local& match) {
  endsInText.text = match.isAvailable() ? "ENDS IN :" : "UNLOCKS IN :";
  countdown.component<TimerUI>().refreshBreakTimeUI(
      LiveSeriesData::getEndsInTimeMatch(LiveSeriesData::instance->getTimeSinceLastRequest(), match), false);
}
