#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine::session {

/// What a server says that was started without a store for the records.
inline constexpr std::string_view kNoStore = "its server has been started without \"-js\"";

/// One device's way to the others: records that all share, and a wire for each room. Nothing waits here: whatever comes
/// back does so within `poll`.
class Line {
 public:
  /// Gets a record's text, empty where there is none, and returns the new one: empty removes it, none leaves it. It may
  /// run on another thread, and again where another device was faster, so that it owns all that it uses.
  using Change = std::function<std::optional<std::string>(const std::string& text)>;
  struct Record {
    std::string before, text;
    /// Rises with each change.
    std::uint64_t revision = 0;
  };
  using Answer = std::function<void(const Record& record)>;
  using Hear = std::function<void(const std::string& bytes)>;

  virtual ~Line() = default;

  /// Is carried out even if this line ends before the answer. A broken line never answers.
  virtual void change(const std::string& key, Change change, Answer answer) = 0;
  /// Tells from now on each change of this one record, and what anybody sends in its name, oneself included. Of several
  /// changes that wait the last may stand for all. The record lasts for as long as anybody listens to it.
  virtual void listen(const std::string& key, Answer changed, Hear heard) = 0;
  virtual void send(const std::string& bytes) = 0;
  /// As `send`. A line whose frames may stop repeats the last one by itself: for some seconds, and where one still
  /// waits for anybody until he comes.
  virtual void beat(const std::string& bytes, bool /*isWaiting*/) { send(bytes); }
  virtual void poll() = 0;
  /// Why nothing is ever answered, where that is known.
  virtual std::string_view problem() const { return {}; }
};

}  // namespace engine::session
