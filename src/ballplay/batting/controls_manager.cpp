#include "ballplay/batting/controls_manager.hpp"

#include <stdexcept>

void ControlSystem::JoystickBasicControl::fail() { throw std::logic_error("JoystickBasicControl is not implemented"); }

ENGINE_COMPONENT(ControlsManager)
