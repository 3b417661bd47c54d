#include "app/options.hpp"

#include <gtest/gtest.h>

#include "engine/text.hpp"

namespace {

/// Reads options from a line as it is typed, with blanks between the words.
app::Options read(std::string_view line) {
  std::vector<std::string> words = engine::text::split(line, " ");
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  return app::readOptions(arguments);
}

/// The message that is shown if an option is not accepted.
std::string refusal(std::string_view line) {
  try {
    read(line);
    return {};
  } catch (const app::UnknownWord& problem) {
    return problem.what();
  }
}

}  // namespace

TEST(Options, SayWhatIsKnownWhereAWordIsNot) {
  const struct {
    const char *line, *known;
  } cases[] = {
      {"--mode tset", "match, chase, test"},
      {"--difficulty hard", "EASY, MEDIUM, HARD"},
      {"--time NOON", "DAY, AFTERNOON"},
      {"--stadium nowhere", "std_qen"},
      {"--side XYZ", "IND"},
      {"--mode test --against PNG", "IND"},
      {"--auction IND", "MI, RCB"},
      {"--controls stick", "classic, classic-hybrid, classic-pro, joystick-pro, joystick-master"},
  };
  for (const auto& [line, known] : cases) EXPECT_NE(refusal(line).find(known), std::string::npos) << line;
  EXPECT_EQ(refusal("--tournament X --side KHA"), "") << "a tournament knows its own sides";
  EXPECT_EQ(refusal("--mode test --side IND --against AUS --time NIGHT --stadium std_qen --difficulty HARD"), "");
}

TEST(Options, SayWhatIsWrong) {
  const struct {
    const char *line, *message;
  } cases[] = {
      {"--watch --foo", "There is no option --foo; --help lists all."},
      {"--size 12", "--size does not take 12."},
      {"--size 30000x30000", "--size does not take 30000x30000."},
      {"--size --watch", "--size needs a value; --help tells which."},
      {"--seed", "--seed needs a value; --help tells which."},
      {"--test forceEdge,foo",
       "--test does not know foo. There are KeeperOutOfRange, disableBattingAI, forceEdge, "
       "writingLogFile."},
      {"--mode tournament", "--mode tournament needs --headless; you play tournaments from the menu."},
  };
  for (const auto& [line, message] : cases) EXPECT_EQ(refusal(line), message);
  EXPECT_EQ(refusal("--mode tournament --headless --overs 5"), "");
}

TEST(Options, FindAnOpponentWhereOneSideIsNamed) {
  EXPECT_EQ(read("--side AUS").match.against, "IND");
  EXPECT_EQ(read("--against IND").match.side, "AUS");
  EXPECT_EQ(read("--matches 5").match.against, "") << "it is drawn";
}

TEST(Options, LetNoFilmStandStill) {
  EXPECT_GT(read("--film pictures --every 0").every, 0);
  EXPECT_NE(refusal("--film pictures --at inf"), "");
}
