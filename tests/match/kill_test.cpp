// Kills the game again and again while it plays a match, in a process of its own.

#include <gtest/gtest.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <filesystem>
#include <thread>

#include "engine/files.hpp"
#include "engine/random.hpp"
#include "engine/text.hpp"

namespace {

namespace fs = std::filesystem;
using Clock = std::chrono::steady_clock;

/// Runs the game, and reads what it prints line by line.
class RunningGame {
 public:
  RunningGame(const std::string& options, const fs::path& data) {
    auto words = engine::text::split("cricket --keep " + options + " --data", " ");
    words.push_back(data);
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    int ends[2];
    if (::pipe(ends) != 0) throw std::runtime_error("no pipe");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    const fs::path program = fs::read_symlink("/proc/self/exe").replace_filename("cricket");
    const int error = posix_spawn(&process_, program.c_str(), &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    ::close(ends[1]);
    if (error != 0) throw std::runtime_error("the game does not start");
    output_ = ::fdopen(ends[0], "r");
  }
  ~RunningGame() { std::fclose(output_); }

  std::vector<std::string> balls;
  std::string cards;

  /// Reads until there are so many balls, or until the game has ended.
  void readBalls(std::size_t count) {
    for (char line[2000]; balls.size() < count && std::fgets(line, sizeof line, output_);)
      if (std::string_view(line).starts_with("Innings "))
        balls.emplace_back(line);
      else if (!balls.empty())
        cards += line;
  }
  void kill() const { ::kill(process_, SIGKILL); }
  /// Reads the rest. Returns the status of the process, which is 0 if it has played to the end.
  int finish() {
    readBalls(SIZE_MAX);
    int status = 0;
    ::waitpid(process_, &status, 0);
    return status;
  }

 private:
  pid_t process_ = 0;
  std::FILE* output_ = nullptr;
};

struct Case {
  const char* name;
  const char* options;
  int kills;
  /// How many balls lie between two kills, at most.
  int balls;
};
void PrintTo(const Case& c, std::ostream* out) { *out << c.name; }

struct AKilledMatch : testing::TestWithParam<Case> {
  engine::Random moments{9};
  int kills = 0;

  /// Kills the game after some balls, at a random moment of the next one. Sometimes it does so while the game is
  /// loading.
  void killSoon(RunningGame& game, Clock::duration ball) {
    const bool whileLoading = moments.chance(10);
    if (!whileLoading) game.readBalls(static_cast<std::size_t>(moments.range(1, GetParam().balls + 1)));
    std::this_thread::sleep_for(moments.value() * (whileLoading ? std::chrono::milliseconds(300) : ball));
    game.kill();
  }

  void playThroughKills(const std::string& options, const fs::path& data) {
    RunningGame whole(options, data / "whole");
    whole.readBalls(1);
    const auto begin = Clock::now();
    ASSERT_EQ(whole.finish(), 0);
    const auto ball = (Clock::now() - begin) / std::ssize(whole.balls);

    // The last ball that was printed may be played again, because the umpire may not have decided it yet. No ball
    // before it may be.
    auto last = whole.balls.begin();
    while (true) {
      RunningGame game(options, data / "killed");
      if (kills < GetParam().kills) killSoon(game, ball);
      const int status = game.finish();
      if (!game.balls.empty()) {
        const auto from = std::ranges::search(last, whole.balls.end(), game.balls.begin(), game.balls.end());
        ASSERT_FALSE(from.empty()) << "after " << *last << "came " << engine::text::join(game.balls, "");
        last = from.end() - 1;
      }
      // After a kill that came after the last ball, no ball is left to play, and so no cards are printed.
      if (status == 0 && !game.balls.empty()) ASSERT_EQ(game.cards, whole.cards);
      if (status != 0) ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "it ended with " << status;
      // The save is removed with the last ball, perhaps before that ball is printed.
      if (whole.balls.end() - last <= (fs::exists(data / "killed/match_KeptMatch.log") ? 1 : 2)) return;
      ++kills;
    }
  }
};

}  // namespace

TEST_P(AKilledMatch, GoesOnAsIfNothingHadHappened) {
  for (int seed = 1; kills < GetParam().kills && !HasFailure(); ++seed) {
    const std::string options = GetParam().options + (" --seed " + std::to_string(seed));
    SCOPED_TRACE(options);
    playThroughKills(options, engine::files::dataFolder() / (GetParam().name + std::to_string(seed)));
  }
}

TEST(ASecondGame, EndsWhileTheFirstIsOpen) {
  const auto data = engine::files::dataFolder() / "shared";
  RunningGame first("--overs 50", data);
  first.readBalls(1);
  RunningGame second("--overs 50", data);
  const int status = second.finish();
  EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 1) << status;
  EXPECT_TRUE(second.balls.empty());
  first.kill();
  first.finish();
  RunningGame third("--overs 50", data);
  third.readBalls(1);
  EXPECT_FALSE(third.balls.empty());
  third.kill();
  third.finish();
}

INSTANTIATE_TEST_SUITE_P(AHundredTimes, AKilledMatch,
                         testing::Values(Case{"Played", "--overs 5", 25, 4},
                                         Case{"PlayedChase", "--overs 5 --mode chase --controls swipe", 20, 3},
                                         Case{"Scripted", "--overs 10 --scripted", 30, 10},
                                         Case{"ScriptedTest", "--overs 30 --mode test --scripted", 25, 60}));
