#include "modes/objective_status_controller.hpp"

ENGINE_COMPONENT(ObjectiveStatusController)
