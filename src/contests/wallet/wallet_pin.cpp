#include <algorithm>
#include <regex>

#include "contests/wallet/wallet_manager.hpp"
#include "contests/wallet/wallet_requests.hpp"
#include "core/analytics/analytics_event_system.hpp"
#include "core/config/build_settings.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "core/dialogs/notification_message.hpp"

// The PIN of the wallet: setting it, checking it before a payout, and replacing a forgotten one.

namespace {

using Screen = ZCLScreenNames;
using engine::ui::Tell;
constexpr int kSetUpAnswer = 203, kCheckAnswer = 210, kRecoveryAnswer = 220, kWrongPin = 421, kLoggedOut = 401;
constexpr std::size_t kDigits = 4;

void tellPinCheck(bool isRight, bool isRecovery) {
  AnalyticsEventSystem::ZCLWalletPinCheck(std::to_string(WalletManager::GetCurrentBalance()), isRight, isRecovery,
                                          !isRecovery);
}

/// Removes everything but digits from the field while the player types.
void takeDigitsOnly(engine::ui::TextField& field) {
  field.changed.join(field, [&field](const std::string&) {
    std::string digits = field.text();
    std::erase_if(digits, [](char c) { return c < '0' || c > '9'; });
    field.setText(digits, Tell::nobody);
  });
}

}  // namespace

void WalletManager::joinFields() {
  for (Field* field : {&setupLoginPin, &verifiedLoginPin, &loginPin, &amountForUPI, &amountForAccount})
    takeDigitsOnly(*field);
  setupLoginPin.changed.join(*this, [this](const std::string&) { validatePin(); });
  verifiedLoginPin.changed.join(*this, [this](const std::string&) { ValidateREnterPin(); });
  setupRecoveryEmail.changed.join(*this, [this](const std::string&) { validateEmail(); });
  UPI.changed.join(*this, [this](bool) { chooseMode(true); });
  accNum.changed.join(*this, [this](bool) { chooseMode(false); });
}

// Setting a PIN.

void WalletManager::ShowWalletSetup() {
  for (Text* line : {&errorMessagePin, &errorMessageReEnterPin, &errorMessageEmail}) line->text.clear();
  for (Field* field : {&setupLoginPin, &verifiedLoginPin, &setupRecoveryEmail}) field->setText("", Tell::nobody);
  pinText.clear();
  SaveBtn.interactable = false;
  walletSetupPanel.show();
  contests().currentScreen = Screen::SETUPPINPOPUP;
}

void WalletManager::validatePin() {
  SaveBtn.interactable = false;
  verifiedLoginPin.setText("", Tell::nobody);
  pinText.clear();
  const std::string& pin = setupLoginPin.text();
  if (pin.size() == kDigits) pinText = pin;
  if (pin.size() <= kDigits)
    errorMessagePin.text = pin.empty()            ? "ALL FIELDS ARE REQUIRED"
                           : pin.size() < kDigits ? "PIN SHOULD BE OF 4 DIGITS"
                                                  : "";
}

void WalletManager::ValidateREnterPin() {
  SaveBtn.interactable = false;
  const std::string& pin = verifiedLoginPin.text();
  errorMessageReEnterPin.text = pin.size() < kDigits ? "PIN SHOULD BE OF 4 DIGITS"
                                : pin != pinText     ? "PLEASE RE-CHECK YOUR PIN"
                                                     : "";
  SaveBtn.interactable = IsFieldEmptlyOrErrroCheck();
}

void WalletManager::validateEmail() {
  const std::string& email = setupRecoveryEmail.text();
  errorMessageEmail.text = email.empty()                  ? "ALL FIELDS ARE REQUIRED"
                           : !ValidateEmailAddress(email) ? "EMAIL IS INVALID"
                                                          : "";
  SaveBtn.interactable = IsFieldEmptlyOrErrroCheck();
}

/// True for a plausible address: a name, which may be in quotes, then a host or an address in brackets.
bool WalletManager::ValidateEmailAddress(const std::string& email) {
  constexpr std::size_t kLongest = 254;  // no valid address is longer, and the pattern would take long for such a text
  static const std::regex kPattern(
      R"re((?:".*[^\\]"|[0-9a-z](?:(?:\.(?!\.)|[-!#$%&'*+/=?^`{}|~\w])*[0-9a-z])?)@)re"
      R"re((?:\[(?:\d{1,3}\.){3}\d{1,3}\]|(?:[0-9a-z][-0-9a-z]*\.)+[0-9a-z][-0-9a-z]{0,22}[0-9a-z]))re",
      std::regex::icase);
  return email.size() <= kLongest && std::regex_match(email, kPattern);
}

bool WalletManager::IsFieldEmptlyOrErrroCheck() const {
  const auto isFine = [](const Field& field, const Text& error) { return !field.text().empty() && error.text.empty(); };
  return isFine(setupLoginPin, errorMessagePin) && isFine(verifiedLoginPin, errorMessageReEnterPin) &&
         isFine(setupRecoveryEmail, errorMessageEmail);
}

void WalletManager::SendWalletSetupCredentials() {
  wallet_requests::begin([this] { sendPin(); });
}

