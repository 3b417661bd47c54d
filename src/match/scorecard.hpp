#pragma once

#include <string>

class Innings;

/// The card of an innings as newspapers print it.
std::string scorecard(const Innings& innings);
/// The cards of all innings of the match.
std::string scorecards();
