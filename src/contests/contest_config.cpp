#include "contests/contest_config.hpp"

CONFIG(ContestConfig)

void ContestConfig::changed() { ZCLimageURL.resize(5); }
