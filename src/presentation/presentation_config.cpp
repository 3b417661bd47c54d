#include "presentation/presentation_config.hpp"

CONFIG(PresentationConfig)
