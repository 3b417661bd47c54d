#pragma once

#include <array>

#include "app/match_choice.hpp"

/// Figures of real matches between men, counted ball by ball. `playSeries` compares the game with them.
namespace app {

struct Real {
  const char* name;
  struct Phase {
    const char* overs;
    float lastOver;              // as a share of the innings; in a Test the over's number
    std::array<float, 8> rates;  // per 100 balls: 0, 1, 2, 3, 4, 6, wickets; then runs per over
  };
  std::array<Phase, 3> phases;
  std::array<float, 5> dismissals;  // percent: caught, bowled, leg before, run out, caught and bowled
  std::array<float, 2> extras;      // per 100 balls: wides, no-balls
  float allOut, firstRuns, firstWickets, wonByChase, drawn;
  std::array<float, 3> firstRunsBelow;  // 10, 50 and 90 percent of first innings stay below these
  struct Chase {
    int from, below;
    float won;  // percent
  };
  std::array<Chase, 4> chases;  // empty for a Test
  struct Batting {
    float runs, rate, outs;  // per innings; per 100 balls; per 100 balls
  };
  std::array<Batting, 11> places;   // by place in the batting order
  std::array<Batting, 4> settling;  // by balls already faced, see `kSettling`; `runs` is unused
};

constexpr std::array kSettling{5, 10, 30, 1'000'000};

// clang-format off
constexpr Real kTwenty{"T20",
  {{{"1-6",   0.3f,  {44.4f, 26.7f, 4.3f, 0.4f, 16.1f, 4.2f, 3.8f, 8.1f}},
    {"7-15",  0.75f, {29.2f, 45.6f, 6.7f, 0.2f,  9.3f, 4.9f, 4.0f, 7.9f}},
    {"16-20", 1,     {23.5f, 39.4f, 8.9f, 0.2f, 12.0f, 8.6f, 7.4f, 9.8f}}}},
  {63.4f, 16.7f, 6.0f, 8.1f, 2.8f}, {3.3f, 0.4f}, 7, 169, 6.1f, 50, 1, {126, 168, 211},
  {{{130, 150, 73}, {160, 170, 57}, {180, 190, 46}, {200, 220, 30}}},
  {{{28, 134, 4.5f}, {30, 137, 4.3f}, {26, 135, 4.6f}, {24, 133, 4.7f}, {20, 134, 5.0f}, {16, 135, 6.0f},
    {12, 136, 7.1f}, {8, 127, 9.2f}, {5, 106, 10.8f}, {3, 88, 11.2f}, {2, 71, 10.5f}}},
  {{{0, 104, 4.4f}, {0, 135, 5.0f}, {0, 145, 5.0f}, {0, 164, 6.1f}}}};
constexpr Real kOneDay{"One-day",
  {{{"1-10",  0.2f, {64.1f, 17.1f, 4.1f, 0.9f, 10.3f, 1.1f, 2.3f, 4.9f}},
    {"11-40", 0.8f, {49.5f, 34.8f, 4.8f, 0.5f,  6.7f, 1.5f, 2.2f, 5.1f}},
    {"41-50", 1,    {34.3f, 39.2f, 8.1f, 0.4f,  8.8f, 4.0f, 5.1f, 7.2f}}}},
  {58.6f, 18.7f, 11.5f, 6.1f, 3.0f}, {2.3f, 0.2f}, 36, 252, 8.0f, 50, 1, {154, 258, 341},
  {{{220, 250, 56}, {275, 300, 46}, {300, 325, 33}, {350, 999, 7}}},
  {{{35, 86, 2.4f}, {33, 86, 2.5f}, {36, 83, 2.1f}, {33, 84, 2.2f}, {29, 87, 2.6f}, {25, 88, 3.0f},
    {19, 89, 3.7f}, {15, 85, 4.4f}, {10, 78, 5.5f}, {7, 71, 6.5f}, {3, 56, 7.4f}}},
  {{{0, 61, 2.9f}, {0, 77, 3.0f}, {0, 86, 2.7f}, {0, 97, 2.6f}}}};
constexpr Real kTest{"Test",
  {{{"1-20",  20, {75.3f, 11.7f, 3.7f, 1.1f, 6.3f, 0.2f, 1.7f, 3.1f}},
    {"21-80", 80, {71.7f, 15.9f, 3.6f, 0.9f, 5.8f, 0.5f, 1.6f, 3.3f}},
    {"81 on", 1e9f, {69.7f, 17.1f, 3.7f, 0.8f, 6.0f, 0.7f, 2.0f, 3.4f}}}},
  {59.8f, 17.6f, 16.1f, 2.5f, 2.0f}, {0.2f, 0.5f}, 82, 332, 9.4f, 40, 15, {164, 316, 532},
  {},
  {{{34, 50, 1.4f}, {31, 50, 1.4f}, {34, 51, 1.5f}, {35, 53, 1.4f}, {35, 54, 1.4f}, {31, 54, 1.6f},
    {27, 55, 1.8f}, {19, 52, 2.4f}, {13, 50, 3.4f}, {9, 49, 4.1f}, {4, 42, 5.4f}}},
  {{{0, 40, 2.4f}, {0, 48, 2.4f}, {0, 52, 2.0f}, {0, 54, 1.4f}}}};
// clang-format on

inline const Real& realMatches(const MatchChoice& choice) {
  return choice.mode == "test" ? kTest : choice.overs > 20 ? kOneDay : kTwenty;
}

}  // namespace app
