#pragma once

#include "engine/single.hpp"

/// The named points of the pitch on which a match stands: where people go, where a ball is let go, how a bat is held.
/// Their places are in `resources/templates/std_positions.xml`.
class StdPositions : public engine::Single<StdPositions> {
 public:
  static inline engine::Ref<StdPositions>& s = instance;

  // Pitch and field.
  engine::Object& pitchStartV = anchor("pitchStartV");
  engine::Object& PitchEndV = anchor("PitchEndV");
  engine::Object& pitchMidH = anchor("pitchMidH");
  engine::Object& FieldPosToManageFielding = anchor("FieldPosToManageFielding");
  engine::Object& CenterField = anchor("CenterField");

  // Wickets and creases.
  engine::Object& bowlingWicket = anchor("bowlingWicket");
  engine::Object& battingWicket = anchor("battingWicket");
  engine::Object& battingCrease = anchor("battingCrease");
  engine::Object& bowlingCrease = anchor("bowlingCrease");
  engine::Object& altRunningCrease = anchor("altRunningCrease");
  engine::Object& altBattingCrease = anchor("altBattingCrease");
  engine::Object& leftStumpPosition = anchor("leftStumpPosition");
  engine::Object& rightStumpPosition = anchor("rightStumpPosition");
  engine::Object& bailposition = anchor("bailposition");

  // Keeper.
  engine::Object& keeperPositionForStumping = anchor("keeperPositionForStumping");
  engine::Object& keeperPositionForDRSNotOut = anchor("keeperPositionForDRSNotOut");
  engine::Object& wicketkeeperPos = anchor("wicketkeeperPos");
  engine::Object& wicketKeeperRot = anchor("wicketKeeperRot");
  engine::Object& wkPosForReaction = anchor("wkPosForReaction");
  engine::Object& demoPositionForKeeper = anchor("demoPositionForKeeper");

  // Bowler.
  engine::Object& bowlerPos = anchor("bowlerPos");
  engine::Object& bowlerPosForReaction = anchor("bowlerPosForReaction");
  engine::Object& bowlerWicketcelebration = anchor("bowlerWicketcelebration");
  engine::Object& bowlerPosForCatchDrop = anchor("bowlerPosForCatchDrop");
  engine::Object& bowlerRunupEnd = anchor("bowlerRunupEnd");
  engine::Object& BowlerGoesOutOfRunnersWayRight = anchor("BowlerGoesOutOfRunnersWayRight");
  engine::Object& BowlerGoesOutOfRunnersWayLeft = anchor("BowlerGoesOutOfRunnersWayLeft");
  engine::Object& demoPositionForBowler = anchor("demoPositionForBowler");

  // Where the ball leaves the hand, by action and side of the stumps.
  engine::Object& ReleasePos_FastLeft_LeftSide = anchor("ReleasePos_FastLeft_LeftSide");
  engine::Object& ReleasePos_FastLeft_RightSide = anchor("ReleasePos_FastLeft_RightSide");
  engine::Object& ReleasePos_FastRight_LeftSide = anchor("ReleasePos_FastRight_LeftSide");
  engine::Object& ReleasePos_FastRight_RightSide = anchor("ReleasePos_FastRight_RightSide");
  engine::Object& ReleasePos_SFastLeft_LeftSide = anchor("ReleasePos_SFastLeft_LeftSide");
  engine::Object& ReleasePos_SFastLeft_RightSide = anchor("ReleasePos_SFastLeft_RightSide");
  engine::Object& ReleasePos_SFastRight_LeftSide = anchor("ReleasePos_SFastRight_LeftSide");
  engine::Object& ReleasePos_SFastRight_RightSide = anchor("ReleasePos_SFastRight_RightSide");
  engine::Object& ReleasePos_SpinRightOff_LeftSide = anchor("ReleasePos_SpinRightOff_LeftSide");
  engine::Object& ReleasePos_SpinRightOff_RightSide = anchor("ReleasePos_SpinRightOff_RightSide");
  engine::Object& ReleasePos_SpinRightLeg_LeftSide = anchor("ReleasePos_SpinRightLeg_LeftSide");
  engine::Object& ReleasePos_SpinRightLeg_RightSide = anchor("ReleasePos_SpinRightLeg_RightSide");
  engine::Object& ReleasePos_SpinLeftOff_LeftSide = anchor("ReleasePos_SpinLeftOff_LeftSide");
  engine::Object& ReleasePos_SpinLeftOff_RightSide = anchor("ReleasePos_SpinLeftOff_RightSide");
  engine::Object& ReleasePos_SpinLeftLeg_LeftSide = anchor("ReleasePos_SpinLeftLeg_LeftSide");
  engine::Object& ReleasePos_SpinLeftLeg_RightSide = anchor("ReleasePos_SpinLeftLeg_RightSide");

