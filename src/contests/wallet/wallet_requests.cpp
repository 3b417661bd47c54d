#include "contests/wallet/wallet_requests.hpp"

#include "contests/cash_league_contest_handler.hpp"
#include "shell/loading/pvp_loading_screen.hpp"
#include "shell/no_internet_handler.hpp"

using Texts = WebRequestConstants;

namespace wallet_requests {

void begin(const Action& request, const Action& giveUp) {
  NoInternetHandler::NoInternetHandlerChoice(
      request, [request, giveUp] { begin(request, giveUp); }, giveUp, Texts::no_internet_heading,
      Texts::no_internet_message);
}

bool isFailure(const ZCLError& error, int success) { return error.isError && error.errorCode != success; }

void tell(const ZCLError& error, const Action& request) {
  if (error.errorCode == Texts::network_or_server_error_code)
    return CashLeagueContestHandler::showAlertPopup(error.messageHeading, error.errorMsg);
  const auto again = [request] {
    PvpLoadingScreen::instance->Show();
    request();
  };
  NoInternetHandler::NoResponseHandler(again, &hideLoading, Texts::network_or_server_retry_heading,
                                       Texts::network_or_server_retry_msg);
}

CashLeagueApiHandler::Error telling(int success, const Action& request) {
  return [success, request](const ZCLError& error) {
    if (isFailure(error, success)) tell(error, request);
  };
}

void hideLoading() { PvpLoadingScreen::instance->Hide(); }

}  // namespace wallet_requests
