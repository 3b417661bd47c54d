#pragma once

#include <string>

/// Known answers of a card server, for whoever tries the screens of the card mode: always the same men, leagues and
/// rewards. They are wrapped as the mode's first server did it.
struct DummyResponses {
  std::string matchmakingResponse, gameData, teamResponse, cardCollection, leagueResponse;
  std::string cricketBagConfig, coinPacksConfig, purchaseCoins, purchaseCricketBags;
  std::string ReferralBonus, winWithoutPromotion, lossWithoutDemotion, tie, referralBonusInfo;

  /// Made at first use, of the men whom the database knows.
  static const DummyResponses& get();
};
