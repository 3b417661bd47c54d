#pragma once

#include <string>
#include <string_view>

#include "engine/maths.hpp"

/// Names of one language's lines.
struct CommentarySoundPack {
  std::string thisIsInTheAirEvent = "thisIsInTheAir";
  std::string thatsOuttCaughtInTheFieldEvent = "thatsOutCaughtInTheField";
  std::string endScreenEvent = "endScreen";
};

/// The commentator. Silent for now.
class CommentaryAudio {
 public:
  static CommentaryAudio* instance;

  CommentarySoundPack* commentaryPack = &pack;

  void PlayEvent(std::string_view /*line*/) {}
  void pauseClip() {}
  void resumeClip() {}

  void DotBall(const auto& /*lastBall*/) {}
  void BattingSingle() {}
  void BattingDouble() {}
  void goodHit(engine::vec3 /*velocity*/) {}
  void four(int /*numberOfTimesBounced*/) {}
  void BattingSix() {}
  void BattingRunOut() {}
  void NiceCatchSentence() {}
  void NiceFielding2Words() {}
  void RainInterruption() {}
  void InningOverAllOut() {}
  void InningOverOversFinished() {}
  void MatchOverWon() {}
  void MatchOverLoss() {}
  void MatchOverTie() {}

 private:
  CommentarySoundPack pack;
};
inline CommentaryAudio* CommentaryAudio::instance = new CommentaryAudio;
