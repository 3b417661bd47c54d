#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "economy/transaction_log.hpp"
#include "engine/event.hpp"
#include "engine/http.hpp"
#include "engine/single.hpp"

struct Holdings;
struct Status;
struct Wallet;
class UserProfile;

/// The oldest batch, every batch, or every batch in place of all that the server has of the player.
enum class SyncType { BATCH, ALL, FORCE };

/// Keeps the movements of each player's money until the game's server has accepted them, and brings device and account
/// together after a login.
class TransactionManager : public engine::Single<TransactionManager> {
 public:
  using Profile = std::shared_ptr<UserProfile>;
  using Action = std::function<void()>;

  /// What the overlay says meanwhile.
  struct SyncLoadMsg {
    static constexpr const char* DEFAULT = "Syncing Data";
    static constexpr const char* KEEP_LOCAL_DATA = "Overwriting profile";
    static constexpr const char* KEEP_SERVER_DATA = "Fetching profile from server";
  };
  struct Sync {
    SyncType type = SyncType::ALL;
    /// Whom it is for; none for the current player.
    Profile account = nullptr;
    /// Sends that account's own records and not those of the current player, as a guest's go where he signs in.
    bool ofItsOwnLog = false;
    bool isPeriodic = false;
    const char* loadMsg = SyncLoadMsg::DEFAULT;
    /// After an accepted full sync, or where nothing had to be sent.
    Action onSuccess = {};
    /// After every other end, once the player has closed what was told him.
    Action onNothing = {};
  };

  /// The next login is this installation's first.
  bool firstLogin = false;
  /// The account has not been on this device before.
  bool isNewDevice = false;

  /// Of the current player. False where the disk refuses; they are kept all the same.
  bool SaveTransactions(const TransactionLog::Records& records);
  /// Those that wait in a player's file, `UserProfieExtension::FileTxn`.
  static int TransactionsCount(const std::string& path);

  void SyncTransactions(Sync sync);
  /// For those who need the server's purse to be right: before a bag is bought or a level posted.
  void SyncAllTransactions(Action onSuccess, Action onNothing = {});
  void SyncPeriodic();
  /// After a payment there. What has been earned or spent here meanwhile still counts.
  void takePurse(const Wallet& ofServer);
  /// The same from a whole profile, which also tells what the server has taken while its answer got lost.
  void takePurse(const UserProfile& ofServer);

  // The player's answers where both he and the account have something to lose.
  void KeepLocalData(const Profile& profile);
  void KeepServerData(const Profile& profile);

  // What the menu still has to tell a player.
  static bool DualLoggedIn(const Profile& profile, bool mark, bool unmark);
  static bool ChecksumFailed(const Profile& profile, bool mark, bool unmark);

  void OnLoginComplete(const Profile& profile);
  void OnSetProfile(const Profile& profile, bool onLogout);

  /// A batch is in the server's purse, too: here is all that it has of the player. (profile)
  engine::Event<const UserProfile&> OnBatchAccepted;
  /// (status, isSilentLogin)
  engine::Event<const Status&, bool> OnLoginFailed;

 private:
  struct Answer;

  void start() override;

  TransactionLog& logOf(const UserProfile& profile);
  engine::Routine tellOfLostLog(Profile profile);

  engine::Routine synchronise(Sync sync);
  /// The overlay with this text, or a small sign without one.
  engine::Routine showProgress(const char* message);
  static Answer answerOf(const engine::http::Reply& reply, const UserProfile& account);
  void takeAcceptedBatch(const Answer& answer);
  void takeAccepted(const Sync& sync, TransactionLog& sent, const Answer& answer);
  void takeRefused(const Sync& sync, const Status& status);
  void becomeCurrent(const Profile& profile);
  /// The server does not know yet what waits in the log.
  Holdings withWaiting(Holdings ofServer, const UserProfile& profile);
  void armPeriodicSync();
  void reconcileWithGuest(const Profile& profile);
  void comeHome(const Profile& profile);

  /// By file: each player has one.
  std::map<std::string, TransactionLog, std::less<>> logs;
  /// From the sending of a request until its answer.
  bool syncing = false;
  /// The account has changed since the login in progress was sent, so that its answer may be out of date.
  bool hasSyncedInLogin = false;
  engine::RoutineHandle periodicSync;
};
