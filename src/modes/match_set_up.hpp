#pragma once

#include <memory>
#include <string>
#include <string_view>

struct GameMode;
struct MatchTime;
struct PitchType;
struct StadiumInfo;
enum class Mode : int;

// What the modes have in common on the way into a match.

/// Hands the rules to the match record. A length that the mode does not offer becomes its usual one.
void takeSeriesRules(const std::shared_ptr<GameMode>& ofMode, Mode mode, int overs, std::string_view difficulty);
/// A ground without an id is none: that of the house stands in.
void takeGround(const StadiumInfo& stadium, const PitchType& pitch, const MatchTime& time);
/// With the pitch and at the hour that the match's rules name.
void takeUsualGround(const StadiumInfo& stadium);
/// To the analytics.
void tellMatchStart(std::string_view typeOfMatch, std::string_view tourId = {});
