#pragma once

#include "core/analytics_event_system.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// A developer's buttons, each of which asks one service of the game for one thing.
class TestingButtons : public engine::Component {
 public:
  /// That of a realtime match of five overs.
  void Entrytransaction();
  /// As after a tie in it.
  void ResultMpTest();
  void AddBagPro() { ShowBagReward(CricketBagIds::probag); }
  void AddBagChampionBag() { ShowBagReward(CricketBagIds::championbag); }
  void AddStarBag() { ShowBagReward(CricketBagIds::starbag); }
  /// As if a match had dropped it.
  void ShowBagReward(CricketBagIds bag);
  static void AddBagInTheSlot(CricketBagIds bag);
  void OnClickEnableDisableAds();
  void OnClickHttpOrHttps();
  void ONSync();
  void FetchEconomyConfig_APICall();
  void FetchPromotions_APICall();
  /// Logs the server's time.
  void PVPREWARD();
  void leaderboardApiCall();
  void close() { object.destroy(); }

 private:
  engine::ui::Text& adsText = widget<engine::ui::Text>("adsText");
};
