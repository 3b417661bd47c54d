#include "engine/component.hpp"
#include "engine/scene.hpp"

/// Makes the back key return to the tools from any scene that they have opened, unless that scene uses the key itself.
class ToolsBack : public engine::Component {
 public:
  void leave();

 private:
  void wake() override { object.keepAcrossScenes(); }
};

ENGINE_COMPONENT(ToolsBack, ACTIONS(leave))

void ToolsBack::leave() {
  engine::loadScene("devtools").open();
  object.destroy();
}
