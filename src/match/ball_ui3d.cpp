#include "match/ball_ui3d.hpp"

ENGINE_COMPONENT(BallUI3d)
