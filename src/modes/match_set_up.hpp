#pragma once

#include <string_view>

struct MatchTime;
struct PitchType;
struct StadiumInfo;

// What the modes have in common on the way into a match.

/// A ground without an id is none: that of the house stands in.
void takeGround(const StadiumInfo& stadium, const PitchType& pitch, const MatchTime& time);
/// With the pitch and at the hour that the match's rules name.
void takeUsualGround(const StadiumInfo& stadium);
/// To the analytics.
void tellMatchStart(std::string_view typeOfMatch, std::string_view tourId = {});
