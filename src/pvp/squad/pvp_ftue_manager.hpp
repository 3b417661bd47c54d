#pragma once

#include <array>
#include <optional>
#include <string>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "pvp/squad/custom_team_manager.hpp"

/// Leads a newcomer to his first eleven and his first match, over the squad screen, and lives for as long as he is led.
///
/// Each step lets through only what it takes, a tab, the cards, his places or a button, so that no eleven comes about
/// that cannot be saved. What he has done is kept with his men as they stood then: whoever leaves comes back to the
/// first step that is not done.
class PvPFTUEManager : public engine::Single<PvPFTUEManager> {
 public:
  static bool isFtueRunning() { return bool(instance); }
  /// A part of the squad screen that his step does not take.
  static bool isLocked(std::string_view part);
  /// From now on, on the squad screen that is shown.
  static PvPFTUEManager& begin();

  /// In their order.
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
  /// As they are kept.
  static constexpr std::array kSteps{"ftueBatsman",      "ftueBowler",        "ftueAllRounder",
                                     "ftueWicketKeeper", "ftueCaptainAssign", "ftueReorder",
                                     "ftuePlayerSwap",   "ftueSave",          "ftuePlay"};

  // The welcome, and the cards that he begins with.
  void showWelcome();
  void showBonus();
  void CloseBonusScreen();
  /// The back key while he is led.
  void askToQuit();
  void leave();

  // The steps, and what changes within them.
  void ChangeToBatsmanFilter();
  void EnableAllFirstCardBoolean() { firstBatsmanFTUE = true; }
  void DisableBatsmanFilterFTUE();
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
  /// Nobody is led any more.
  void DestroyFTUEScreens();

  // His unfinished eleven, in files of his own.
  void SaveDataForFTUE() const;
  static void WriteDataForSave(const Strategy& strategy, const CardCollection& cardsOfXI);
  /// None where it is lost.
  static std::optional<Strategy> LoadTeamData();
  /// Only where none have come from the server.
  static void LoadDataForCardCollection();
  static void DeleteTeamData();

 private:
  using Widget = engine::ui::Widget;
  using Button = engine::ui::Button;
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

  /// None before he accepts.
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
  engine::ui::Text& hint = widget<engine::ui::Text>("hint");
  Button& moreButton = widget<Button>("moreButton");
};
