#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// Tells what the small tests below it find out.
class TestYard : public engine::Component {
 public:
  void leave();

 private:
  void start() override;
  void update() override;
  template <class Test>
  Test& test() const {
    return *object.getBelow<Test>();
  }

  engine::ui::Toggle& hands = widget<engine::ui::Toggle>("hands");
  engine::ui::Text& found = widget<engine::ui::Text>("found");
};
