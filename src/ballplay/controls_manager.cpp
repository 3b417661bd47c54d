#include "ballplay/controls_manager.hpp"

#include <stdexcept>

engine::Ref<ControlsManager> ControlsManager::instance;

void ControlsManager::wake() { instance = this; }

void ControlSystem::JoystickBasicControl::fail() { throw std::logic_error("JoystickBasicControl is not implemented"); }

ENGINE_COMPONENT(ControlsManager)
