#include "ballplay/bat_face.hpp"

ENGINE_COMPONENT(BatFace)
