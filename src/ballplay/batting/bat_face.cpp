#include "ballplay/batting/bat_face.hpp"

ENGINE_COMPONENT(BatFace)
