#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/json.hpp"
#include "engine/session/line.hpp"
#include "engine/session/signature.hpp"

/// Two players on two devices, or in one process, share a room and tell each other what happens.
namespace engine::session {

struct Player {
  std::string id, name, picture;
  FIELDS(id, name, picture)
};

/// A player's place, from when he comes until he leaves for good, whether or not he is there.
struct Seat {
  /// By which all know what he says.
  std::string key;
  Player player;
  /// Others may write that they miss him; who was there all the time takes his place again.
  bool isHere = true;
  std::uint32_t returns = 0;
  /// Signed with his key: nobody else can give his place up.
  std::string farewell{};
  FIELDS(key, player, isHere, returns, farewell)

  bool hasLeft = false;
};

/// What both devices agree on.
struct Room {
  std::vector<Seat> seats;
  int master = 0;
  /// Nobody else may come.
  bool isClosed = false;
  FIELDS(seats, master, isClosed)
};

/// Why a search or a return fails without any answer.
inline constexpr std::string_view kNoAnswer = "the server does not answer";

struct News {
  enum class Kind {
    /// Both are there, also after a return.
    started,
    /// The room was closed before anybody came.
    alone,
    /// A search or a return has come to nothing; the text says why.
    failed,
    /// This device is out of the room, but may come back.
    lost,
    away,
    joined,
    /// For good.
    left,
    master,
    message,
    chat
  };
  Kind kind{};
  /// Whom it is about, or who says it.
  int seat = 0;
  int about = 0;
  std::string text{};
};

/// One player's stay in one room. Every message arrives once, in the order in which its sender said it, however often
/// either drops out; he hears his own too. `step` is called once a frame and has what that brings.
///
///     Session session(player, kinds);
///     session.find(std::make_unique<LocalLine>(), "5 overs");
///     for (const News& news : session.step()) ...
class Session {
 public:
  /// Messages are about a number from 0 to below `kinds`; others are dropped.
  Session(Player player, int kinds);
  Session(const Session&) = delete;
  Session& operator=(const Session&) = delete;

  /// Looks for somebody who wants to play the same.
  void find(std::unique_ptr<Line> line, std::string_view game);
  /// Into the room of that name, which is made by whoever comes first.
  void enter(std::unique_ptr<Line> line, std::string_view name);
  /// Waits no longer. The news is `alone`, or `started` where somebody has just sat down.
  void close();
  /// Out of the room at once, as if the line had broken: nobody is told.
  void dropOut();
  /// To one's own seat, after the session was lost.
  void comeBack(std::unique_ptr<Line> line);
  /// Gives the seat up, after a loss over a new line. A drop is to end without this.
  void leave(std::unique_ptr<Line> line = nullptr);

  /// False where the text is too long. What is said while the line is down arrives after the return.
  bool send(int about, std::string_view text);
  /// Only for who is there at the moment.
  bool chat(std::string_view text);
  /// Messages wait meanwhile, as while a scene loads.
  void hold(bool isHeld) { isHeld_ = isHeld; }

  /// The outcome of a start has a frame for itself; then come people, then messages.
  std::vector<News> step();

  const Room& room() const { return room_; }
  const std::string& name() const { return name_; }
  /// One's own.
  int seat() const { return me_; }
  bool isOpen() const { return state_ == State::open; }
  /// Seconds to the others and back; 0 while that is not known.
  double ping() const { return line_ ? ping_ : 0; }

 private:
  enum class State { none, searching, waiting, knocking, open, lost };
  struct Letter {
    enum class Kind { message, chat, beat };
    Kind kind{};
    int seat = 0;
    std::int64_t number = 0;
    int about = 0;
    std::string text{};
    /// How many of the other's messages have arrived.
    std::int64_t heard = 0;
    /// Of the room as the sender knew it.
    std::uint64_t revision = 0;
    FIELDS(kind, seat, number, about, text, heard, revision)
  };
  struct Sent {
    Letter letter;
    std::int64_t at = 0;
  };
  struct Unopened {
    std::string bytes;
    Letter letter;
    bool isSigned = false;
  };

  void begin(std::unique_ptr<Line> line);
  void seek();
  void ask();
  void sitDown(std::string name);
  void listen();
  void settle();
  void takeSeatAgain();
  Line::Change sit() const;
  bool hasBeenAway() const;
  void startOver();
  void leaveEmptyRoom();
  void start(News::Kind outcome);
  void end(State state, News::Kind outcome, std::string_view why = {});
  void withdraw();

  void changed(const Line::Record& record);
  void catchUp();
  void tellChanges(const Room& before);
  void restore();

  void post(Letter& letter);
  void repeat();
  void drop(std::string_view why);
  void receive(const std::string& bytes);
  void openLetters();
  void take(const Letter& letter);
  void keepAlive();
  void markAway();
  const Seat* other() const;

  const Signature signature_;
  const Player player_;
  const int kinds_;
  std::unique_ptr<Line> line_;
  State state_ = State::none;
  bool isClosing_ = false;
  /// The other one has been heard, in this room.
  bool hasMet_ = false;
  std::int64_t now_ = 0;

  /// Where the room that waits for such a game is named; empty in a friend's room.
  std::string openings_;
  /// The room that others may find, while this device searches.
  std::string home_;
  std::string name_;
  Room room_;
  std::uint64_t revision_ = 0;
  /// The newest change that came while this device was not inside.
  Line::Record missed_;
  int me_ = 0;

  std::int64_t said_ = 0, confirmed_ = 0, chats_ = 0, beats_ = 0;
  std::deque<Sent> kept_;
  std::vector<Unopened> unopened_;
  int dropped_ = 0;
  // By seat.
  std::array<std::int64_t, 2> heard_{}, heardChats_{}, heardAt_{};
  std::array<std::map<std::int64_t, Letter>, 2> early_;
  /// On a clock that never stops: when it last heard itself, and until when the other may tell it that it was away.
  std::int64_t heardItselfAt_ = 0, missedUntil_ = 0;
  std::int64_t beatAt_ = 0;
  double beatTime_ = 0, ping_ = 0;

  std::optional<News> outcome_;
  std::vector<News> people_, messages_;
  bool isHeld_ = false;
};

}  // namespace engine::session
