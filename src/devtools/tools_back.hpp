#pragma once

#include "engine/component.hpp"

/// The back key leads to the tools again from whatever they have opened, unless that needs it.
class ToolsBack : public engine::Component {
 public:
  void leave();

 private:
  void wake() override { object.keepAcrossScenes(); }
};
