#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/graphics/texture.hpp"

class Team;
namespace engine {
class MeshRenderer;
}

/// A big screen of the stadium: it shows the score, and the verdict of a review.
class StadiumScoreBoard : public engine::Component {
 public:
  /// All screens of the ground.
  static std::vector<StadiumScoreBoard*> allBoards;

  /// What a screen says of one side.
  struct Side {
    std::string flag, name, score, overs, player;
    std::string status;  // "BATSMAN" or "BOWLER"
    bool operator==(const Side&) const = default;
  };
  Side your, opp;
  /// The status of both is shown; not at the toss.
  bool showsStatus = true;
  /// Of a review: its background, and what flashes on it.
  bool bgHawk = false;
  bool blast = false, decisionPending = false, runOut = false, notRunOut = false;

  // All screens.
  static void setScoreBoard(const Team& yourTeam, const Team& oppTeam, std::string_view yourScore,
                            std::string_view oppScore, std::string_view yourOvers, std::string_view oppOvers,
                            bool isBatting);
  static void DecisionScreenHawk();
  static void BlastHawk();
  static void DecisionPendingScreenHawk();
  static void OutDecisionScreenHawk();
  static void NotOutDecisionScreenHawk();
  static void HideDecisionScreenHawk();

  void set(const Team& yourTeam, const Team& oppTeam, std::string_view yourScore, std::string_view oppScore,
           std::string_view yourOvers, std::string_view oppOvers, bool isBatting);
  void ShowHawkEyeScreen() { bgHawk = true; }
  void ShowBlastAnimation() { blast = true; }
  void ShowDecisionAnimation() { decisionPending = true; }
  void ShowOutAnimation();
  void ShowNotOutAnimation();
  void DisableHawkEyeElement();

 private:
  void wake() override;
  void lateUpdate() override;
  void destroyed() override;
  void paint();
  void paintSide(const Side& side, float top);
  /// The word of the review in this moment; empty while it is off.
  std::string_view verdict() const;

  engine::MeshRenderer& screen;
  engine::TexturePtr picture;
  float shownFor = 0;  // seconds of the present verdict
  std::string painted;

 public:
  StadiumScoreBoard();
};
