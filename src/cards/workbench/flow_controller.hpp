#pragma once

#include <array>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "cards/workbench/player_data_for_cards.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"

/// A developer's screen that builds an eleven from cards and upgrades them. It works on files, without a server.
class FlowController : public engine::Single<FlowController> {
 public:
  /// Opens the screen over the current scene. It is made at first use, and keeps changes that are not saved yet.
  static void open();
  void CloseCustomTeamScreen() { object.hide(); }

  /// Shows the cards of "all", "bats", "bowl", "allr" or "wicket".
  void ChangePanel(std::string_view panel);
  /// Upgrades the card that is shown, and saves it at once.
  void UpgradeCard();
  void ShowUpgradePopup(const std::string& playerName);

  /// Adds a copy of the cricketer's card to the eleven, or removes it.
  void AddRemoveCard(std::string playerName);
  /// Makes the selected man the captain. Exactly one must be selected.
  void AssignCaptain();
  /// Swaps the two selected men in the batting order.
  void Swap();
  /// Saves the eleven and the cards.
  void save();

 private:
  void wake() override;
  void start() override;
  void Retrive();
  /// Adds the card to the eleven. Does nothing if its role is full.
  void SetPlayingXI(const PlayerDataForCards& card);
  int count(std::string_view role) const;
  bool hasRoomFor(const PlayerDataForCards& card) const;
  void select(const std::string& playerName);
  /// Shows the eleven in both of its views: the places, and the large cards.
  void GeneratePlayingXiCards();
  void refresh();
  bool SaveXi();
  bool SaveTeam();
  static void tellOfSaving(bool isSaved, const std::function<void()>& whenSaved);

  std::vector<PlayerDataForCards> allCards;
  /// In batting order. These are copies: a later upgrade of a card does not change them.
  std::vector<PlayerDataForCards> playingXi;
  /// Empty if there is no captain.
  std::string MyCaptain;
  /// Two at most.
  std::vector<std::string> selected;
  /// The cricketer whose details are shown.
  std::string _globalSelected;

  // One for each panel, in their order.
  std::vector<Button*> tabs = widgets<Button>("tab");
  std::array<Text*, 5> PlayingXiTexts{&widget<Text>("allCards"), &widget<Text>("batsman"), &widget<Text>("bowler"),
                                      &widget<Text>("allRounder"), &widget<Text>("wicketKeeper")};
  Scroll& Panel = widget<Scroll>("rowParent");
  Widget& playingXiPanel = widget<Widget>("playingXiPanel");
  Widget& MainPanel = widget<Widget>("mainPanel");
  Button& captainButton = widget<Button>("captainButton");
  Button& swapButton = widget<Button>("swapButton");
  Widget& popup = widget<Widget>("details");
};
