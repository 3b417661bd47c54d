#pragma once

#include "engine/component.hpp"

/// Lights in a set of stumps; they glow while this is enabled.
class GlowingWicket : public engine::Component {};
