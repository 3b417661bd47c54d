#pragma once

#include "core/forward.hpp"

class BallInformationHolder;
class Match;
class StdPositions;

// Shortcuts to what the rules need all the time while a match is played.

Match& match();
Innings& innings();
Team& battingSide();
Team& fieldingSide();
BallInformationHolder& ball();
Player& striker();
Player& runner();
/// The named points of the pitch.
const StdPositions& places();

bool isTestMatch();
/// Whether the batting side knows how many runs it has to make. In a Test nobody chases.
bool isChase();
/// True if the batting side wins the match with this many more runs.
bool wouldWinWith(int runs);
/// True if the next wicket ends the innings.
bool isLastPair();
/// True if the controls are a stick and buttons, and not swipes.
bool isJoystick();

/// The user bats: not the computer, nor the other device of a realtime match.
bool userBats();
/// The user bowls: neither the computer nor the other device.
bool userBowls();
/// The other device of a realtime match bats; this one repeats what comes from there.
bool peerBats();
