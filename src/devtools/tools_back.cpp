#include "devtools/tools_back.hpp"

#include "engine/scene.hpp"

ENGINE_COMPONENT(ToolsBack, ACTIONS(leave))

void ToolsBack::leave() {
  engine::loadScene("devtools").open();
  object.destroy();
}
