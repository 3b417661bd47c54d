#pragma once

#include <string>

/// Sample answers of a card server, for testing the screens of the card mode. They always contain the same cricketers,
/// leagues and rewards, in the form that the mode's first server used.
struct DummyResponses {
  std::string matchmakingResponse, gameData, teamResponse, cardCollection, leagueResponse;
  std::string cricketBagConfig, coinPacksConfig, purchaseCoins, purchaseCricketBags;
  std::string ReferralBonus, winWithoutPromotion, lossWithoutDemotion, tie, referralBonusInfo;

  /// The samples. They are made on the first call, from cricketers of the database.
  static const DummyResponses& get();
};
