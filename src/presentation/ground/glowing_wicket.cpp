#include "presentation/ground/glowing_wicket.hpp"

ENGINE_COMPONENT(GlowingWicket)
