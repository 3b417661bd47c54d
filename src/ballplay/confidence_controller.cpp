#include "ballplay/confidence_controller.hpp"

engine::Ref<ConfidenceController> ConfidenceController::instance;

void ConfidenceController::wake() { instance = this; }

ENGINE_COMPONENT(ConfidenceController)
