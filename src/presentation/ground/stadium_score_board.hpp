#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/graphics/texture.hpp"

class Team;

/// A big screen of the stadium: it shows the score, and the verdict of a review.
class StadiumScoreBoard : public engine::Component {
 public:
  /// All screens of the ground.
  static std::vector<StadiumScoreBoard*> allBoards;

  std::string yourFlag, yourName, yourScore, yourOvers, yourPlayer;
  std::string oppFlag, oppName, oppScore, oppOvers, oppPlayer;
  /// "BATSMAN" or "BOWLER"
  std::string yourPlayerStatus, oppPlayerStatus;
  /// True if the screen names the batsman and the bowler. False before anybody has batted.
  bool showsStatus = true;

  // The parts of a review's picture: its background, and what moves on it.
  engine::Object& bgHawk = anchor("bgHawk");
  engine::Object& blast = anchor("blast");
  engine::Object& decisionPending = anchor("decisionPending");
  engine::Object& runOut = anchor("runOut");
  engine::Object& notRunOut = anchor("notRunOut");

  // These act on all screens.
  static void setScoreBoard(const Team& yourTeam, const Team& oppTeam, std::string_view yourScore,
                            std::string_view oppScore, std::string_view yourOvers, std::string_view oppOvers,
                            bool isBatting);
  /// Shows who plays, before anybody has batted.
  static void announce(const Team& yourTeam, const Team& oppTeam);
  static void DecisionScreenHawk();
  static void BlastHawk();
  static void DecisionPendingScreenHawk();
  static void OutDecisionScreenHawk();
  static void NotOutDecisionScreenHawk();
  static void HideDecisionScreenHawk();

  void set(const Team& yourTeam, const Team& oppTeam, std::string_view yourScore, std::string_view oppScore,
           std::string_view yourOvers, std::string_view oppOvers, bool isBatting);
  void ShowHawkEyeScreen() { bgHawk.show(); }
  void ShowBlastAnimation();
  void ShowDecisionAnimation();
  void ShowOutAnimation();
  void ShowNotOutAnimation();
  void DisableHawkEyeElement();

 private:
  void wake() override;
  void lateUpdate() override;
  void destroyed() override;

  engine::Object& screen = anchor("screen");
  engine::TexturePtr picture;
  std::vector<std::string> painted;
};

/// Marks the place of a big screen, and makes one there.
class SpawnScoreboard : public engine::Component {
 public:
  /// The scale of the review's background.
  float backgroundratio = 0;

  void configure(const engine::Attributes& attributes) override;

 private:
  void wake() override;
};
