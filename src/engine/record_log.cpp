#include "engine/record_log.hpp"

#include <fcntl.h>
#include <unistd.h>

#include <array>
#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <cstring>
#include <mutex>
#include <thread>

#include "engine/files.hpp"
#include "engine/log.hpp"

namespace engine {

namespace {

/// In front of every record, in the machine's byte order.
struct Head {
  std::uint32_t length;
  std::uint32_t checksum;
};

std::uint32_t checksum(std::string_view record) {
  std::uint32_t sum = 2'166'136'261u ^ static_cast<std::uint32_t>(record.size());
  for (const char c : record) sum = (sum ^ static_cast<unsigned char>(c)) * 16'777'619u;
  return sum;
}

std::string framed(std::string_view record) {
  const Head head{static_cast<std::uint32_t>(record.size()), checksum(record)};
  std::string bytes(sizeof head, '\0');
  std::memcpy(bytes.data(), &head, sizeof head);
  return bytes.append(record);
}

}  // namespace

struct RecordLog::State {
  std::filesystem::path path;
  std::vector<std::string> records;
  int file = -1;
  off_t length = 0;

  std::mutex mutex;
  std::condition_variable changed;
  bool dirty = false;
  bool ending = false;
  std::thread flusher;

  explicit State(std::filesystem::path where) : path(std::move(where)) {
    readAll();
    open();
    flusher = std::thread([this] { flushEverySecond(); });
  }
  ~State() {
    {
      const std::lock_guard lock(mutex);
      ending = true;
    }
    changed.notify_one();
    flusher.join();
    if (file >= 0) ::close(file);
  }

  void readAll() {
    const std::string bytes = files::read(path).value_or("");
    std::size_t at = 0;
    for (Head head; at + sizeof head <= bytes.size(); at += sizeof head + head.length) {
      std::memcpy(&head, bytes.data() + at, sizeof head);
      const auto record = std::string_view(bytes).substr(at + sizeof head, head.length);
      if (record.size() != head.length || checksum(record) != head.checksum) break;
      records.emplace_back(record);
    }
    length = static_cast<off_t>(at);
    if (at < bytes.size()) logWarning(path.string() + ": a torn record at the end was dropped");
  }

  void open() {
    const std::lock_guard lock(mutex);
    if (file >= 0) ::close(file);
    file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0644);
    if (file < 0 || ::ftruncate(file, length) != 0) logError("Cannot write " + path.string());
  }

  void flushEverySecond() {
    std::unique_lock lock(mutex);
    while (true) {
      changed.wait(lock, [this] { return dirty || ending; });
      if (!dirty) return;
      changed.wait_for(lock, std::chrono::milliseconds(500), [this] { return ending; });
      dirty = false;
      const int copy = ::dup(file);
      lock.unlock();
      if (copy >= 0) {
        ::fdatasync(copy);
        ::close(copy);
      }
      lock.lock();
    }
  }
};

RecordLog::RecordLog(std::filesystem::path path) : state_(std::make_unique<State>(std::move(path))) {}
RecordLog::~RecordLog() = default;
RecordLog::RecordLog(RecordLog&&) noexcept = default;
RecordLog& RecordLog::operator=(RecordLog&&) noexcept = default;

const std::vector<std::string>& RecordLog::records() const { return state_->records; }

bool RecordLog::append(std::string_view record) {
  State& s = *state_;
  const std::string bytes = framed(record);
  {
    const std::lock_guard lock(s.mutex);
    if (::pwrite(s.file, bytes.data(), bytes.size(), s.length) != static_cast<ssize_t>(bytes.size())) {
      logError("Cannot write " + s.path.string());
      if (s.file >= 0 && ::ftruncate(s.file, s.length) != 0) logError("Cannot shorten " + s.path.string());
      return false;
    }
    s.length += static_cast<off_t>(bytes.size());
    s.dirty = true;
  }
  s.changed.notify_one();
  s.records.emplace_back(record);
  return true;
}

bool RecordLog::restart(const std::vector<std::string>& records) {
  std::string bytes;
  for (const std::string& record : records) bytes += framed(record);
  if (!files::write(state_->path, bytes)) return false;
  state_->records = records;
  state_->length = static_cast<off_t>(bytes.size());
  state_->open();
  return true;
}

void RecordLog::erase() {
  const auto path = state_->path;
  state_.reset();
  files::remove(path);
}

}  // namespace engine
