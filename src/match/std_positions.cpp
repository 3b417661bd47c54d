#include "match/std_positions.hpp"

engine::Ref<StdPositions> StdPositions::s;

ENGINE_COMPONENT(StdPositions)
