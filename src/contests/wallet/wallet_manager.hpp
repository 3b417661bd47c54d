#pragma once

#include <string>
#include <string_view>

#include "contests/cash_league_api_handler.hpp"
#include "contests/cash_league_contest_handler.hpp"
#include "engine/per_game.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/lists.hpp"

struct TransactionRecord;

/// The payment modes of a transaction on the wire.
struct ZCLPaymentMode {
  static constexpr std::string_view UPIMODE = "upimode", BANKMODE = "bankmode", REFUND = "wallet",
                                    CONTESTWINNINGS = "winnings", REFERRALWINNINGS = "referralWinnings";
};

/// The contests' wallet with all its panels. A payout needs a PIN, which only the server knows. Neither the PIN nor a
/// payee is ever logged.
///
/// Its operations are spread over the files `wallet_pin`, `wallet_payout`, `wallet_history` and `wallet_referrals`.
class WalletManager : public engine::Single<WalletManager> {
 public:
  using Field = engine::ui::TextField;

  // Balances from the contest profile, in whole rupees.
  static int GetCurrentBalance();
  static int GetAllTimeBalance();
  static int GetreferralBalance();
  static void setWalletBalances(int allTimeBalance, int walletCurrentBalance, int totalReferralWinningCash);

  // The wallet's first screen.
  /// True if the known balance may be wrong, for example after a payout with an unknown outcome. The wallet then
  /// fetches it when it opens, and pays nothing out before.
  static inline engine::PerGame<bool> isWalletApiCall = false;
  /// True while the player waits for a refresh that he has asked for.
  bool isTapOnRefreshButton = false;
  bool isTapOnTransactionHistoryScreen = false;
  void ShowWallet() { getZCLWalletApiCall(); }
  void getZCLWalletApiCall();
  void ZCLWalletApiCall();
  void UpdateWalletdashboardUI(bool calledFromButton);
  void CloseWallet();
  void OnRefreshBtnWalletScreen();

  // Setting, checking and recovering the PIN.
  void ShowWalletSetup();
  void validatePin();
  void ValidateREnterPin();
  void validateEmail();
  static bool ValidateEmailAddress(const std::string& email);
  bool IsFieldEmptlyOrErrroCheck() const;
  void SendWalletSetupCredentials();
  void CloseWalletSetup();
  void ShowLoginScreen();
  void Login();
  void LoginFailed() { loginErrorMessage.text = "INVALID PIN"; }
  void CloseLoginScreen();
  void ForgotPin();
  void RecoverWalletPin();
  void ClosePinRecoveyScreen();

  // Payouts, from the form to their outcome.
  void ProcessTransaction();
  void EnableWithDrawWindow();
  void updateCurrentbalanceONWithdrawScreen();
  void updateWithDrawalButton(int amount, int minAmount) { withdrawButton.interactable = amount >= minAmount; }
  /// Submits the form of the chosen payment mode.
  void submitForm() { UPI.isOn() ? WithdrawByUPI() : ConfirmationPopUp(); }
  void WithdrawByUPI();
  void ConfirmUPITransaction();
  void CancelUPITransaction();
  void ConfirmationPopUp();
  void WithdrawByAccount();
  void CancelConfirmation();
  void EnableTransactionFeePanel();
  static int getTransactionFee(int amount);
  static int getNetTotal(int amount) { return amount - getTransactionFee(amount); }
  void ConfirmFromTransactionPopup();
  void CancelWithDrawalTransaction() { DisableTransactionFeePanel(); }
  void DisableTransactionFeePanel();
  void ShowTransactionInfoPanel();
  void HideTransactionInfoPanel();

  /// A payout, a refund or an invitation's bonus, as texts. Status "0" is pending, "1" done, "2" and "3" failed.
  struct TransactionDetails {
    std::string amount, transactionId, referenceId, dateTime, status, mode;
    std::string name, upiID, accountNum, ifscCode;
  };
  void GetTransactionDetails(const TransactionDetails& shown, ZCLScreenNames screen);
  void HideTransactionDetails();
  void OnClickShare();
  void OnClickWhatsappLink();

