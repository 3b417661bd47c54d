#include "match/match_config.hpp"

CONFIG(MatchConfig)
