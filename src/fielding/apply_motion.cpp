#include "fielding/apply_motion.hpp"

ENGINE_COMPONENT(ApplyMotion)
