#include "fielding/fielding_ui_handler.hpp"

engine::Ref<FieldingUIHandler> FieldingUIHandler::instance;
