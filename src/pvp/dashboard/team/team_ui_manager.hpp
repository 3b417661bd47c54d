#pragma once

#include <string>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "pvp/dashboard/team/card_element.hpp"
#include "pvp/dashboard/team/team_draft.hpp"

/// The team builder behind "Batting order": the eleven by its roles, from there a role's cards, the captain, or batting
/// and then bowling order, and with that the saving. Until then nothing has changed.
class TeamUIManager : public engine::Single<TeamUIManager> {
 public:
  /// Made at first use, below the menu.
  static TeamUIManager& ensure();

  /// Leads back to the screen from which it was opened. Who has no eleven yet comes to the squad screen.
  void open();

  /// One step; from the eleven it asks, and leaves.
  void back();
  void chooseCaptain() { goTo(_CaptainSelectionPanel); }
  void showBattingOrder() { goTo(_BattingOrderBoardPanel); }
  void ShowBowlingOrderCard() { goTo(_BowlingOrderBoardPanel); }
  /// Takes the picked cards into the eleven.
  void onAddButtonClick();
  void teamUpdateCallFromBowlingOrderScreen();
  /// After the first eleven the home leads on to a match.
  static void FTUE();

 private:
  using Widget = engine::ui::Widget;

  void start() override;
  /// By a press.
  void goTo(const Widget& panel);
  void show(const Widget& panel);
  CardElement& board() const { return _PlayerScreen.component<CardElement>(); }
  void EnablePlayerSelectionListPanel(const std::string& role);
  void onBackFromPlayerScreen();
  void teamupdateCall();
  engine::Routine teamUpdateNotification();
  void HideAllPlayerScreen();

  TeamDraft draft;
  engine::Ref<engine::Object> openedFrom;

  engine::ui::Text& title = widget<engine::ui::Text>("title");
  Widget& _PlayerScreen = widget<Widget>("playerScreen");
  Widget& _PlayerSelectionListPanel = widget<Widget>("playerSelectionList");
  Widget& _CaptainSelectionPanel = widget<Widget>("captainSelection");
  Widget& _BattingOrderBoardPanel = widget<Widget>("battingOrderBoard");
  Widget& _BowlingOrderBoardPanel = widget<Widget>("bowlingOrderBoard");
};
