#pragma once

#include <string>
#include <vector>

#include "engine/single.hpp"

/// Tells the player during a match how many runs are missing for the next place on the board, or for its prize.
class MatchProgressMessageGenerator : public engine::Single<MatchProgressMessageGenerator> {
 public:
  static inline engine::Ref<MatchProgressMessageGenerator>& mg = instance;

  /// Sets which message a rank gets, by texts such as "1-3-rank" or "4-60-reward", and the prize of each rank.
  void initialiseFromConfig(const std::vector<std::string>& messageConfig, std::vector<int> prizes);
  /// Sets the scores of the board, the best first, and the player's own best.
  void init(std::vector<int> scores, int best);
  void setLBfromData(const std::vector<int>& scores, int length);
  std::string messageToShow(int index) const;
  void generateAndShow(int currentRuns, float currentOvers, float totalOvers) const;

  void messageRank(int needed, int rank) const;
  bool messageYourBest(int needed) const;
  void messageReward(int needed, int reward) const;

  // Give the same messages to a menu, as three texts. False where there is nothing to tell.
  bool getMenuSceneRankMessage(std::string& needed, std::string& message1, std::string& message2) const;
  bool getMenuSceneBestScoreMessage(std::string& needed, std::string& message1, std::string& message2) const;
  bool getMenuSceneRewardMessage(std::string& needed, std::string& message1, std::string& message2) const;

 private:
  void start() override;

  std::vector<int> rewards, runs;
  int yourBest = 0;
  /// The ranks `first` to `last`, and which message they get.
  struct Band {
    int first, last;
    std::string kind;
  };
  std::vector<Band> bands;
};
