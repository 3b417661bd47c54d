#include "devtools/small_tests.hpp"

#include "core/debugging/my_debug.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "core/dialogs/notification_message.hpp"
#include "engine/input.hpp"
#include "engine/random.hpp"
#include "engine/scene.hpp"
#include "engine/ui/ui.hpp"
#include "presentation/cameras/ball_cameras.hpp"

ENGINE_COMPONENT(TestModalWindow, ACTIONS(TestYNC))
ENGINE_COMPONENT(ClicktoAdd, ACTIONS(CickMe))
ENGINE_COMPONENT(TestTouch)
ENGINE_COMPONENT(TestObject)
ENGINE_COMPONENT(TestScript)
ENGINE_COMPONENT(TestingFewCalculation)
ENGINE_COMPONENT(testColliderBehaviour)
ENGINE_COMPONENT(TestSerialisation, ACTIONS(addCheckNumber))
ENGINE_COMPONENT(TestSceneSwitching, ACTIONS(goToNext))

namespace {

/// The object with a name that the scene file gives.
engine::Ref<engine::Object> named(const engine::Component& of, std::string_view name) {
  return of.object.scene().root().find(name);
}

std::string_view layerName(int layer) {
  return layer == 0                         ? "Default"
         : layer == FocusCam::FocusedLayer  ? "Focused"
         : layer == engine::Object::kUnseen ? "Unseen"
                                            : "";
}

/// The direction of an object from the middle of the ground; zero where the object is there itself.
engine::vec3 directionOf(const engine::Object& thing) {
  const float far = glm::length(thing.position());
  return far > 0 ? thing.position() / far : engine::vec3(0);
}

}  // namespace

void TestModalWindow::TestYNC() {
  const auto tell = [](const char* message) { return [message] { NotificationMessage::tell(message); }; };
  ModalPanel::Instance().Choice("Do you want to spawn this sphere?", tell("A sphere it is"), tell("No sphere then"),
                                tell("Nothing was decided"), "YES", "NO", "CANCEL");
}

void ClicktoAdd::CickMe() { engine::build("test_tile", hlg); }

void TestTouch::update() {
  const int middle = static_cast<int>(engine::input::screenSize().x) / 2;
  for (const engine::Touch& touch : engine::input::touches()) {
    const bool isLeft = touch.position.x <= static_cast<float>(middle);
    int& slot = isLeft ? finId1 : finId2;
    if (touch.phase == engine::TouchPhase::began && slot == kNone) {
      slot = touch.finger;
      MyDebug::logError(isLeft ? "LEFT WORKING" : "RIGHT WORKING");
    }
    if (touch.phase != engine::TouchPhase::ended && touch.phase != engine::TouchPhase::cancelled) continue;
    for (int* held : {&finId1, &finId2})
      if (*held == touch.finger) *held = kNone;
  }
}

void TestSceneSwitching::wake() { object.keepAcrossScenes(); }

/// Gives the button the same size in windows of any shape.
void TestSceneSwitching::start() {
  const float wide = engine::ui::screenUnits().x;
  widget<engine::ui::Button>("next").size = {wide / 4, wide / 10};
}

void TestSceneSwitching::goToNext() {
  at_ = (at_ + 1) % allScenes.size();
  engine::loadScene(allScenes[at_]).open();
}

void TestObject::update() { MyDebug::_log(layerName(layerNum), " is the name of the layer"); }

void TestScript::configure(const engine::Attributes& attributes) {
  handPos = named(*this, attributes("handPos"));
  ground = named(*this, attributes("ground"));
}

void TestingFewCalculation::configure(const engine::Attributes& attributes) {
  player = named(*this, attributes("player"));
  ball = named(*this, attributes("ball"));
}

void TestingFewCalculation::update() {
  if (!player || !ball) return;
  playerdirection = directionOf(*player);
  balldirection = directionOf(*ball);
  dotproduct = glm::dot(playerdirection, balldirection);
}

void testColliderBehaviour::configure(const engine::Attributes& attributes) { go = named(*this, attributes("go")); }

void testColliderBehaviour::physicsStep() {
  if (!go) return;
  go->setPosition({0.518f, 0, 0});
  object.setPosition({0, 0, 0});
  go->setPosition({10, 0, 0});
  object.setPosition({-10, 0, 0});
}

void TestSerialisation::start() {
  if (!isSerialise) MyDebug::_log("saving data ");
}
void TestSerialisation::addCheckNumber() { check.push_back(engine::looseRandom().range(0, 100)); }
