#include "engine/preferences.hpp"

#include <sqlite3.h>

#include <chrono>
#include <condition_variable>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <thread>
#include <variant>

#include "engine/files.hpp"
#include "engine/log.hpp"

namespace engine::preferences {

namespace {

using Value = std::variant<std::string, int, float>;

/// The values in memory, and the thread that writes what changed.
class Store {
 public:
  explicit Store(std::filesystem::path where) : folder(std::move(where)) {
    const bool isOld = files::exists(file());
    if (!open() || (isOld && !isWhole())) recover();
    load();
    if (!put_) logError("Preferences cannot be kept in " + file().string());
    hadValues_ = !values_.empty() && dirty_.empty();
    writer_ = std::thread([this] { writeBehind(); });
  }
  ~Store() {
    {
      const std::lock_guard lock(mutex_);
      ending_ = true;
    }
    changed_.notify_all();
    writer_.join();
    close();
  }

  const std::filesystem::path folder;

  template <class T>
  const T* find(std::string_view key) const {
    const auto at = values_.find(key);
    return at == values_.end() ? nullptr : std::get_if<T>(&at->second);
  }
  bool has(std::string_view key) const { return values_.contains(key); }

  void set(std::string_view key, Value value) {
    const auto at = values_.find(key);
    if (at != values_.end() && at->second == value) return;
    const std::lock_guard lock(mutex_);
    values_.insert_or_assign(std::string(key), std::move(value));
    dirty_.emplace(key);
    changed_.notify_all();
  }
  void remove(std::string_view key) {
    if (!has(key)) return;
    const std::lock_guard lock(mutex_);
    values_.erase(values_.find(key));
    dirty_.emplace(key);
    changed_.notify_all();
  }
  void removeAll() {
    while (!values_.empty()) remove(std::string(values_.begin()->first));
  }
  void flush() {
    std::unique_lock lock(mutex_);
    hurry_ = true;
    failed_ = false;
    changed_.notify_all();
    changed_.wait(lock, [this] { return (dirty_.empty() || failed_) && !writing_; });
    hurry_ = false;
  }

 private:
  static constexpr auto kPrivate = std::filesystem::perms::owner_read | std::filesystem::perms::owner_write;

  std::filesystem::path file() const { return folder / "preferences.db"; }
  std::filesystem::path copy() const { return folder / "preferences.copy.db"; }

  bool run(const char* sql) { return sqlite3_exec(db_, sql, nullptr, nullptr, nullptr) == SQLITE_OK; }
  void close() {
    sqlite3_finalize(put_);
    sqlite3_finalize(drop_);
    sqlite3_close(db_);
    put_ = drop_ = nullptr;
    db_ = nullptr;
  }

  /// False where the file is no database.
  bool open() {
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    sqlite3_open(file().c_str(), &db_);
    // Access tokens are among the values.
    std::filesystem::permissions(file(), kPrivate, error);
    sqlite3_busy_timeout(db_, 2000);
    return sqlite3_exec(db_, "pragma schema_version", nullptr, nullptr, nullptr) != SQLITE_NOTADB;
  }

  /// Damaged pages may read as good ones that hold nothing.
  bool isWhole() {
    std::string findings;
    const auto take = [](void* into, int, char** columns, char**) {
      *static_cast<std::string*>(into) += columns[0] ? columns[0] : "";
      return 0;
    };
    sqlite3_exec(db_, "pragma integrity_check", take, &findings, nullptr);
    return findings == "ok" && run("select value from preferences limit 1");
  }

  /// Sets the damaged file aside and begins a new one with what can be read of it, and with the last whole copy's
  /// values where it has none.
  void recover() {
    std::map<std::string, Value, std::less<>> found;
    for (const char* order : {"asc", "desc"}) read(order, found);  // from both ends towards the damage
    close();
    files::setAside(file());
    files::remove(file().string() + "-journal");  // it would be played into the new one
    if (sqlite3_open_v2(copy().c_str(), &db_, SQLITE_OPEN_READONLY, nullptr) == SQLITE_OK) read("asc", found);
    close();
    open();
    for (auto& [key, value] : found) {
      if (key.empty()) continue;
      dirty_.insert(key);
      values_.emplace(key, std::move(value));
    }
  }

  /// Adds those that `into` lacks, up to the first that cannot be read.
  void read(const std::string& order, std::map<std::string, Value, std::less<>>& into) {
    sqlite3_stmt* all = nullptr;
    sqlite3_prepare_v2(db_, ("select key, value from preferences order by key " + order).c_str(), -1, &all, nullptr);
    while (all && sqlite3_step(all) == SQLITE_ROW) {
      const auto text = [all](int column) {
        const auto* bytes = reinterpret_cast<const char*>(sqlite3_column_text(all, column));
        return std::string(bytes ? bytes : "", static_cast<std::size_t>(sqlite3_column_bytes(all, column)));
      };
      const int type = sqlite3_column_type(all, 1);
      into.emplace(text(0), type == SQLITE_INTEGER ? Value(sqlite3_column_int(all, 1))
                            : type == SQLITE_FLOAT ? Value(static_cast<float>(sqlite3_column_double(all, 1)))
                                                   : Value(text(1)));
    }
    sqlite3_finalize(all);
  }

