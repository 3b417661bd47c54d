#include "presentation/glowing_wicket.hpp"

ENGINE_COMPONENT(GlowingWicket)
