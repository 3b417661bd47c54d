#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/single.hpp"

/// Tells at the side of a match what the next place of a board, or its prize, still needs.
class MatchProgressMessageGenerator : public engine::Single<MatchProgressMessageGenerator> {
 public:
  static inline engine::Ref<MatchProgressMessageGenerator>& mg = instance;

  /// Bands of ranks such as "1-3-rank" or "4-60-reward", and what each rank wins.
  void initialiseFromConfig(const std::vector<std::string>& messageConfig, std::vector<int> prizes);
  /// The board's scores, the best first.
  void init(std::vector<int> scores, int best);
  void setLBfromData(const std::vector<int>& scores, int length);
  std::string messageToShow(int index) const;
  void generateAndShow(int currentRuns, float currentOvers, float totalOvers) const;

  void messageRank(int needed, int rank) const;
  bool messageYourBest(int needed) const;
  void messageReward(int needed, int reward) const;

  // The same for a menu, as three texts; false where there is nothing to tell.
  bool getMenuSceneRankMessage(std::string& needed, std::string& message1, std::string& message2) const;
  bool getMenuSceneBestScoreMessage(std::string& needed, std::string& message1, std::string& message2) const;
  bool getMenuSceneRewardMessage(std::string& needed, std::string& message1, std::string& message2) const;

 private:
  void start() override;

  std::vector<int> rewards, runs;
  int yourBest = 0;
  /// Ranks `first` to `last`.
  struct Band {
    int first, last;
    std::string kind;
  };
  std::vector<Band> bands;
};
