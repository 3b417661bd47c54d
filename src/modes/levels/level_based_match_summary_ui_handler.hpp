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

  engine::ui::Widget& view = widget<engine::ui::Widget>("levelSummary");
  engine::ui::Button& mapButton = widget<engine::ui::Button>("map");
  engine::ui::Image& resultTitle = widget<engine::ui::Image>("levelResultTitle");
  engine::ui::Text& levelName = widget<engine::ui::Text>("levelName");
  std::vector<engine::ui::Image*> trophiesImage = widgets<engine::ui::Image>("trophyWon");
  engine::ui::Text& lbMatchSummaryText = widget<engine::ui::Text>("levelSummaryText");
  engine::ui::Widget& chestReward = widget<engine::ui::Widget>("chestReward");
  engine::ui::Image& chestImage = widget<engine::ui::Image>("chestImage");
  /// Shows the opened bag of a golden chest, with its cards.
  engine::ui::Widget& chestRewardPanel = widget<engine::ui::Widget>("chestRewardPanel");
  engine::ui::Image& bagImage = widget<engine::ui::Image>("bagImage");
  engine::ui::Text& bagName = widget<engine::ui::Text>("bagName");
  engine::ui::Widget& unlockedCardContainer = widget<engine::ui::Widget>("unlockedCardContainer");
  bool isBagUnseen = false;
  engine::ui::Widget& nextMatchButton = widget<engine::ui::Widget>("next");
  engine::ui::Image& energyImage = widget<engine::ui::Image>("levelEnergy");
};
