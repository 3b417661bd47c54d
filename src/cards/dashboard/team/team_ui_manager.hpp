#pragma once

#include <string>

#include "cards/dashboard/team/card_element.hpp"
#include "cards/dashboard/team/team_draft.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// The team builder behind "Batting order". It begins with the eleven by roles, and leads from there to the cards of a
/// role, to the choice of the captain, or through the batting and bowling order to the button that saves. Nothing
/// changes before that.
class TeamUIManager : public engine::Single<TeamUIManager> {
 public:
  /// Returns the screen, which is made at first use, below the menu.
  static TeamUIManager& ensure();

  /// Opens the builder, which later returns to the current screen. A player who has no eleven yet gets to the squad
  /// screen instead.
  void open();

  /// Goes back one step. From the eleven it leaves the builder, after asking.
  void back();
  void chooseCaptain() { goTo(_CaptainSelectionPanel); }
  void showBattingOrder() { goTo(_BattingOrderBoardPanel); }
  void ShowBowlingOrderCard() { goTo(_BowlingOrderBoardPanel); }
  /// Puts the picked cards into the eleven.
  void onAddButtonClick();
  void teamUpdateCallFromBowlingOrderScreen();
  /// After the first eleven has been saved: makes the card mode's home lead on to a match.
  static void FTUE();

 private:
  void start() override;
  /// Answers a press: shows this panel.
  void goTo(const Widget& panel);
  void show(const Widget& panel);
  CardElement& board() const { return _PlayerScreen.component<CardElement>(); }
  void EnablePlayerSelectionListPanel(const std::string& role);
  void onBackFromPlayerScreen();
  void teamupdateCall();
  engine::Routine teamUpdateNotification();
  void HideAllPlayerScreen();

  TeamDraft draft;

  Text& title = widget<Text>("title");
  Widget& _PlayerScreen = widget<Widget>("playerScreen");
  Widget& _PlayerSelectionListPanel = widget<Widget>("playerSelectionList");
  Widget& _CaptainSelectionPanel = widget<Widget>("captainSelection");
  Widget& _BattingOrderBoardPanel = widget<Widget>("battingOrderBoard");
  Widget& _BowlingOrderBoardPanel = widget<Widget>("bowlingOrderBoard");
};
