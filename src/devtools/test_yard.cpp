#include "devtools/test_yard.hpp"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "devtools/reduce_heirarchy.hpp"
#include "devtools/small_tests.hpp"
#include "devtools/testing_ik_sampel.hpp"
#include "engine/scene.hpp"

ENGINE_COMPONENT(TestYard, ACTIONS(leave))

void TestYard::start() {
  bool& reaches = test<TestingIKSampel>().on;
  hands.setOn(reaches, engine::ui::Tell::nobody);
  hands.changed.join(*this, [&reaches](bool on) { reaches = on; });
}

void TestYard::update() {
  std::vector<std::string> parts;
  for (const engine::Object* part : test<ReduceHeirarchy>().object.children()) parts.push_back(part->name);
  found.text = fmt::format(
      "His hand is {:.2f} m above the ground.\nMan and ball, seen from the middle, agree by {:.2f}.\n"
      "The tree of the stand: {}.\nNumbers: {}",
      test<TestScript>().PrintHeight(), test<TestingFewCalculation>().dotproduct, fmt::join(parts, ", "),
      fmt::join(test<TestSerialisation>().check, " "));
}

void TestYard::leave() { engine::loadScene("devtools").open(); }
