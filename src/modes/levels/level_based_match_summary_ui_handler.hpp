#pragma once

#include <vector>

#include "engine/json.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

class MatchSummary;
struct BagKind;
struct LBQuickMatchResultResponse;

/// The summary after a level: its trophies, its chest, and the way to the next level. A won level is sent to the game's
/// server, and counts once the server has accepted it.
class LevelBasedMatchSummaryUIHandler : public engine::Single<LevelBasedMatchSummaryUIHandler> {
 public:
  static void openOver(MatchSummary& summary);

  // What the chest has brought.
  int coinsAwarded = 0;
  int ticketsAwarded = 0;

  void ShowNextLevelObjective();
  void PlayNextMatch();
  void ReplayMatch();
  void leave();
  void closeBag() { chestRewardPanel.hide(); }

 private:
  void wake() override;
  void SetDataForMatchSummary();
  void SetObjectives();
  void showTrophies();

  void postResult();
  void sendResult();
  using Step = void (LevelBasedMatchSummaryUIHandler::*)();
  /// Asks whether to try a failed request again, which calls `again`. If the player declines or has no try left,
  /// `givenUp` is called.
  void offerRetry(const char* question, const char* farewell, Step again, Step givenUp = nullptr);
  void takeReward(const LBQuickMatchResultResponse& response);
  void reportChest() const;
  void showBag(const BagKind& bag, const engine::json::Value& cards);
  /// Opens the bag that the level has brought, after the player has seen the result, or when leaving at the latest.
  /// False if there is no bag or it was opened before.
  bool openBag();
  void ShowLbModeReward(const LBQuickMatchResultResponse& response);

  Widget& view = widget<Widget>("levelSummary");
  Button& mapButton = widget<Button>("map");
  Image& resultTitle = widget<Image>("levelResultTitle");
  Text& levelName = widget<Text>("levelName");
  std::vector<Image*> trophiesImage = widgets<Image>("trophyWon");
  Text& lbMatchSummaryText = widget<Text>("levelSummaryText");
  Widget& chestReward = widget<Widget>("chestReward");
  Image& chestImage = widget<Image>("chestImage");
  /// Shows the opened bag of a golden chest, with its cards.
  Widget& chestRewardPanel = widget<Widget>("chestRewardPanel");
  Image& bagImage = widget<Image>("bagImage");
  Text& bagName = widget<Text>("bagName");
  Widget& unlockedCardContainer = widget<Widget>("unlockedCardContainer");
  bool isBagUnseen = false;
  Widget& nextMatchButton = widget<Widget>("next");
  Image& energyImage = widget<Image>("levelEnergy");
};
