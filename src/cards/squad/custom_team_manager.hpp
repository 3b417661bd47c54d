#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "cards/squad/player_card_ui.hpp"
#include "cards/squad/player_stats_popup.hpp"
#include "cards/squad/playing_xi.hpp"
#include "cards/squad/playing_xi_card.hpp"
#include "engine/event.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"

/// The squad screen: the saved eleven, the editor in which the player makes an eleven of his cards, and the details of
/// a card. While he is changing an eleven, no answer from the server replaces it.
class CustomTeamManager : public engine::Single<CustomTeamManager> {
 public:
  /// Returns the screen, which is made at first use, below the menu.
  static CustomTeamManager& ensure();

  // The views, for `ActivateScreen`.
  static constexpr const char* kPlayingXI = "CureenPlayingXI";
  static constexpr const char* kEditSquad = "EditSquad";
  static constexpr const char* kDetails = "PopupScreen";
  /// The lists for `ChangePanel` are this one, "Batsman", "Bowler", "All Rounder" and "Wicket keeper".
  static constexpr const char* kAllCards = "All Cards";

  /// What the player has just done. `listBuilt` is also raised when new cards have come.
  enum class Step { listBuilt, added, removed, placeChosen, captainChosen, playersSwapped, saved, played };
  engine::Event<Step> stepDone;

  /// Shows the squad screen instead of the menu's current one.
  void open(std::string_view panelToLoad, std::string_view headerFilter);
  void Init(std::string_view panelToLoad, std::string_view headerFilter);
  void ActivateScreen(std::string_view screenToActivate);
  void editTeam() { ActivateScreen(kEditSquad); }
  void GoBackToMainMenu();

  // The cards.
  void ChangePanel(std::string_view panelName);
  /// Sorts by level, the highest first.
  static void SortCards(std::vector<Card>& all);
  const Button& tabOf(std::string_view panelName) const;
  void ShowPlayerStatsPopUp(const Card& card);
  void ShowCardsInfoPanel();
  void OpenBagStoreOnClick();
  /// Takes over a card as the server has it now.
  void UpdateCardCollection(const Card& card);
  std::vector<PlayerCardUI*> tiles() const { return rowParent.allBelow<PlayerCardUI>(); }

  // The eleven.
  const PlayingXI& playingXI() const { return eleven; }
  std::vector<PlayingXICard*> places() const { return editSquad.allBelow<PlayingXICard>(); }
  /// Adds the cricketer, or removes him if he is in the eleven. Places that were selected are no longer selected.
  void AddPlayerToThePlayingXI(std::string_view keyname);
  void AddRemoveCardFromPlayingXI(std::string_view keyname);
  /// Adds the cricketer without checking whether there is a place left for his role.
  void AddCardInPlayingXI(std::string_view keyname);
  void RemoveCardFromPlayginXI(std::string keyname);
  /// Selects the cricketer, or deselects him if he is selected.
  void SelectCard(std::string_view keyname);
  void DeSelectCard(std::string_view keyname);
  void AssignCaptain();
  void ReorderPlayers();
  void ResetPlayingXIList();
  void ResertPlayerListForcefully();
  /// Empties the editor only. The saved eleven stays as it is.
  void ClearPlayingXI();
  void SaveTeam();
  /// Saves the eleven. The player plays with it from now on, even if the server does not accept it.
  void SaveOrUpdatePlayingXI();
  static void ErrorAlert();
  void StartFakeMatch();

  // Update the parts of the screen that show the eleven, and the buttons that change it.
  void RefreshLoadedData();
  void RefreshCustomTeamHeaderCards();
  void CheckSaveButton();
  void CheckCaptainAndResetAndSwitchButton();
  void DisableCaptainButton() { captainButton.interactable = false; }
  void DisableSaveButton() { saveButton.interactable = false; }
  void EnablePvpPlayButton(bool enable) { playButton.interactable = enable; }

  // The first steps of a new player. `StartFTUE` runs once he has agreed to be led; the others show him what he may
  // press.
  void StartFTUE();
  void makeRoomForHint(bool isThere);
  /// Lets every card bounce whose cricketer is not in the eleven.
  void BounceAllCards();
  void StopBouncing();
  void EnableFTUEImageInAllCards();
  void HideFTUEImageFromAllCard();
  /// Null if the list is empty.
  PlayerCardUI* GetFirstCardInTheFilterList() const;
  void BouncePlayingXICardsForCaptainAssignment() { openPlaces({2}); }
  void BouncePlayingXICardsForPlayerSwap() { openPlaces({0, 1}); }
  void StopBoucingPlayingXICards();
  void DisableAddButtonFromParent() { openPlaces({}); }
  void GetCurrentWKInPlayingXI();

 private:
  void wake() override;
  void start() override;
  /// The cards may have changed while the player was looking for a match.
  void enable() override { takeNews(); }
  void showCardCounts(bool isShown);
  void LoadTeam();
  /// Takes over what the server has answered, or another player's squad after he has signed in.
  void takeNews();
  void changed(Step step);
  /// Lets the player press these places of the eleven, and locks all others.
  void openPlaces(std::initializer_list<std::size_t> open);
  void SetDataForCurrentPlayingXI();
  void TeamUpdateCallFromSaveButton();
  void ApiCallForTeamUpdate();
  void tellOfSaving();
  void close();
  void SendTeamCreationEvent(bool isSaved);

  PlayingXI eleven;
  std::string elevenOf;
  /// The selected cricketers, two at most, in the order in which they were chosen.
  std::vector<std::string> selected;
  std::string currentTab;
  // What has changed since the eleven was loaded or saved.
  bool isThereAnyChange = false, captainChange = false, battingOrderChange = false;

  Widget& currentPlayingXI = widget<Widget>("currentPlayingXI");
  Button& playButton = widget<Button>("playButton");

  Widget& editSquad = widget<Widget>("editSquad");
  std::vector<Button*> tabs = widgets<Button>("tab");
  Scroll& rowParent = widget<Scroll>("rowParent");
  Text& allCards = widget<Text>("allCards");
  Text& batsman = widget<Text>("batsman");
  Text& bowler = widget<Text>("bowler");
  Text& allRounder = widget<Text>("allRounder");
  Text& wicketKeeper = widget<Text>("wicketKeeper");
  Button& captainButton = widget<Button>("captainButton");
  Button& swapButton = widget<Button>("swapButton");
  Button& resetButton = widget<Button>("resetButton");
  Button& saveButton = widget<Button>("saveButton");

  Widget& details = widget<Widget>("details");
  Button& totalCard = widget<Button>("totalCard");
  Text& skill = widget<Text>("skill");
  Widget& infoPanel = widget<Widget>("infoPanel");
  /// In the order of the tabs.
  std::vector<Text*> cardCounts = widgets<Text>("cardCount");
};
