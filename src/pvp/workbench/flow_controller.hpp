#pragma once

#include <array>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/single.hpp"
#include "engine/ui/lists.hpp"
#include "pvp/workbench/player_data_for_cards.hpp"

/// The cards' builder on files, for developers: cards that rise and an eleven of them, without any server.
class FlowController : public engine::Single<FlowController> {
 public:
  /// Made at first use, over what the scene shows. What has not been saved waits in it.
  static void open();
  void CloseCustomTeamScreen() { object.hide(); }

  /// "all", "bats", "bowl", "allr" or "wicket".
  void ChangePanel(std::string_view panel);
  /// A card that rises is saved at once.
  void UpgradeCard();
  void ShowUpgradePopup(const std::string& playerName);

  /// Into the eleven with the card as it is now, or out of it.
  void AddRemoveCard(std::string playerName);
  /// The one selected man.
  void AssignCaptain();
  /// The two selected men bat in each other's place.
  void Swap();
  /// Eleven and cards.
  void save();

 private:
  using Text = engine::ui::Text;
  using Button = engine::ui::Button;

  void wake() override;
  void start() override;
  void Retrive();
  /// Nothing changes where his role is full.
  void SetPlayingXI(const PlayerDataForCards& card);
  int count(std::string_view role) const;
  bool hasRoomFor(const PlayerDataForCards& card) const;
  void select(const std::string& playerName);
  /// The eleven in both of its views.
  void GeneratePlayingXiCards();
  void refresh();
  bool SaveXi();
  bool SaveTeam();
  static void tellOfSaving(bool isSaved, const std::function<void()>& whenSaved);

  std::vector<PlayerDataForCards> allCards;
  /// In batting order. It keeps the cards as they came in, whatever becomes of them.
  std::vector<PlayerDataForCards> playingXi;
  /// Empty while there is none.
  std::string MyCaptain;
  /// At most two.
  std::vector<std::string> selected;
  /// Whose details show.
  std::string _globalSelected;

  // In the order of the panels.
  std::vector<Button*> tabs = widgets<Button>("tab");
  std::array<Text*, 5> PlayingXiTexts{&widget<Text>("allCards"), &widget<Text>("batsman"), &widget<Text>("bowler"),
                                      &widget<Text>("allRounder"), &widget<Text>("wicketKeeper")};
  engine::ui::Scroll& Panel = widget<engine::ui::Scroll>("rowParent");
  engine::ui::Widget& playingXiPanel = widget<engine::ui::Widget>("playingXiPanel");
  engine::ui::Widget& MainPanel = widget<engine::ui::Widget>("mainPanel");
  Button& captainButton = widget<Button>("captainButton");
  Button& swapButton = widget<Button>("swapButton");
  engine::ui::Widget& popup = widget<engine::ui::Widget>("details");
};
