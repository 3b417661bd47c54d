#include "ballplay/bounce_at.hpp"
