#include <gtest/gtest.h>

#include "match/ball_char.hpp"
#include "match/innings.hpp"
#include "match/over_management.hpp"
#include "match/score_book.hpp"

// Two whole matches with the cards that a scorer fills in by hand. Runs off a wide are the batsman's.

namespace {

struct Written {
  const char* balls;
  const char* card;
};

constexpr Written rovers{R"(
4 overs
Rovers: Ash, Birch, Cedar, Doum, Elm, Fir, Gum, Hazel, Ivy, Juniper, Kapok
Wanderers: Lark, Merlin, Nightjar, Owl, Plover, Quail, Rook, Swift, Teal, Uguisu, Vulture

Vulture: 0 1 4 Wd 2 Wb 0
Teal:    Nb+4 6 3lb Wd+1 RO+1 1 0 W
Vulture: 0 0 0 0 0 0
Teal:    ROn+1 Wl 4b 5 Nb+RO+1 0 6

Kapok:   6 6 0 1 Nb 3 2
Juniper: W 4 Wd+4 1 0 0 6
Kapok:   6 6
)",
                         R"(Rovers 44/6 (4.0 overs)
  Ash                  run out                 15 (  5)  1x4 1x6
  Birch                b Vulture                6 (  3)  1x4 0x6
  Cedar                run out                  2 (  8)  0x4 0x6
  Doum                 c, b Teal                0 (  2)  0x4 0x6
  Elm                  run out                  2 (  1)  0x4 0x6
  Fir                  lbw b Teal               0 (  1)  0x4 0x6
  Gum                  not out                 15 (  4)  0x4 1x6
  Extras (w 2, nb 2)                            4
  Fall of wickets: 1-8 (Birch, 0.5), 2-25 (Ash, 1.3), 3-26 (Doum, 1.6), 4-27 (Cedar, 3.1), 5-27 (Fir, 3.2), 6-38 (Elm, 3.4)
  Teal                 2.0-0-36-2
  Vulture              2.0-1-8-1
Wanderers 47/1 (2.2 overs)
  Lark                 not out                 21 (  8)  0x4 3x6
  Merlin               c, b Juniper             3 (  2)  0x4 0x6
  Nightjar             not out                 21 (  4)  2x4 2x6
  Extras (w 1, nb 1)                            2
  Fall of wickets: 1-19 (Merlin, 1.1)
  Juniper              1.0-0-16-1
  Kapok                1.2-0-31-0
)"};

/// A maiden that ends with a wicket, one that a wide spoils, and a side that is all out.
constexpr Written harbour{R"(
3 overs
Harbour: Anna, Berta, Clara, Dora, Emma, Frida, Gerda, Hanna, Irma, Johanna, Klara
Castle: Lena, Marta, Nora, Olga, Paula, Rosa, Selma, Thea, Ursula, Vera, Wilma

Wilma: 0 0 0 0 0 W
Vera:  0 0 Wd 0 0 0 0
Wilma: 1 1 1 1 1 1

Klara:   W W W W W W
Johanna: W 2 W W 1 W
)",
                          R"(Harbour 7/1 (3.0 overs)
  Anna                 c, b Wilma               0 (  6)  0x4 0x6
  Berta                not out                  3 (  9)  0x4 0x6
  Clara                not out                  3 (  3)  0x4 0x6
  Extras (w 1, nb 0)                            1
  Fall of wickets: 1-0 (Anna, 0.6)
  Vera                 1.0-0-1-0
  Wilma                2.0-1-6-1
)"
                          R"(Castle 3/10 (2.0 overs)
  Lena                 c, b Klara               0 (  1)  0x4 0x6
  Marta                c, b Johanna             0 (  1)  0x4 0x6
  Nora                 c, b Klara               0 (  1)  0x4 0x6
  Olga                 c, b Klara               0 (  1)  0x4 0x6
  Paula                c, b Klara               0 (  1)  0x4 0x6
  Rosa                 c, b Klara               0 (  1)  0x4 0x6
  Selma                c, b Klara               0 (  1)  0x4 0x6
  Thea                 c, b Johanna             0 (  1)  0x4 0x6
  Ursula               c, b Johanna             2 (  2)  0x4 0x6
  Vera                 c, b Johanna             0 (  1)  0x4 0x6
  Wilma                not out                  1 (  1)  0x4 0x6
  Extras (w 0, nb 0)                            0
  Fall of wickets: 1-0 (Lena, 0.1), 2-0 (Nora, 0.2), 3-0 (Olga, 0.3), 4-0 (Paula, 0.4), 5-0 (Rosa, 0.5), 6-0 (Selma, 0.6), 7-0 (Marta, 1.1), 8-2 (Ursula, 1.3), 9-2 (Vera, 1.4), 10-3 (Thea, 1.6)
  Johanna              1.0-0-3-4
  Klara                1.0-1-0-6
)"};

/// Ash is caught when the batsmen have crossed, Cedar is hurt before his first ball and comes back; a substitute bowls.
constexpr Written mariners{R"(
1 overs
Mariners: Ash, Birch, Cedar, Doum, Elm
Rangers: Lark, Merlin, Nightjar, Owl, Plover, Quail, Rook, Swift, Teal, Uguisu, Vulture, Wren

Wren: 0 W
Wren to Birch: 1
Wren to Doum: 6r Wb
Wren to Cedar: 4
)",
                           R"(Mariners 11/2 (1.0 overs)
  Ash                  c, b Wren                0 (  2)  0x4 0x6
  Birch                not out                  1 (  1)  0x4 0x6
  Cedar                not out                  4 (  1)  1x4 0x6
  Doum                 b Wren                   6 (  2)  0x4 0x6
  Extras (w 0, nb 0)                            0
  Fall of wickets: 1-0 (Ash, 0.2), 2-7 (Doum, 0.5)
  Wren                 1.0-0-11-2
)"};

}  // namespace

TEST(Scoring, CardsAreAsWrittenByHand) {
  for (const Written& match : {rovers, harbour, mariners}) EXPECT_EQ(ScoreBook::score(match.balls), match.card);
}

TEST(Scoring, BallsReadAsOnTheStrip) {
  ScoreBook book(5, {"A"}, {"B"});
  book.bowl("Player 11", "0 1 4 6 Nb+6 Nb+2 Nb Wd Wd+1 W RO+1 Wd+RO+1 Nb+RO");
  std::string strip;
  for (const auto& ball : book.innings().overManager->overs.front()->balls) strip += ball->ballStatus() + " ";
  EXPECT_EQ(strip, "0 1 4 6 Nb+6 Nb+2 Nb Wd Wd+1 W W+1 ");
}

TEST(Scoring, FreeHitFollowsANoBallOnly) {
  ScoreBook book(5, {"A"}, {"B"});
  book.bowl("Player 11", "Nb Wd 0 Nb 1");
  std::string hits;
  for (const auto& ball : book.innings().overManager->currentOver->balls) hits += ball->isFreeHit ? '1' : '0';
  EXPECT_EQ(hits, "01001");
}
