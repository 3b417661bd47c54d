#include "ballplay/bat_face.hpp"

engine::Ref<BatFace> BatFace::bf;

ENGINE_COMPONENT(BatFace)
