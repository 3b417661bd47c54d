#include "ballplay/batting_control_ui_handler.hpp"

engine::Ref<BattingControlUIHandler> BattingControlUIHandler::instance;

void BattingControlUIHandler::wake() { instance = this; }

ENGINE_COMPONENT(BattingControlUIHandler)
