#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/session/line.hpp"

namespace engine::session {

/// Joins two processes by a pair of sockets, in step: neither begins its next frame before it has heard what the other
/// said in this one. So every message takes as many frames in each run.
class SocketExchange {
 public:
  /// `number` is 0 in one process and 1 in the other.
  SocketExchange(int socket, int number) : socket_(socket), number_(number) {}

  /// Both sides call it in each frame, and also while the game has none: minimised, or slow. False once the other
  /// process is gone, or both have finished.
  bool step();
  /// This side needs no other frame, but goes on for the other one.
  void finish() { hasFinished_ = true; }

  /// Frames that everything takes from now on. Nothing overtakes what was said before it.
  int delay = 1;
  /// Nothing passes to this process or from it, and nobody is told.
  bool isDown = false;

 private:
  friend class SocketLine;

  /// A record as it has become, or a message, which has no revision.
  struct Said {
    std::string key;
    Line::Record record;
  };
  struct Change {
    std::string key;
    Line::Change change;
    std::function<void(const Line::Record&)> answer;
  };
  /// What a line has asked for, as long as it lives.
  struct Ear {
    std::string key;
    Line::Answer changed;
    Line::Hear heard;
    struct Due {
      std::int64_t frame;
      std::function<void()> tell;
    };
    std::vector<Due> due;
    /// The last beat, and when the line has repeated it and the game has said it.
    std::string beat;
    bool isWaiting = false;
    std::int64_t beatAt = 0, lastWord = 0;
  };

  void repeatBeats();
  void changeRecords();
  struct Batch {
    bool isLast = false;
    std::vector<Said> said;
  };
  bool send() const;
  std::optional<Batch> receive() const;
  void tell(const Said& said);

  const int socket_, number_;
  bool hasFinished_ = false;
  std::int64_t frame_ = 0, lastDue_ = 0;
  /// Both processes hold the same. Each changes them in every other frame, so that they never disagree.
  std::map<std::string, Line::Record> records_;
  std::uint64_t revision_ = 0;
  std::vector<Change> changes_;
  std::vector<Said> said_;
  std::vector<std::weak_ptr<Ear>> ears_;
};

class SocketLine final : public Line {
 public:
  explicit SocketLine(SocketExchange& exchange);

  void change(const std::string& key, Change change, Answer answer) override;
  void listen(const std::string& key, Answer changed, Hear heard) override;
  void send(const std::string& bytes) override;
  void beat(const std::string& bytes, bool isWaiting) override;
  void poll() override;

 private:
  SocketExchange& exchange_;
  const std::shared_ptr<SocketExchange::Ear> ear_;
};

}  // namespace engine::session
