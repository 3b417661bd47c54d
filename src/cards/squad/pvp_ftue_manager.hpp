#pragma once

#include <array>
#include <optional>
#include <string>

#include "cards/squad/custom_team_manager.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// Leads a new player to his first eleven and his first match. It lies over the squad screen, and exists only while the
/// player is led.
///
/// In each step the player can press only what the step needs: a tab, the cards, some places or a button. So he cannot
/// make an eleven that could not be saved. Each step that is done is stored together with the eleven as it was then. A
/// player who leaves continues with the first step that is not done.
class PvPFTUEManager : public engine::Single<PvPFTUEManager> {
 public:
  static bool isFtueRunning() { return bool(instance); }
  /// True if the current step does not let the player press this part of the squad screen.
  static bool isLocked(std::string_view part);
  /// Starts to lead the player on the squad screen, which must exist.
  static PvPFTUEManager& begin();

  /// In the order in which the player does them.
  enum Step {
    batsmanFTUE,
    bowlerFTUE,
    AllRounderFTUE,
    WicketKeeperFTUE,
    assignCaptainFTUE,
    reoderPlayerFTUE,
    removePlayerFTUE,
    saveTeamFTUE,
    playPVPFTUE
  };
  /// The preferences that tell which steps are done, in the order of `Step`.
  static constexpr std::array kSteps{"ftueBatsman",      "ftueBowler",        "ftueAllRounder",
                                     "ftueWicketKeeper", "ftueCaptainAssign", "ftueReorder",
                                     "ftuePlayerSwap",   "ftueSave",          "ftuePlay"};

  // The welcome, and the first cards.
  void showWelcome();
  void showBonus();
  void CloseBonusScreen();
  /// Asks whether to stop, when the player presses the back key.
  void askToQuit();
  void leave();

  // The steps, and the changes within them.
  void ChangeToBatsmanFilter();
  void EnableAllFirstCardBoolean() { firstBatsmanFTUE = true; }
  void DisableBatsmanFilterFTUE() { preset = nullptr; }
  void GetFirstCardFromCollection();
  void EnableAddMoreBatsmanPanel();
  void AddMoreBatsman();
  void AddBowlerToPlaygingXI();
  void AddBowler();
  void AddAllRounderToPlayingXI();
  void AddAllRounder();
  void AddWicketKeeperToPlayingXI();
  void AddWicketKeeper();
  void ShowPlayingXICompletePanel();
  void AssignCaptainFTUE();
  void ReorderFTUE();
  void EnableReorderButton();
  void PlayerRemoveFTUE();
  void ShowCurrentWK();
  void AddNewWicketKeeper();
  void ShowSaveFTUEButton();
  void HideSaveFTUEImages();
  void EnablePlayButtonOnPVP();
  void PvPFTUEComplete();
  /// Ends the leading and removes its screens.
  void DestroyFTUEScreens();

  // The unfinished eleven, stored in files of its player.
  void SaveDataForFTUE() const;
  static void WriteDataForSave(const Strategy& strategy, const CardCollection& cardsOfXI);
  /// Empty if the stored eleven is missing or damaged.
  static std::optional<Strategy> LoadTeamData();
  /// Loads the stored cards, if none have come from the server.
  static void LoadDataForCardCollection();
  static void DeleteTeamData();

 private:
  struct FTUEPresets;
  static const std::array<FTUEPresets, 18> transparentPresets;

  void wake() override;
  void update() override;
  void showCards();

  void follow(CustomTeamManager::Step done);
  void followList();
  void showFirstBatsman();
  void followEleven();
  void followSwap();
  void beginPick(Step pick, std::size_t shown);
  void keep(Step done) const;

  void showPreset(std::size_t shown);
  void pointAt(const engine::ui::Rect& target);
  const Widget& letThrough() const;
  const Button& tabOfStep() const;

  /// Empty until the player has agreed to be led.
  std::optional<Step> step;
  bool firstBatsmanFTUE = false;
  std::string keeperBefore;
  const FTUEPresets* preset = nullptr;

  Widget& infoScreen = widget<Widget>("infoScreen");
  Widget& bonusScreen = widget<Widget>("bonusScreen");
  Button& infoButton = widget<Button>("infoButton");
  Button& startButton = widget<Button>("startButton");

  Widget& overlay = widget<Widget>("overlay");
  Widget& hole = widget<Widget>("hole");
  Widget& pointer = widget<Widget>("pointer");
  Text& hint = widget<Text>("hint");
  Button& moreButton = widget<Button>("moreButton");
};
