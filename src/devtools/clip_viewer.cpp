#include "devtools/clip_viewer.hpp"

#include <fmt/format.h>
#include <algorithm>

#include "engine/animation/clip.hpp"
#include "engine/animation/controller.hpp"
#include "engine/graphics/camera.hpp"
#include "engine/graphics/renderer.hpp"
#include "engine/scene.hpp"
#include "engine/time.hpp"

using engine::Joint;
using engine::vec3;

std::string ClipViewer::first = "CoverDrive";

namespace {

constexpr const char* kController = "clip_viewer";

/// A lay figure: a tube for each bone, and the bats.
engine::MeshPtr layFigure(bool withBats) {
  auto mesh = std::make_shared<engine::Mesh>("lay figure");
  // What has been added since the last call moves with the joint.
  std::vector<engine::Skin> skins;
  const auto follow = [&](Joint joint) {
    skins.resize(mesh->positions.size(), {{static_cast<std::uint8_t>(joint)}, {255}});
  };
  const auto bone = [&](Joint joint, vec3 to, float radius, float endRadius) {
    mesh->addTube(engine::rest(joint).position, to, radius, endRadius, 10);
    follow(joint);
  };
  const auto between = [&](Joint joint, Joint next, float radius, float endRadius) {
    bone(joint, engine::rest(next).position, radius, endRadius);
  };
  between(Joint::hips, Joint::spine, 0.15f, 0.14f);
  between(Joint::spine, Joint::chest, 0.14f, 0.16f);
  between(Joint::chest, Joint::neck, 0.17f, 0.1f);
  between(Joint::neck, Joint::head, 0.055f, 0.055f);
  bone(Joint::head, {0, 1.8f, 0}, 0.085f, 0.07f);
  bone(Joint::head, {0, 1.64f, 0.13f}, 0.03f, 0.012f);
  for (const int side : {0, 1}) {
    const auto arm = [&](Joint j) { return static_cast<Joint>(static_cast<int>(j) + side * 5); };
    const auto leg = [&](Joint j) { return static_cast<Joint>(static_cast<int>(j) + side * 4); };
    between(arm(Joint::collarR), arm(Joint::armR), 0.06f, 0.06f);
    between(arm(Joint::armR), arm(Joint::forearmR), 0.055f, 0.042f);
    between(arm(Joint::forearmR), arm(Joint::handR), 0.042f, 0.03f);
    between(arm(Joint::handR), arm(Joint::fingersR), 0.035f, 0.038f);
    bone(arm(Joint::fingersR), engine::rest(arm(Joint::fingersR)).position - vec3(0, 0.08f, 0), 0.035f, 0.02f);
    between(leg(Joint::thighR), leg(Joint::shinR), 0.085f, 0.058f);
    between(leg(Joint::shinR), leg(Joint::footR), 0.055f, 0.038f);
    between(leg(Joint::footR), leg(Joint::toesR), 0.045f, 0.032f);
    bone(leg(Joint::toesR), engine::rest(leg(Joint::toesR)).position + vec3(0, -0.005f, 0.07f), 0.032f, 0.018f);
  }
  if (withBats) {
    const vec3 grip = engine::rest(Joint::batL).position;
    mesh->addTube(grip + vec3(0, 0.06f, 0), grip - vec3(0, 0.26f, 0), 0.017f, 0.017f, 8);
    mesh->addBox(grip - vec3(0, 0.53f, 0), {0.108f, 0.54f, 0.05f});
    follow(Joint::batL);
  }
  mesh->skins = skins;
  mesh->colors.assign(mesh->positions.size(), {225, 220, 210, 255});
  mesh->calculateNormals();
  return mesh;
}

}  // namespace

void ClipViewer::start() {
  engine::Object& root = object.scene().root();
  man = new engine::Object("man", &root);
  animator = &man->add<engine::Animator>();
  auto& skin = man->add<engine::SkinnedRenderer>();
  skin.setMaterial(std::make_shared<engine::Material>("lay figure", "figure"));
  auto floor = std::make_shared<engine::Mesh>("floor");
  floor->addQuad({-30, 0, -30}, {-30, 0, 30}, {30, 0, 30}, {30, 0, -30});
  floor->calculateNormals();
  auto grass = std::make_shared<engine::Material>("floor");
  grass->set("_BaseColor", engine::vec4(0.24f, 0.36f, 0.13f, 1));
  (new engine::Object("floor", &root))->add<engine::MeshRenderer>(floor, grass);
  eye = new engine::Object("eye", &root);
  eye->add<engine::Camera>().fieldOfView = 32;

  for (const std::string& name : engine::clipNames()) {
    if (engine::findClip(name)->rows.empty()) continue;
    auto& button = *new engine::ui::Button(name, &list);
    button.setStyle("rowButton");
    button.text = name;
    button.size = {210, 26};
    button.pressed.join(*this, [this, name] { showClip(name); });
  }
  time.changed.join(*this, [this](float value) { setTime(value); });
  play.selected = true;
  lookFrom({0, 0});
  showClip(first);
}

void ClipViewer::showClip(const std::string& name) {
  const engine::Clip* clip = engine::findClip(name);
  if (!clip) return;
  shown = name;
  length = clip->length;
  share = 0;
  title.text = name;
  engine::readController(kController, "figure\nstate Shown " + name);
  animator->setController(kController);
  const bool holdsBat = std::ranges::any_of(clip->rows, [](const engine::PoseRow& row) { return row.holdsBat; });
  man->component<engine::SkinnedRenderer>().mesh = layFigure(holdsBat);
  for (engine::Object* row : list.children())
    if (auto* button = dynamic_cast<engine::ui::Button*>(row)) button->selected = button->name == name;
}

void ClipViewer::update() {
  if (play.selected) {
    share += engine::time::delta() / length * (slow.selected ? 0.2f : 1.0f);
    if (share > 1) share -= 1;
    time.setValue(share, engine::ui::Tell::nobody);
  }
  animator->play("Shown", 0, std::min(share, 0.9999f));
  const engine::Clip& clip = *engine::findClip(shown);
  const float seconds = share * length - clip.zero;
  man->setPosition({0, 0, clip.carried.value(seconds) + clip.travels.value(seconds)});
  clock.text = fmt::format("{:+.2f} s", seconds);
  for (const engine::Touch& touch : engine::input::touches())
    if (view.holds(touch.position)) lookFrom(touch.movement);
  lookFrom({0, 0});
}

void ClipViewer::lookFrom(engine::vec2 turned) {
  angles += engine::vec2(turned.x, -turned.y) * 0.4f;
  angles.y = std::clamp(angles.y, -2.0f, 80.0f);
  const vec3 middle = man->position() + vec3(0, 0.95f, 0);
  const vec3 back = engine::euler({angles.y, angles.x, 0}) * vec3(0, 0, -1);
  eye->setPosition(middle + back * 4.6f);
  eye->lookAt(middle);
  eye->setPosition(eye->position() - eye->right() * 0.45f);  // the list hides the left of the picture
}

void ClipViewer::togglePlaying() { play.selected = !play.selected; }
void ClipViewer::toggleSlow() { slow.selected = !slow.selected; }
void ClipViewer::setTime(float value) {
  share = value;
  play.selected = false;
}

ENGINE_COMPONENT(ClipViewer, action(&ClipViewer::togglePlaying), action(&ClipViewer::toggleSlow))
