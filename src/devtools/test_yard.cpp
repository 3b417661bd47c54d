#include <fmt/format.h>
#include <fmt/ranges.h>

#include "devtools/reduce_heirarchy.hpp"
#include "devtools/small_tests.hpp"
#include "devtools/testing_ik_sampel.hpp"
#include "engine/component.hpp"
#include "engine/look_up.hpp"
#include "engine/scene.hpp"
#include "engine/ui/controls.hpp"

/// Shows the results of the small tests below its object.
class TestYard : public engine::Component {
 public:
  void leave() { engine::loadScene("devtools").open(); }

 private:
  void start() override {
    bool& reaches = test<TestingIKSampel>().on;
    hands.setOn(reaches, engine::ui::Tell::nobody);
    hands.changed.join(*this, [&reaches](bool on) { reaches = on; });
  }

  void update() override {
    const auto parts = engine::eachOf(test<ReduceHeirarchy>().object.children(), &engine::Object::name);
    found.text = fmt::format(
        "His hand is {:.2f} m above the ground.\nMan and ball, seen from the middle, agree by {:.2f}.\n"
        "The tree of the stand: {}.\nNumbers: {}",
        test<TestScript>().PrintHeight(), test<TestingFewCalculation>().dotproduct, fmt::join(parts, ", "),
        fmt::join(test<TestSerialisation>().check, " "));
  }

  template <class Test>
  Test& test() const {
    return *object.getBelow<Test>();
  }

  engine::ui::Toggle& hands = widget<engine::ui::Toggle>("hands");
  Text& found = widget<Text>("found");
};

ENGINE_COMPONENT(TestYard, ACTIONS(leave))
