#pragma once

#include <string>

#include "engine/json.hpp"

/// What differs from one installation of the services to the next: hosts, identity, pass phrases and links. The
/// built-in values suit the server inside the game; a settings file outside the project replaces them.
struct BuildSettings {
  std::string appVersion = "3.49";
  std::string packageName = "com.kova.cricket";

  // Hosts of the services, such as "game.example.org". A service without a host is served inside the game.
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
  /// The server that connects the players of realtime matches, such as "tls://user:password@game.example.org:4222". It
  /// holds a password: never log it.
  std::string realtimeHost;

  // Pass phrases that the game's server knows, too. Never show, log or send them.
  std::string cipherKey;
  std::string cipherStart;
  std::string resultCipherKey;
  std::string resultCipherStart;
  // Issued by the quiz partner. Send them to that partner's server alone.
  std::string promotionToken;
  std::string promotionTestToken;

  // Gives the developers' tools access to the test users of the staging host. Send it to that host alone.
  std::string testUsersToken;

  // Ids of the places for ads in the account with the advertising network.
  std::string interstitialAdId;
  std::string rewardAdId;

  std::string downloadLink;
  std::string facebookPage;
  std::string instagramPage;
  std::string tiktokPage;
  /// A page where a player gets help with a payout. Empty: no button leads there.
  std::string supportChat;

  // Pages of the partner whose quiz can replace a rewarded video, such as "https://quiz.example.org".
  std::string quizPage;
  std::string quizCheckPage;
  /// The name under which the quiz partner knows this game.
  std::string publisherDomain;

  FIELDS(appVersion, packageName, configHost, economyHost, economyHostStaging, cardModeHost, cardModeHostStaging,
         levelModeHost, levelModeHostStaging, contestHost, contestHostStaging, promotionHost, promotionTestHost,
         realtimeHost, cipherKey, cipherStart, resultCipherKey, resultCipherStart, promotionToken, promotionTestToken,
         testUsersToken, interstitialAdId, rewardAdId, downloadLink, facebookPage, instagramPage, tiktokPage,
         supportChat, quizPage, quizCheckPage, publisherDomain)

  static const BuildSettings& get();
  /// Reads the settings files again. Called when the services start.
  static void read();
};
