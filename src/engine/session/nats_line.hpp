#pragma once

#include <memory>
#include <string>

#include "engine/session/line.hpp"

namespace engine::session {

/// Joins players anywhere through a NATS server (`nats-server -js`): records lie in its key-value store "rooms", and
/// each room has a subject. A thread of its own asks the server, says that the player is there and keeps his room, so
/// that neither a silent server nor a slow game disturbs the other side.
class NatsLine final : public Line {
 public:
  /// As "tls://user:password@game.example.org:4222"; it is never logged. Without "tls://" the server decides whether
  /// anybody may read along.
  explicit NatsLine(const std::string& address);
  ~NatsLine() override;
  NatsLine(const NatsLine&) = delete;
  NatsLine& operator=(const NatsLine&) = delete;

  void change(const std::string& key, Change change, Answer answer) override;
  void listen(const std::string& key, Answer changed, Hear heard) override;
  void send(const std::string& bytes) override;
  void beat(const std::string& bytes, bool isWaiting) override;
  void poll() override;
  std::string_view problem() const override;

 private:
  std::shared_ptr<class NatsWire> wire_;
  Answer changed_;
  Hear heard_;
  /// What still arrives from the room before it is not meant any more.
  int listens_ = 0;
};

}  // namespace engine::session
