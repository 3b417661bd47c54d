#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/event.hpp"
#include "engine/ui/controls.hpp"
#include "shell/widgets/arrow_buttoned_object_selector.hpp"
#include "shell/widgets/widgets_below.hpp"

class Team;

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
    engine::ui::Image& flag = widgetBelow<engine::ui::Image>(side, "flag");
    engine::ui::Text& name = widgetBelow<engine::ui::Text>(side, "teamName");
    engine::ui::Text& fullName = widgetBelow<engine::ui::Text>(side, "fullName");
    engine::ui::Text& battingScore = widgetBelow<engine::ui::Text>(side, "battingScore");
    engine::ui::Text& bowlingScore = widgetBelow<engine::ui::Text>(side, "bowlingScore");
    engine::ui::Widget& nameImage = widgetBelow<engine::ui::Widget>(side, "playerLabel");
    engine::ui::Text& player = widgetBelow<engine::ui::Text>(side, "player");
    engine::ui::Button& next = widgetBelow<engine::ui::Button>(side, "nextTeam");
    engine::ui::Button& previous = widgetBelow<engine::ui::Button>(side, "previousTeam");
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
  engine::ui::Button& next = widget<engine::ui::Button>("next");
  engine::ui::Button& back = widget<engine::ui::Button>("back");
  engine::ui::Widget& nativeAdObject = widget<engine::ui::Widget>("nativeAd");

  Teams inputTeams;
  Action onNext, onBack;
  int defaultYourIndex = 0;
  int defaultOppoIndex = 0;
  bool uniqueSelection = false;
  bool _isMpMode = false;
};
