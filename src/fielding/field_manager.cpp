#include "fielding/field_manager.hpp"

engine::Ref<FieldManager> FieldManager::fm;