  /// `put_` stays empty where nothing can be written.
  void load() {
    if (!run("create table if not exists preferences (key text primary key, value) without rowid")) return;
    read("asc", values_);
    sqlite3_prepare_v2(db_, "insert or replace into preferences values (?, ?)", -1, &put_, nullptr);
    sqlite3_prepare_v2(db_, "delete from preferences where key = ?", -1, &drop_, nullptr);
  }

  /// As they were when the game started, for a day on which the file is damaged.
  void keepCopy() const {
    const std::filesystem::path fresh = copy().string() + ".new";
    std::error_code error;
    std::filesystem::copy_file(file(), fresh, std::filesystem::copy_options::overwrite_existing, error);
    if (!error) std::filesystem::permissions(fresh, kPrivate, error);
    if (!error) std::filesystem::rename(fresh, copy(), error);
  }

  void writeBehind() {
    if (hadValues_) keepCopy();
    std::unique_lock lock(mutex_);
    while (true) {
      changed_.wait(lock, [this] { return !dirty_.empty() || ending_; });
      if (dirty_.empty() || (ending_ && failed_)) return;
      // What changes together is written together; a full disk gets some time.
      changed_.wait_for(lock, std::chrono::milliseconds(failed_ ? 5000 : 300), [this] { return ending_ || hurry_; });
      std::map<std::string, std::unique_ptr<Value>> batch;
      for (const std::string& key : dirty_) {
        const auto at = values_.find(key);
        batch[key] = at == values_.end() ? nullptr : std::make_unique<Value>(at->second);
      }
      dirty_.clear();
      writing_ = true;
      lock.unlock();
      const bool saved = write(batch);
      lock.lock();
      writing_ = false;
      failed_ = !saved;
      if (failed_) {
        hurry_ = false;
        for (const auto& [key, value] : batch) dirty_.insert(key);
      }
      changed_.notify_all();
    }
  }

  bool write(const std::map<std::string, std::unique_ptr<Value>>& batch) {
    // Whoever removed the folder wants nothing kept.
    if (!put_ || !files::exists(file())) return true;
    bool good = run("begin");
    for (const auto& [key, value] : batch) {
      sqlite3_stmt* statement = value ? put_ : drop_;
      sqlite3_bind_text(statement, 1, key.data(), static_cast<int>(key.size()), SQLITE_STATIC);
      if (value) {
        if (const auto* text = std::get_if<std::string>(value.get()))
          sqlite3_bind_text(statement, 2, text->data(), static_cast<int>(text->size()), SQLITE_STATIC);
        else if (const int* number = std::get_if<int>(value.get()))
          sqlite3_bind_int(statement, 2, *number);
        else
          sqlite3_bind_double(statement, 2, std::get<float>(*value));
      }
      good = sqlite3_step(statement) == SQLITE_DONE && good;
      sqlite3_reset(statement);
    }
    if (good && run("commit")) return true;
    logError("Preferences were not saved: " + std::string(sqlite3_errmsg(db_)));
    run("rollback");
    return false;
  }

  // Only the main thread changes the values, so that only its writes and the writer's reads need the lock.
  std::map<std::string, Value, std::less<>> values_;
  std::set<std::string> dirty_;
  bool hadValues_ = false;
  bool writing_ = false;
  bool hurry_ = false;
  bool failed_ = false;
  bool ending_ = false;
  std::mutex mutex_;
  std::condition_variable changed_;
  std::thread writer_;

  sqlite3* db_ = nullptr;
  sqlite3_stmt* put_ = nullptr;
  sqlite3_stmt* drop_ = nullptr;
};

/// Another data folder has other preferences.
Store& store() {
  static std::unique_ptr<Store> current;
  if (!current || current->folder.native() != files::dataFolder().native()) {
    current.reset();
    current = std::make_unique<Store>(files::dataFolder());
  }
  return *current;
}

}  // namespace

std::string getText(std::string_view key, std::string_view fallback) {
  const auto* value = store().find<std::string>(key);
  return value ? *value : std::string(fallback);
}
int getInt(std::string_view key, int fallback) {
  const int* value = store().find<int>(key);
  return value ? *value : fallback;
}
float getFloat(std::string_view key, float fallback) {
  const float* value = store().find<float>(key);
  return value ? *value : fallback;
}

void set(std::string_view key, std::string_view text) { store().set(key, std::string(text)); }
void set(std::string_view key, int value) { store().set(key, value); }
void set(std::string_view key, float value) { store().set(key, value); }

bool has(std::string_view key) { return store().has(key); }
void remove(std::string_view key) { store().remove(key); }
void removeAll() { store().removeAll(); }
void flush() { store().flush(); }

}  // namespace engine::preferences
