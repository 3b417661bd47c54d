#pragma once

#include <cstddef>

#include "engine/single.hpp"
#include "engine/ui/lists.hpp"
#include "pvp/card_records.hpp"
#include "pvp/dashboard/pvp_league_info.hpp"

/// What each league of the ladder brings. A league that the player has just reached opens before his eyes.
class PvpLeagueManager : public engine::Single<PvpLeagueManager> {
 public:
  /// Made at first use. Celebrates a promotion that has not been seen yet.
  static void open();
  void CloseLeagueScreen();
  void GoToStore();
  void GoToLeaderBoard();

  void GenerateLeagueView();
  void LeaguePromotionFTUE();
  void ShowLeaguePreview(const League& league);
  void HideLeaguePreview();

  /// The first of the ladder's three tips that has not been passed.
  void showFTUE();
  void passTip();
  void EndLeagueFTUE();

 private:
  void wake() override;
  PvpLeagueInfo& step(std::size_t place) const;
  /// On its step of the ladder, as it is or as it was.
  void showLeague(std::size_t place, const League& league);
  void animateCurrent();
  void hideTip();
  /// The bar of the league below fills, and then the lock opens.
  engine::Routine FillBar(std::size_t reached);

  engine::RoutineHandle promotion;

  engine::ui::Scroll& leagueLayoutContent = widget<engine::ui::Scroll>("leagueLayoutContent");
  engine::ui::Widget& leaguePreview = widget<engine::ui::Widget>("leaguePreview");
  engine::ui::Image& leagueImage = widget<engine::ui::Image>("previewImage");
  engine::ui::Text& leagueTitle = widget<engine::ui::Text>("leagueTitle");
  engine::ui::Text& leagueDesc = widget<engine::ui::Text>("leagueDesc");
  engine::ui::Button& bagButton = widget<engine::ui::Button>("bagButton");
  engine::ui::Widget& leagueTip = widget<engine::ui::Widget>("leagueTip");
  engine::ui::Text& tipText = widget<engine::ui::Text>("tipText");
  engine::ui::Button& tipButton = widget<engine::ui::Button>("tipButton");
};