  // The history of payments, prizes and bonuses.
  void ShowTransactionHistory();
  void GetTransaction(const TransactionRecord& record);
  void HideTournamentDetails();
  void CloseTransactionHistory();

  // Inviting friends.
  void showReferralPanel();
  void enableAndShowReferralData(const CashLeagueReferralInfoRoot& reply);
  void hideReferralPanel();
  void onZCLShareBttnClick();
  void enableReferralTransactionScreen();
  void assignReferralHistoryData(const CashLeagueReferralHistoryRoot& reply);
  void backFromReferralTransactionScreen();
  static int getTotalSuccessfulReferralCount();
  static void setTotalSuccessfulReferralCount(int totalCount);

  // Opens the hall of fame, whose screen is `CLHallOfFame`.
  void getZCLHallOfFameApiCall();

 private:
  void wake() override;
  void joinFields();

  void askWallet(bool showsIt);
  void takeWallet(const std::shared_ptr<CashLeagueWallet>& reply);
  static const CashLeagueWalletData& held();

  void sendPin();
  void checkPin();
  void sendRecovery();

  void chooseMode(bool isUpi);
  void clearForm();
  void verifyPayee();
  void askPayeeStatus();
  void takePayee(const std::string& upi, const std::string& name);
  void tellPayeeFailure(const ZCLError& error);
  void payeeTimedOut();
  void sendPayout();
  void askPayoutStatus();
  void takePayoutStatus(const std::shared_ptr<InitiatePaymentStatus>& reply);
  void refusePayout(std::string_view heading, std::string_view message);
  void leavePayoutOpen();
  void endPayout(const char* event);
  void showPayout(const InitiatePaymentStatusData& status);
  void tellWithdrawal(std::string_view action) const;

  void askHistory();
  void GenerateViewForTransaction(const TransactionHistory& history);
  void GetTorunamentDetails(const TransactionRecord& record);

  void askReferralInfo();
  void askReferralHistory();
  void askHallOfFame();

  Widget& walletDashboard = widget<Widget>("walletDashboard");
  Text& userName = widget<Text>("walletUserName");
  Image& userImage = widget<Image>("walletUserImage");
  Text& cashBalance = widget<Text>("cashBalance");
  Text& winningCash = widget<Text>("winningCash");
  Text& totalReferralWinningAmountText = widget<Text>("totalReferralWinningAmount");
  Text& minTransactionAmount = widget<Text>("minTransactionAmount");
  Button& withdrawButton = widget<Button>("withdraw");
  Widget& earnMore = widget<Widget>("earnMore");

  Widget& walletSetupPanel = widget<Widget>("walletSetupPanel");
  Field& setupLoginPin = widget<Field>("setupLoginPin");
  Field& verifiedLoginPin = widget<Field>("verifiedLoginPin");
  Field& setupRecoveryEmail = widget<Field>("setupRecoveryEmail");
  Text& errorMessagePin = widget<Text>("errorMessagePin");
  Text& errorMessageReEnterPin = widget<Text>("errorMessageReEnterPin");
  Text& errorMessageEmail = widget<Text>("errorMessageEmail");
  Button& SaveBtn = widget<Button>("savePin");
  /// The new PIN from the first field. It must be typed a second time.
  std::string pinText;
  Widget& walletLoginPanel = widget<Widget>("walletLoginPanel");
  Field& loginPin = widget<Field>("loginPin");
  Text& loginErrorMessage = widget<Text>("loginErrorMessage");
  Widget& walletRecoveryPanel = widget<Widget>("walletRecoveryPanel");
  Text& recoveryText = widget<Text>("recoveryText");
  Text& recoveryMailText = widget<Text>("recoveryMail");

