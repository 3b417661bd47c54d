#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// Shows the results of the small tests below its object.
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
  Text& found = widget<Text>("found");
};
