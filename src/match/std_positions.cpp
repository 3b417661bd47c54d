#include "match/std_positions.hpp"

ENGINE_COMPONENT(StdPositions)