void WalletManager::sendPin() {
  const auto take = [this](const std::shared_ptr<CashLeagueSetupPin>& reply) {
    if (!reply) return;
    contestClient().setPinResponseData = reply;
    contests().profile().walletPinStatus = true;
    contests().profile().pinrecoveryEmail = reply->Result->payload->pinrecoveryEmail;
    CloseWalletSetup();
    wallet_requests::begin([this] { ZCLWalletApiCall(); });
  };
  const auto tell = [this](const ZCLError& error) {
    if (!wallet_requests::isFailure(error, kSetUpAnswer)) return;
    wallet_requests::hideLoading();
    if (error.errorCode == 400 || error.errorCode == 411)
      return CashLeagueContestHandler::showAlertPopup("", "Invalid Pin");
    if (error.errorCode == 412) return CashLeagueContestHandler::showAlertPopup("", "Invalid Email");
    if (error.errorCode == kLoggedOut)
      return CashLeagueContestHandler::showAlertPopup("Multiple Devices Detected",
                                                      "Log out from other devices to proceed");
    wallet_requests::tell(error, [this] { sendPin(); });
  };
  run(contestClient().setPinCashLeague(setupLoginPin.text(), contests().profile().googleplayProfileEmail,
                                       setupRecoveryEmail.text(), contests().user(), take, tell),
      engine::WhenHidden::goesOn);
}

void WalletManager::CloseWalletSetup() {
  wallet_requests::hideLoading();
  walletSetupPanel.hide();
  for (Field* field : {&setupLoginPin, &verifiedLoginPin}) field->setText("", Tell::nobody);
  pinText.clear();
  contests().currentScreen = Screen::DASHBOARD;
}

// Checking the PIN.

void WalletManager::ShowLoginScreen() {
  contests().currentScreen = Screen::WALLETPINPOPUP;
  loginPin.setText("", Tell::nobody);
  loginErrorMessage.text.clear();
  walletLoginPanel.show();
}

void WalletManager::Login() {
  AnalyticsEventSystem::ZCLWallet("Withdraw");
  loginErrorMessage.text = loginPin.text().empty() ? "PLEASE ENTER PIN" : "";
  if (loginPin.text().empty()) return;
  walletLoginPanel.hide();
  wallet_requests::begin([this] { checkPin(); }, [this] { CloseLoginScreen(); });
}

void WalletManager::checkPin() {
  const auto tell = [this](const ZCLError& error) {
    if (!wallet_requests::isFailure(error, kCheckAnswer)) return;
    wallet_requests::hideLoading();
    CloseLoginScreen();
    if (error.errorCode == kLoggedOut)
      return CashLeagueContestHandler::showAlertPopup("MULTIPLE DEVICES DETECTED",
                                                      "You have logged in from some other device.");
    if (error.errorCode == kWrongPin) {
      tellPinCheck(false, false);
      return CashLeagueContestHandler::showAlertPopup("WRONG PIN", "The PIN you have entered is incorrect.");
    }
    if (error.errorCode == WebRequestConstants::network_or_server_error_code)
      return CashLeagueContestHandler::showAlertPopup(error.messageHeading, error.errorMsg);
    ModalPanel::Instance().Choice(error.errorMsg, [this] { ForgotPin(); }, {}, "FORGET", "OKAY");
  };
  const auto take = [this, tell](const std::shared_ptr<CashLeagueCheckPin>& reply) {
    if (!reply) return;
    if (!reply->Result->pinValidationStatus) return tell({true, "", kWrongPin});
    tellPinCheck(true, false);
    contestClient().checkPinResponseData = reply;
    wallet_requests::hideLoading();
    CloseLoginScreen();
    EnableWithDrawWindow();
  };
  run(contestClient().checkPinCashLeague(loginPin.text(), contests().profile().googleplayProfileEmail,
                                         contests().user(), take, tell),
      engine::WhenHidden::goesOn);
}

void WalletManager::CloseLoginScreen() {
  loginErrorMessage.text.clear();
  loginPin.setText("", Tell::nobody);
  walletLoginPanel.hide();
  contests().currentScreen = Screen::WALLETSCREEN;
}

// Replacing a forgotten PIN.

void WalletManager::ForgotPin() {
  walletLoginPanel.hide();
  walletRecoveryPanel.show();
  const bool isMailed = !BuildSettings::get().contestHost.empty();
  recoveryText.text = isMailed ? "It is sent to" : "The old one no longer opens the wallet.";
  recoveryMailText.text = isMailed ? contests().profile().pinrecoveryEmail : "";
  contests().currentScreen = Screen::RECOVERPINPOPUP;
  tellPinCheck(false, true);
}

void WalletManager::RecoverWalletPin() {
  wallet_requests::begin([this] { sendRecovery(); });
}

void WalletManager::sendRecovery() {
  const auto take = [this](const std::shared_ptr<CashLeagueForgotPin>& reply) {
    if (!reply) return;
    wallet_requests::hideLoading();
    contestClient().forgotPinResponseData = reply;
    ClosePinRecoveyScreen();
    CloseLoginScreen();
    // The game's own server sends no mail: its answer has the PIN.
    if (BuildSettings::get().contestHost.empty())
      CashLeagueContestHandler::showAlertPopup("NEW PIN", reply->Result->payload->responseMessage);
    else
      NotificationMessage::tell("CHECK YOUR MAIL FOR PIN");
  };
  run(contestClient().forgotPinCashLeague(contests().profile().googleplayProfileEmail,
                                          contests().profile().pinrecoveryEmail, contests().user(), take,
                                          wallet_requests::telling(kRecoveryAnswer, [this] { sendRecovery(); })),
      engine::WhenHidden::goesOn);
}

void WalletManager::ClosePinRecoveyScreen() {
  walletRecoveryPanel.hide();
  ShowLoginScreen();
}
