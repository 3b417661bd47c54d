#pragma once

#include <functional>

#include "contests/cash_league_api_handler.hpp"

/// Helps the wallet's panels to ask the contest server.
namespace wallet_requests {

using Action = std::function<void()>;

/// Runs the request with a loading screen, once the player is online. `giveUp` runs if the player does not want to wait
/// for that.
void begin(const Action& request, const Action& giveUp = {});
/// True for a refused or failed request. `success` is the code of a good answer.
bool isFailure(const ZCLError& error, int success);
/// Shows an error to the player. Unless the connection is missing, the player may repeat the request.
void tell(const ZCLError& error, const Action& request);
CashLeagueApiHandler::Error telling(int success, const Action& request);
void hideLoading();

}  // namespace wallet_requests
