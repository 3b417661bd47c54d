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

  /// Exchanges the messages of one frame. Both processes call it in each frame, and also while their game runs none,
  /// because it is minimised or slow. False once the other process has ended or both have finished.
  bool step();
  /// Notes that this process needs no more frames. It still goes on for the other one.
  void finish() { hasFinished_ = true; }

  /// How many frames each message takes from now on. Messages never overtake earlier ones.
  int delay = 1;
  /// True to block everything to and from this process without telling anybody.
  bool isDown = false;

 private:
  friend class SocketLine;

  /// A changed record, or a message, which has no revision.
  struct Said {
    std::string key;
    Line::Record record;
  };
  struct Change {
    std::string key;
    Line::Change change;
    Line::Answer answer;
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
    /// The last sign of life, when the line repeated it, and when the game sent it.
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
  /// The records, of which both processes have the same copy. Each process changes them only in every other frame, so
  /// that they always agree.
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
