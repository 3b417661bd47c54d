#include <gtest/gtest.h>

#include "engine/animation/animator.hpp"
#include "engine/scene.hpp"
#include "engine/time.hpp"
#include "fielding/an_hash.hpp"

using namespace engine;

namespace {

struct Cricketer : testing::Test {
  void role(int flag) {
    for (const int f : {AnHash::IsBatsmanBool, AnHash::IsRunnerBool, AnHash::IsBowlingBool, AnHash::IsKeeperBool,
                        AnHash::IsFielderBool})
      animator.setBool(f, f == flag);
    animator.setTrigger(AnHash::ReAssignPlayerRoleTrigger);
    runFrames(20);
  }
  /// Seconds until the state has been played so far; below 0 if it never is.
  float secondsUntil(std::string_view state, float share) {
    int frames = 0;
    const bool reached =
        runUntil([&] { return ++frames, animator.state().is(state) && animator.state().time > share; }, 600);
    return reached ? static_cast<float>(frames - 1) * time::kFrame : -1;
  }

  Object& model = *new Object("model", &currentScene().root());
  Animator& animator = model.add<Animator>("cricketer");
};

}  // namespace

TEST_F(Cricketer, Loads) {
  role(AnHash::IsFielderBool);
  EXPECT_TRUE(animator.state().is("FieldingMachine.Idle")) << animator.state().path;
}
