#pragma once

#include <string_view>

struct MatchTime;
struct PitchType;
struct StadiumInfo;

// Steps that all game modes share when they start a match.

/// Enters ground, pitch and time of day into the match record. A stadium without an id is replaced by the usual one.
void takeGround(const StadiumInfo& stadium, const PitchType& pitch, const MatchTime& time);
/// The same with the pitch and the time of day that the match's rules name.
void takeUsualGround(const StadiumInfo& stadium);
/// Reports the start of a match to the analytics.
void tellMatchStart(std::string_view typeOfMatch, std::string_view tourId = {});
