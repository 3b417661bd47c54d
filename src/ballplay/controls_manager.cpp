#include "ballplay/controls_manager.hpp"

engine::Ref<ControlsManager> ControlsManager::instance;

void ControlsManager::wake() { instance = this; }

ENGINE_COMPONENT(ControlsManager)
