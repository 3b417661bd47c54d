#pragma once

#include <string>

#include "engine/json.hpp"

/// What differs from one deployment to the next: hosts, identity, pass phrases and links. The values that come with the
/// game serve the local server alone; a file outside the project replaces them.
struct BuildSettings {
  std::string appVersion = "3.49";
  std::string packageName = "com.kova.cricket";

  // Of the services, "game.example.org"; one that is empty is served inside the game.
  std::string configHost;
  std::string economyHost;
  std::string economyHostStaging;
  std::string cardModeHost;
  std::string cardModeHostStaging;
  std::string levelModeHost;
  std::string levelModeHostStaging;
  std::string contestHost;
  std::string contestHostStaging;
  std::string promotionHost;
  std::string promotionTestHost;
  /// Brings the players of realtime matches together, "tls://user:password@game.example.org:4222"; never logged.
  std::string realtimeHost;

  // Shared with the game's server; never shown, logged or sent.
  std::string cipherKey;
  std::string cipherStart;
  std::string resultCipherKey;
  std::string resultCipherStart;
  // Issued by the quiz partner; sent to him alone.
  std::string promotionToken;
  std::string promotionTestToken;

  // Lets the developers' tools see the test users of the staging host; sent to it alone.
  std::string testUsersToken;

  // Units of the account with the advertising network.
  std::string interstitialAdId;
  std::string rewardAdId;

  std::string downloadLink;
  std::string facebookPage;
  std::string instagramPage;
  std::string tiktokPage;
  /// Where a player finds help with a payout; without one nothing leads there.
  std::string supportChat;

  // The partner whose quiz may stand in for a rewarded video: "https://quiz.example.org".
  std::string quizPage;
  std::string quizCheckPage;
  /// By which the partner knows this game.
  std::string publisherDomain;

  FIELDS(appVersion, packageName, configHost, economyHost, economyHostStaging, cardModeHost, cardModeHostStaging,
         levelModeHost, levelModeHostStaging, contestHost, contestHostStaging, promotionHost, promotionTestHost,
         realtimeHost, cipherKey, cipherStart, resultCipherKey, resultCipherStart, promotionToken, promotionTestToken,
         testUsersToken, interstitialAdId, rewardAdId, downloadLink, facebookPage, instagramPage, tiktokPage,
         supportChat, quizPage, quizCheckPage, publisherDomain)

  static const BuildSettings& get();
  /// Anew from the files, as the services come up.
  static void read();
};
