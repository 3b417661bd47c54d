#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "modes/live/live_schedule.hpp"

/// One match in the preview on the main menu: sides, date, and the time until it begins or ends.
class LiveEventButtonItem : public engine::Component {
 public:
  void setData(const Match_local& match);

 private:
  void showEventTimer(const Match_local& match);

  engine::ui::Image& yourTeamFlag = widget<engine::ui::Image>("yourTeamFlag");
  engine::ui::Image& opponentTeamFlag = widget<engine::ui::Image>("opponentTeamFlag");
  engine::ui::Text& yourTeamName = widget<engine::ui::Text>("yourTeamName");
  engine::ui::Text& opponentTeamName = widget<engine::ui::Text>("opponentTeamName");
  engine::ui::Text& matchTitle = widget<engine::ui::Text>("matchTitle");
  engine::ui::Text& matchDate = widget<engine::ui::Text>("matchDate");
  engine::ui::Text& endsInText = widget<engine::ui::Text>("endsInText");
  engine::Object& countdown = anchor("countdown");
};

/// The main menu's button for the live events, which shows the next matches in turn.
class LiveButtonData : public engine::Single<LiveButtonData> {
 public:
  void showEarliestMatch();

 private:
  void start() override { showEarliestMatch(); }
  void setData(const std::vector<Match_local>& matches);

  engine::ui::Widget& liveEventDataPanel = widget<engine::ui::Widget>("liveEventDataPanel");
  engine::ui::Widget& NoMatchesAvialable = widget<engine::ui::Widget>("NoMatchesAvialable");
  engine::ui::Widget& noInternetPopup = widget<engine::ui::Widget>("noInternetPopup");
  /// The carousel's cards, one a match. The first schedule fixes their number.
  std::vector<LiveEventButtonItem*> dataObjects;
};