  // Ball and wides.
  engine::Object& ballHitInitalPos = anchor("ballHitInitalPos");
  engine::Object& widePositionLeft = anchor("widePositionLeft");
  engine::Object& widePositionRight = anchor("widePositionRight");
  engine::Object& testWidePositionLeft = anchor("testWidePositionLeft");
  engine::Object& testWidePositionRight = anchor("testWidePositionRight");

  // Batsmen.
  engine::Object& resetPositionForPlayers = anchor("resetPositionForPlayers");
  engine::Object& batsmanPos = anchor("batsmanPos");
  engine::Object& RunnerPos = anchor("RunnerPos");
  engine::Object& captainPos = anchor("captainPos");
  engine::Object& batsmanPosAfterHittingBoundary = anchor("batsmanPosAfterHittingBoundary");
  engine::Object& runnerPosWhenBatsmanHitBoundary = anchor("runnerPosWhenBatsmanHitBoundary");
  engine::Object& batsmanPosAfterHittingBoundaryOppSide = anchor("batsmanPosAfterHittingBoundaryOppSide");
  engine::Object& runnerPosWhenBatsmanHitBoundaryOppSide = anchor("runnerPosWhenBatsmanHitBoundaryOppSide");
  engine::Object& batsmanPosForBatsmaStat = anchor("batsmanPosForBatsmaStat");

  // Ends and turning points of a run, on both sides of the pitch.
  engine::Object& batsmanPosLeft = anchor("batsmanPosLeft");
  engine::Object& batsmanPosRight = anchor("batsmanPosRight");
  engine::Object& batsmanIntPosLeft = anchor("batsmanIntPosLeft");
  engine::Object& batsmanIntPosRight = anchor("batsmanIntPosRight");
  engine::Object& batsmanEndPosLeft = anchor("batsmanEndPosLeft");
  engine::Object& batsmanEndPosRight = anchor("batsmanEndPosRight");
  engine::Object& batsmanTempPosLeft = anchor("batsmanTempPosLeft");
  engine::Object& batsmanTempPosRight = anchor("batsmanTempPosRight");
  engine::Object& runnerPosLeft = anchor("runnerPosLeft");
  engine::Object& runnerPosRight = anchor("runnerPosRight");
  engine::Object& runnerCreasePosLeft = anchor("runnerCreasePosLeft");
  engine::Object& runnerCreasePosRight = anchor("runnerCreasePosRight");
  engine::Object& runnerIntPosLeft = anchor("runnerIntPosLeft");
  engine::Object& runnerIntPosRight = anchor("runnerIntPosRight");
  engine::Object& runnerEndPosLeft = anchor("runnerEndPosLeft");
  engine::Object& runnerEndPosRight = anchor("runnerEndPosRight");
  engine::Object& runnerTempPosLeft = anchor("runnerTempPosLeft");
  engine::Object& runnerTempPosRight = anchor("runnerTempPosRight");

  // Umpires.
  engine::Object& umpirePosition = anchor("umpirePosition");
  engine::Object& umpPosLeft_RunnerSide = anchor("umpPosLeft_RunnerSide");
  engine::Object& umpPosRight_RunnerSide = anchor("umpPosRight_RunnerSide");
  engine::Object& endumpPosLeft_RunnerSide = anchor("endumpPosLeft_RunnerSide");
  engine::Object& endumpPosRight_RunnerSide = anchor("endumpPosRight_RunnerSide");
  engine::Object& umpPos_RightHandBatman = anchor("umpPos_RightHandBatman");
  engine::Object& umpPos_LeftHandBatman = anchor("umpPos_LeftHandBatman");

  // A bat in a hand: its pose relative to that hand.
  engine::Object& batLeftHandTransform = anchor("batLeftHandTransform");
  engine::Object& batRightHandTransform = anchor("batRightHandTransform");
  engine::Object& rightyBatPosForWalk = anchor("rightyBatPosForWalk");
  engine::Object& leftyBatPosForWalk = anchor("leftyBatPosForWalk");
  engine::Object& batPosForWalkIn = anchor("batPosForWalkIn");
  engine::Object& batPosForWalkOut = anchor("batPosForWalkOut");
  engine::Object& rightyBatPosWhileTakingRun = anchor("rightyBatPosWhileTakingRun");
  engine::Object& leftyBatPosWhileTakingRun = anchor("leftyBatPosWhileTakingRun");
  engine::Object& rightyBatPosWhileBowlerReaction = anchor("rightyBatPosWhileBowlerReaction");
  engine::Object& leftyBatPosWhileBowlerReaction = anchor("leftyBatPosWhileBowlerReaction");
  engine::Object& batPosWhileCelebrating50Or100 = anchor("batPosWhileCelebrating50Or100");
  engine::Object& batPosForDRS = anchor("batPosForDRS");
  engine::Object& rightSideRunnerBat = anchor("rightSideRunnerBat");
  engine::Object& leftSideRunnerBat = anchor("leftSideRunnerBat");
  engine::Object& leftyBatsmanCutSceneBatPosition = anchor("leftyBatsmanCutSceneBatPosition");
};
