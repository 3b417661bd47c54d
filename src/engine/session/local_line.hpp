#pragma once

#include <vector>

#include "engine/session/line.hpp"

namespace engine::session {

/// Joins players within this process, for a game without a host.
class LocalLine final : public Line {
 public:
  LocalLine();
  ~LocalLine() override;
  LocalLine(const LocalLine&) = delete;
  LocalLine& operator=(const LocalLine&) = delete;

  void change(const std::string& key, Change change, Answer answer) override;
  void listen(const std::string& key, Answer changed, Hear heard) override;
  void send(const std::string& bytes) override;
  void poll() override;

  /// Breaks the connection without telling anybody, for tests.
  void cut() { isCut_ = true; }

 private:
  std::string key_;
  Answer changed_;
  Hear heard_;
  std::vector<std::function<void()>> due_;
  bool isCut_ = false;
};

}  // namespace engine::session