  Widget& transactionPanel = widget<Widget>("transactionPanel");
  Text& walletCashAvailable = widget<Text>("walletCashAvailable");
  Text& txtMinAmount = widget<Text>("minimumAmount");
  engine::ui::Toggle& UPI = widget<engine::ui::Toggle>("UPI");
  engine::ui::Toggle& accNum = widget<engine::ui::Toggle>("accNum");
  Widget& upiForm = widget<Widget>("upiForm");
  Field& upiID = widget<Field>("upiID");
  Field& amountForUPI = widget<Field>("amountForUPI");
  Text& upiError = widget<Text>("upiError");
  Widget& bankForm = widget<Widget>("bankForm");
  Field& accountNumber = widget<Field>("accountNumber");
  Field& ifscCode = widget<Field>("ifscCode");
  Field& amountForAccount = widget<Field>("amountForAccount");
  Field& benificiaryName = widget<Field>("beneficiaryName");
  Text& accountError = widget<Text>("accountError");
  Widget& supportButton = widget<Widget>("support");

  Widget& upiVerificationPanel = widget<Widget>("upiVerificationPanel");
  Text& verificationMessage = widget<Text>("verificationMessage");
  Widget& accountConfirmPanel = widget<Widget>("accountConfirmPanel");
  Field& confirmAccount = widget<Field>("confirmAccount");
  Text& userIFSC = widget<Text>("userIFSC");
  Text& accountConfirmationError = widget<Text>("accountConfirmationError");
  Widget& transactionFeePanel = widget<Widget>("transactionFeePanel");
  Text& transactionAmountText = widget<Text>("transactionAmountText");
  Text& transactionFeeAmountText = widget<Text>("transactionFeeAmountText");
  Text& netTransactionAmountText = widget<Text>("netTransactionAmountText");
  Widget& transactionInfoPanel = widget<Widget>("transactionInfoPanel");
  Widget& transactionInfoContent = widget<Widget>("transactionInfoContent");

  /// The verified UPI id and the name of its owner.
  std::string bhimId, customerName;
  /// The payout that the fee panel shows. Exactly this is sent.
  CashLeagueApiHandler::Payout payout;
  /// True while a payout is being sent or its status is being asked for.
  bool isPaying = false;
  /// True once a pending status was asked for a second time. There is no third time.
  bool isPayeeAskedAgain = false, isPayoutAskedAgain = false;

  Widget& transactionDetailsPanel = widget<Widget>("transactionDetailsPanel");
  Text& transferedAmount = widget<Text>("transferedAmount");
  Text& transactionID = widget<Text>("transactionID");
  Widget& referenceRow = widget<Widget>("referenceRow");
  Text& referenceID = widget<Text>("referenceID");
  Text& date = widget<Text>("transactionDateTime");
  Widget& success = widget<Widget>("transactionSuccess");
  Widget& failure = widget<Widget>("transactionFailure");
  Widget& pending = widget<Widget>("transactionPending");
  Text& paymentModeText = widget<Text>("paymentMode");
  Widget& payeeRow = widget<Widget>("payeeRow");
  Text& payeeName = widget<Text>("payeeName");
  Text& payeeAccount = widget<Text>("payeeAccount");
  Widget& remarksRow = widget<Widget>("remarksRow");
  Text& remarks = widget<Text>("remarks");
  Button& BtnSocialShare = widget<Button>("shareTransaction");

  Widget& transactionHistoryPanel = widget<Widget>("transactionHistoryPanel");
  Scroll& historyContent = widget<Scroll>("transactionHistoryContent");
  Widget& tournamentDetailsPanel = widget<Widget>("tournamentDetailsPanel");
  Text& contestName = widget<Text>("wonContestName");
  Image& campaignImage = widget<Image>("wonCampaignImage");
  Text& transactionDate = widget<Text>("wonDate");
  Text& totalPrize = widget<Text>("wonTotalPrize");
  Text& prizeWon = widget<Text>("wonPrize");
  Text& rank = widget<Text>("wonRank");
  Text& contestTransactionId = widget<Text>("wonTransactionId");

  Widget& referralPanel = widget<Widget>("referralPanel");
  Text& refferalScreenWalletText = widget<Text>("referralWallet");
  Text& earnCashPerReferralText = widget<Text>("earnCashPerReferral");
  Widget& referralHistoryPanel = widget<Widget>("referralHistoryPanel");
  Widget& referralHistoryContent = widget<Widget>("referralHistoryContent");
  Text& totalEarningText = widget<Text>("totalEarning");
  Text& totalFriendsJoinedText = widget<Text>("totalFriendsJoined");
};
