#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/forward.hpp"
#include "engine/component.hpp"
#include "engine/event.hpp"
#include "engine/ui/controls.hpp"
#include "shell/widgets/arrow_buttoned_object_selector.hpp"
#include "shell/widgets/widgets_below.hpp"

/// Chooses two sides, the user's and the opponent's, in two columns with arrows. In a realtime match each device
/// chooses only its own side.
class TeamSelectorUI : public engine::Component {
 public:
  using Action = std::function<void()>;
  using Teams = std::vector<std::shared_ptr<Team>>;

  /// Raised when the user has changed that column's side with an arrow.
  engine::Event<> yourTeamSelectAction, oppTeamSelectAction;

  /// Shows the columns. A default index without a side counts as 0. With `enableUniqueSelection`, the arrows skip the
  /// side in the other column.
  void Show(Teams teams, bool enableUniqueSelection, Action OnClickNext, Action OnClickBack, int yourDefaultIndex,
            int oppDefaultIndex, bool isMpMode = false, std::string_view yourNameMp = {},
            std::string_view oppNameMp = {}, const Action& yourTeamSelectionMP = {});
  void OnClickNextTeam(bool yourTeam) { step(yourTeam, true); }
  void OnClickPrevTeam(bool yourTeam) { step(yourTeam, false); }
  /// Shows the side that the other device has chosen, without the rules for the arrows.
  void SelectedOption(int i, bool player1) { column(player1).selector.SetSelected(i); }
  void DisableSelectionButtons();
  void SetDefault(bool reversed);
  void nextButtonSFX();
  void OnClickNext();
  void OnClickBack();

  int yourTeamIndex() const { return you.selector.Selected(); }
  int oppTeamIndex() const { return opponent.selector.Selected(); }
  std::string yourTeam() const { return idOf(you); }
  std::string oppTeam() const { return idOf(opponent); }

 private:
  struct Column {
    const engine::Object& side;
    engine::Event<>& selected;
    Image& flag = widgetBelow<Image>(side, "flag");
    Text& name = widgetBelow<Text>(side, "teamName");
    Text& fullName = widgetBelow<Text>(side, "fullName");
    Text& battingScore = widgetBelow<Text>(side, "battingScore");
    Text& bowlingScore = widgetBelow<Text>(side, "bowlingScore");
    Widget& nameImage = widgetBelow<Widget>(side, "playerLabel");
    Text& player = widgetBelow<Text>(side, "player");
    Button& next = widgetBelow<Button>(side, "nextTeam");
    Button& previous = widgetBelow<Button>(side, "previousTeam");
    ArrowButtonedObjectSelector<std::shared_ptr<Team>> selector{};
  };

  void disable() override;
  Column& column(bool yours) { return yours ? you : opponent; }
  std::string idOf(const Column& of) const;
  void step(bool yourTeam, bool next);
  void offer(bool yours);
  /// Makes sure that the columns have different sides: the other column changes, or skips this side.
  void keepApart(bool yours);
  static void showTeam(Column& in, const Team& team, bool byArrow);

  Column you{anchor("you"), yourTeamSelectAction};
  Column opponent{anchor("opponent"), oppTeamSelectAction};
  Button& next = widget<Button>("next");
  Button& back = widget<Button>("back");
  Widget& nativeAdObject = widget<Widget>("nativeAd");

  Teams inputTeams;
  Action onNext, onBack;
  int defaultYourIndex = 0;
  int defaultOppoIndex = 0;
  bool uniqueSelection = false;
  bool _isMpMode = false;
};
