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

  Image& yourTeamFlag = widget<Image>("yourTeamFlag");
  Image& opponentTeamFlag = widget<Image>("opponentTeamFlag");
  Text& yourTeamName = widget<Text>("yourTeamName");
  Text& opponentTeamName = widget<Text>("opponentTeamName");
  Text& matchTitle = widget<Text>("matchTitle");
  Text& matchDate = widget<Text>("matchDate");
  Text& endsInText = widget<Text>("endsInText");
  engine::Object& countdown = anchor("countdown");
};

/// The main menu's button for the live events, which shows the next matches in turn.
class LiveButtonData : public engine::Single<LiveButtonData> {
 public:
  void showEarliestMatch();

 private:
  void start() override { showEarliestMatch(); }
  void setData(const std::vector<Match_local>& matches);

  Widget& liveEventDataPanel = widget<Widget>("liveEventDataPanel");
  Widget& NoMatchesAvialable = widget<Widget>("NoMatchesAvialable");
  Widget& noInternetPopup = widget<Widget>("noInternetPopup");
  /// The carousel's cards, one a match. The first schedule fixes their number.
  std::vector<LiveEventButtonItem*> dataObjects;
};
