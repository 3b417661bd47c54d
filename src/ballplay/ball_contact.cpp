// What bat and body do to the ball.
#include "ballplay/ball_information_holder.hpp"

bool BallInformationHolder::realtimeWait() { return true; }
void BallInformationHolder::contactTest() {}
void BallInformationHolder::bodyRayTest() {}
