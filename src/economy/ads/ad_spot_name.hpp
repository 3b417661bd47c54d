#pragma once

#include <string_view>

/// The names of all spots for advertisements, so that the compiler finds a misspelt one. The ending for a mode (such as
/// "_Tour") is the `adSuffix` of that mode.
struct AdSpotName {
#define SPOT(name) static constexpr std::string_view name = #name;
  // clang-format off
  SPOT(Pause) SPOT(BatsmanOut) SPOT(OverComplete) SPOT(inningSummary) SPOT(matchSummary) SPOT(PlayAgainZCLMode)
  SPOT(RestartZCLMode) SPOT(PauseExitZCLMode) SPOT(ExitZCLMode) SPOT(PauseZCLMode) SPOT(SixesInRow3)
  SPOT(WicketsInRow3) SPOT(Completes50) SPOT(Completes100) SPOT(TeamSelection) SPOT(MatchSettings)
  SPOT(StadiumSelection) SPOT(Target) SPOT(BatsmanSelection) SPOT(BatsmanWalkin) SPOT(BattingScorecard)
  SPOT(TossSelection) SPOT(ResumeSavedGame) SPOT(TournamentSetup) SPOT(MatchList) SPOT(ResetTournamentData)
  SPOT(SessionBreak) SPOT(DayBreak) SPOT(SaveAndExit) SPOT(Pause_Tour) SPOT(BatsmanOut_Tour) SPOT(OverComplete_Tour)
  SPOT(inningSummary_Tour) SPOT(matchSummary_Tour) SPOT(SixesInRow3_Tour) SPOT(WicketsInRow3_Tour)
  SPOT(Completes50_Tour) SPOT(Completes100_Tour) SPOT(Target_Tour) SPOT(BatsmanSelection_Tour) SPOT(BatsmanWalkin_Tour)
  SPOT(BattingScorecard_Tour) SPOT(TossSelection_Tour) SPOT(SaveAndExit_Tour) SPOT(ResumeSavedGame_Tour)
  SPOT(Pause_ZCL) SPOT(BatsmanOut_ZCL) SPOT(OverComplete_ZCL) SPOT(inningSummary_ZCL) SPOT(matchSummary_ZCL)
  SPOT(SixesInRow3_ZCL) SPOT(WicketsInRow3_ZCL) SPOT(Completes50_ZCL) SPOT(Completes100_ZCL) SPOT(Target_ZCL)
  SPOT(BatsmanSelection_ZCL) SPOT(BatsmanWalkin_ZCL) SPOT(BattingScorecard_ZCL) SPOT(TossSelection_ZCL)
  SPOT(Pause_Test) SPOT(BatsmanOut_Test) SPOT(OverComplete_Test) SPOT(inningSummary_Test) SPOT(matchSummary_Test)
  SPOT(SixesInRow3_Test) SPOT(WicketsInRow3_Test) SPOT(Completes50_Test) SPOT(Completes100_Test) SPOT(Target_Test)
  SPOT(BatsmanSelection_Test) SPOT(BatsmanWalkin_Test) SPOT(BattingScorecard_Test) SPOT(TossSelection_Test)
  SPOT(SaveAndExit_Test) SPOT(ResumeSavedGame_Test) SPOT(Pause_Quick) SPOT(BatsmanOut_Quick) SPOT(OverComplete_Quick)
  SPOT(inningSummary_Quick) SPOT(matchSummary_Quick) SPOT(SixesInRow3_Quick) SPOT(WicketsInRow3_Quick)
  SPOT(Completes50_Quick) SPOT(Completes100_Quick) SPOT(Target_Quick) SPOT(BatsmanSelection_Quick)
  SPOT(BatsmanWalkin_Quick) SPOT(BattingScorecard_Quick) SPOT(TossSelection_Quick) SPOT(SaveAndExit_Quick)
  SPOT(ResumeSavedGame_Quick) SPOT(AbandonedSeries_CT) SPOT(ResetTour_CT) SPOT(Pause_Career) SPOT(BatsmanOut_Career)
  SPOT(OverComplete_Career) SPOT(inningSummary_Career) SPOT(matchSummary_Career) SPOT(SixesInRow3_Career)
  SPOT(WicketsInRow3_Career) SPOT(Completes50_Career) SPOT(BatsmanSelection_Career) SPOT(BatsmanWalkin_Career)
  SPOT(BattingScorecard_Career) SPOT(TossSelection_Career) SPOT(PauseExit_Career) SPOT(Pause_WTC) SPOT(BatsmanOut_WTC)
  SPOT(OverComplete_WTC) SPOT(inningSummary_WTC) SPOT(matchSummary_WTC) SPOT(SixesInRow3_WTC) SPOT(WicketsInRow3_WTC)
  SPOT(Completes50_WTC) SPOT(BatsmanSelection_WTC) SPOT(BatsmanWalkin_WTC) SPOT(BattingScorecard_WTC)
  SPOT(TossSelection_WTC) SPOT(PauseExit_WTC) SPOT(PauseExit_KovaJourney) SPOT(Pause_KovaJourney)
  SPOT(matchSummary_KovaJourney) SPOT(nextLevel_KovaJourney) SPOT(Pause_Multiplayer1vs1)
  SPOT(BatsmanOut_Multiplayer1vs1) SPOT(OverComplete_Multiplayer1vs1) SPOT(inningSummary_Multiplayer1vs1)
  SPOT(matchSummary_Multiplayer1vs1) SPOT(SixesInRow3_Multiplayer1vs1) SPOT(WicketsInRow3_Multiplayer1vs1)
  SPOT(Completes50_Multiplayer1vs1) SPOT(Completes100_Multiplayer1vs1) SPOT(Target_Multiplayer1vs1)
  SPOT(BatsmanSelection_Multiplayer1vs1) SPOT(BatsmanWalkin_Multiplayer1vs1) SPOT(BattingScorecard_Multiplayer1vs1)
  SPOT(TossSelection_Multiplayer1vs1) SPOT(InningsBreak) SPOT(MatchResult) SPOT(SaveAndExit_WTC)
  SPOT(ResumeSavedGame_WTC)
  // clang-format on
#undef SPOT
};
