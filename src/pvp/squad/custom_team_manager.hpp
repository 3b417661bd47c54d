#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/event.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"
#include "pvp/squad/player_card_ui.hpp"
#include "pvp/squad/player_stats_popup.hpp"
#include "pvp/squad/playing_xi.hpp"
#include "pvp/squad/playing_xi_card.hpp"

/// The player's squad: the eleven as it is saved, the editor in which he makes one of his cards, and over it the
/// details of a card. An eleven that he is changing is his alone: whatever the server answers meanwhile, it stays.
class CustomTeamManager : public engine::Single<CustomTeamManager> {
 public:
  using Widget = engine::ui::Widget;
  using Text = engine::ui::Text;
  using Button = engine::ui::Button;

  /// Made at first use, below the menu.
  static CustomTeamManager& ensure();

  // What `ActivateScreen` shows.
  static constexpr const char* kPlayingXI = "CureenPlayingXI";
  static constexpr const char* kEditSquad = "EditSquad";
  static constexpr const char* kDetails = "PopupScreen";
  /// What `ChangePanel` lists; or "Batsman", "Bowler", "All Rounder", "Wicket keeper".
  static constexpr const char* kAllCards = "All Cards";

  /// What the player has just done; `listBuilt` also where new cards have come.
  enum class Step { listBuilt, added, removed, placeChosen, captainChosen, playersSwapped, saved, played };
  engine::Event<Step> stepDone;

  /// In place of the menu's screen before.
  void open(std::string_view panelToLoad, std::string_view headerFilter);
  void Init(std::string_view panelToLoad, std::string_view headerFilter);
  void ActivateScreen(std::string_view screenToActivate);
  void editTeam() { ActivateScreen(kEditSquad); }
  void GoBackToMainMenu();

  // The cards.
  void ChangePanel(std::string_view panelName);
  /// The best first.
  static void SortCards(std::vector<Card>& all);
  const Button& tabOf(std::string_view panelName) const;
  void ShowPlayerStatsPopUp(const Card& card);
  void ShowCardsInfoPanel();
  void OpenBagStoreOnClick();
  /// As the server has it now.
  void UpdateCardCollection(const Card& card);
  std::vector<PlayerCardUI*> tiles() const { return rowParent.allBelow<PlayerCardUI>(); }

  // The eleven.
  const PlayingXI& playingXI() const { return eleven; }
  std::vector<PlayingXICard*> places() const { return editSquad.allBelow<PlayingXICard>(); }
  /// Or takes him out again. He who chose places before must choose anew.
  void AddPlayerToThePlayingXI(std::string_view keyname);
  void AddRemoveCardFromPlayingXI(std::string_view keyname);
  /// Whether or not his role has a place left.
  void AddCardInPlayingXI(std::string_view keyname);
  void RemoveCardFromPlayginXI(std::string keyname);
  /// Or no longer, where it was.
  void SelectCard(std::string_view keyname);
  void DeSelectCard(std::string_view keyname);
  void AssignCaptain();
  void ReorderPlayers();
  void ResetPlayingXIList();
  void ResertPlayerListForcefully();
  /// Not a change of his: what is saved stays.
  void ClearPlayingXI();
  void SaveTeam();
  /// He plays with it from now on, whatever the server says to it.
  void SaveOrUpdatePlayingXI();
  static void ErrorAlert();
  void StartFakeMatch();

  // What shows the eleven and what can be done with it.
  void RefreshLoadedData();
  void RefreshCustomTeamHeaderCards();
  void CheckSaveButton();
  void CheckCaptainAndResetAndSwitchButton();
  void DisableCaptainButton() { captainButton.interactable = false; }
  void DisableSaveButton() { saveButton.interactable = false; }
  void EnablePvpPlayButton(bool enable) { playButton.interactable = enable; }

  // A newcomer's first steps, as `PvPFTUEManager` leads him: he accepts to be led, and then sees what he may press.
  void StartFTUE();
  void makeRoomForHint(bool isThere);
  /// All that are not in his eleven.
  void BounceAllCards();
  void StopBouncing();
  void EnableFTUEImageInAllCards();
  void HideFTUEImageFromAllCard();
  /// Null for an empty list.
  PlayerCardUI* GetFirstCardInTheFilterList() const;
  void BouncePlayingXICardsForCaptainAssignment();
  void BouncePlayingXICardsForPlayerSwap();
  void StopBoucingPlayingXICards();
  void DisableAddButtonFromParent();
  void GetCurrentWKInPlayingXI();

 private:
  void wake() override;
  void start() override;
  /// Much may have come while a match was looked for.
  void enable() override { takeNews(); }
  void LoadTeam();
  /// The server has answered, or another player has signed in.
  void takeNews();
  void changed(Step step);
  /// Of the eleven places, those two and no others.
  void openPlaces(std::initializer_list<std::size_t> open);
  void SetDataForCurrentPlayingXI();
  void TeamUpdateCallFromSaveButton();
  void ApiCallForTeamUpdate();
  void tellOfSaving();
  void close();
  void SendTeamCreationEvent(bool isSaved);

  PlayingXI eleven;
  std::string elevenOf;
  /// At most two, in the order in which they were chosen.
  std::vector<std::string> selected;
  std::string currentTab;
  // Since the eleven was loaded or saved.
  bool isThereAnyChange = false, captainChange = false, battingOrderChange = false;

  Widget& currentPlayingXI = widget<Widget>("currentPlayingXI");
  Button& playButton = widget<Button>("playButton");

  Widget& editSquad = widget<Widget>("editSquad");
  std::vector<Button*> tabs = widgets<Button>("tab");
  engine::ui::Scroll& rowParent = widget<engine::ui::Scroll>("rowParent");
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
  Widget& infoPanel = widget<Widget>("infoPanel");
  /// In the order of the tabs.
  std::vector<Text*> cardCounts = widgets<Text>("cardCount");
};
