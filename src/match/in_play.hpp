#pragma once

class BallInformationHolder;
class Player;
class StdPositions;

// What the rules ask all the time while a match is played.

BallInformationHolder& ball();
Player& striker();
Player& runner();
/// The named points of the pitch.
const StdPositions& places();

bool isTestMatch();
/// Bowled and batted with a stick and buttons, not by swipes.
bool isJoystick();

/// The user bats: not the computer, nor the other device of a realtime match.
bool userBats();
/// The other device of a realtime match bats; this one repeats what comes from there.
bool peerBats();
