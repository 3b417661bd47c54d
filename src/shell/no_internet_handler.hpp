#pragma once

#include <functional>
#include <string_view>

#include "engine/per_game.hpp"

/// How every screen deals with a missing connection or reply: dialogs that offer a few retries.
class NoInternetHandler {
 public:
  using Action = std::function<void()>;

  // Retries that are left, for all screens together.
  static inline engine::PerGame<int> retryCounter = 3;
  static inline engine::PerGame<int> responseRetry = 3;

  static bool isInternetActive();
  /// Runs the request when online, else asks whether to retry.
  static void NoInternetHandlerChoice(const Action& retryAPIHandler, const Action& retryHandler,
                                      const Action& sendToPreviousScreenMethod, std::string_view modalPopupTitle,
                                      std::string_view modalPopupMessage, bool showLoadingScreen = true,
                                      bool isZCLMode = false);
  /// For a request that ended without a usable reply.
  static void NoResponseHandler(const Action& retryApiAgain, const Action& sendToPreviousScreenMethod,
                                std::string_view modalPopupTitle, std::string_view modalPopupMessage);
  static void ErrorHandler(const Action& sendToPreviousScreenMethod, std::string_view modalPopupTitle,
                           std::string_view modalPopupMessage);
  static void NoInternetHandlerToast(std::string_view toastMessage);

  static void retry(const Action& tryThis);
  /// Runs nothing, and says so in the log.
  static void RetryAction(const Action& retryAction);
  static bool isPingAvailable() { return true; }
};
