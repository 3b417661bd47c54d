#pragma once

#include <functional>

#include "contests/cash_league_api_handler.hpp"

/// How the panels of the wallet ask the contest server.
namespace wallet_requests {

using Action = std::function<void()>;

/// Under the loading overlay, once the player is online; `giveUp` runs where he will not try again.
void begin(const Action& request, const Action& giveUp = {});
/// A refusal or a failure; `success` is the code of a good answer.
bool isFailure(const ZCLError& error, int success);
/// What most of them do about one: it is told, and unless the connection is missing the request may be repeated.
void tell(const ZCLError& error, const Action& request);
CashLeagueApiHandler::Error telling(int success, const Action& request);
void hideLoading();

}  // namespace wallet_requests
