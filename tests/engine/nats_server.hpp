#pragma once

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <poll.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <chrono>
#include <csignal>
#include <string>
#include <thread>

#include "engine/files.hpp"
#include "engine/session/nats_line.hpp"

/// Starts a message server on a free port of this machine, and ends it when this object is destroyed.
class NatsServer {
 public:
  NatsServer() { start("-1"); }
  NatsServer(const NatsServer&) = delete;
  ~NatsServer() { kill(); }

  /// The address, with the login that the server asks for.
  std::string address() const { return "player:secret@127.0.0.1:" + port_; }

  void kill() {
    if (process_ == 0) return;
    ::kill(process_, SIGKILL);
    ::waitpid(process_, nullptr, 0);
    process_ = 0;
    ::close(probe_);
  }
  /// Starts it again after `kill`, on the same port and with the data that it had stored.
  void restart() {
    kill();
    start(port_);
  }
  /// Stops it from reading and answering. Its connections stay open.
  void freeze(bool isFrozen) {
    isFrozen_ = isFrozen;
    ::kill(process_, isFrozen ? SIGSTOP : SIGCONT);
  }

  /// Waits until the server has answered. Call it after each frame if frames take less time than in the game.
  void keepUp() {
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    if (process_ == 0 || isFrozen_) return;
    constexpr std::string_view kQuestion = "PING\r\n";
    if (::send(probe_, kQuestion.data(), kQuestion.size(), MSG_NOSIGNAL) > 0) awaitPong();
  }

 private:
  void start(const std::string& port) {
    std::filesystem::remove_all(folder_ / "ports");
    std::filesystem::create_directories(folder_ / "ports");
    std::vector<std::string> words{"nats-server",
                                   "-js",
                                   "-a",
                                   "127.0.0.1",
                                   "-p",
                                   port,
                                   "--user",
                                   "player",
                                   "--pass",
                                   "secret",
                                   "-sd",
                                   folder_ / "store",
                                   "--ports_file_dir",
                                   folder_ / "ports",
                                   "-l",
                                   folder_ / "log"};
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    if (posix_spawnp(&process_, "nats-server", nullptr, nullptr, arguments.data(), environ) != 0) {
      process_ = 0;
      ADD_FAILURE() << "nats-server is missing; ./check installs it";
      return;
    }
    const std::string says = "nats://127.0.0.1:";
    for (int i = 0; i < 500; ++i) {
      for (const auto& file : std::filesystem::directory_iterator(folder_ / "ports")) {
        const std::string ports = engine::files::read(file.path()).value_or("");
        const auto found = ports.find(says);
        if (found == ports.npos) continue;
        const auto begin = found + says.size();
        port_ = ports.substr(begin, ports.find('"', begin) - begin);
        openProbe();
        return openStore();
      }
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    ADD_FAILURE() << "nats-server does not answer";
  }

  void openProbe() {
    probe_ = ::socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in at{.sin_family = AF_INET,
                   .sin_port = htons(static_cast<std::uint16_t>(std::stoi(port_))),
                   .sin_addr = {htonl(INADDR_LOOPBACK)},
                   .sin_zero = {}};
    ASSERT_EQ(::connect(probe_, reinterpret_cast<const sockaddr*>(&at), sizeof at), 0);
    constexpr std::string_view kHello = R"(CONNECT {"verbose":false,"user":"player","pass":"secret"})"
                                        "\r\nPING\r\n";
    ::send(probe_, kHello.data(), kHello.size(), MSG_NOSIGNAL);
    awaitPong();
  }
  void awaitPong() const {
    std::string heard;
    pollfd answer{.fd = probe_, .events = POLLIN, .revents = 0};
    while (heard.find("PONG") == std::string::npos && ::poll(&answer, 1, 2000) > 0) {
      std::array<char, 4096> bytes{};
      const auto length = ::recv(probe_, bytes.data(), bytes.size(), 0);
      if (length <= 0) return;
      heard.append(bytes.data(), static_cast<std::size_t>(length));
    }
  }

  /// Sends a first request. It may take longer than the short timeouts of the tests.
  void openStore() {
    engine::session::NatsLine line(address());
    bool isOpen = false;
    line.change("first", [](const std::string&) { return std::nullopt; }, [&isOpen](const auto&) { isOpen = true; });
    for (int i = 0; i < 1000 && !isOpen; ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      line.poll();
    }
    EXPECT_TRUE(isOpen) << "nats-server has no store";
  }

  const std::filesystem::path folder_ = engine::files::dataFolder() / "nats";
  std::string port_;
  pid_t process_ = 0;
  int probe_ = -1;
  bool isFrozen_ = false;
};
