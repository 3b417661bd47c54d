#pragma once

#include "devtools/finger.hpp"
