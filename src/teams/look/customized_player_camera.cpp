#include "teams/look/customized_player_camera.hpp"

#include <sstream>

#include "engine/graphics/camera.hpp"
#include "engine/input.hpp"
#include "engine/time.hpp"
#include "engine/ui/read.hpp"

using engine::vec3;

ENGINE_COMPONENT(Feature)
ENGINE_COMPONENT(CustomizedPlayerCamera)

namespace {

void readVector(const engine::Attributes& attributes, vec3& value) {
  std::istringstream in{std::string(attributes("distance"))};
  in.imbue(std::locale::classic());
  if (vec3 read; in >> read.x >> read.y >> read.z) value = read;
}

/// Moves smoothly to `to`. It takes about twice `time` and never goes too far.
vec3 smoothed(vec3 from, vec3 to, vec3& speed, float time, float step) {
  const float omega = 2 / time, x = omega * step;
  const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  const vec3 away = from - to, pull = (speed + omega * away) * step;
  speed = (speed - omega * pull) * decay;
  return to + (away + pull) * decay;
}

}  // namespace

void Feature::configure(const engine::Attributes& attributes) {
  readVector(attributes, distance);
  engine::ui::Reader{attributes}.number("angle", angle);
}

void CustomizedPlayerCamera::configure(const engine::Attributes& attributes) {
  readVector(attributes, distance);
  const engine::ui::Reader read{attributes};
  read.number("rotationY", rotationY);
  read.number("smoothTime", smoothTime);
  read.number("rotationSpeed", rotationSpeed);
  read.number("zoomDampening", zoomDampening);
}

void CustomizedPlayerCamera::showIn(engine::ui::SceneView& shownIn, engine::ui::Draggable& modelHolder) {
  view = shownIn;
  modelHolder.dragged.join(*this, [this](engine::vec2) {
    const auto& touches = engine::input::touches();
    if (touches.size() == 1) xDeg -= touches[0].movement.x * rotationSpeed * 0.002f;
  });
}

void CustomizedPlayerCamera::enable() {
  Init();
  object.setPosition(targetPosition);
  target.setRotation(engine::euler({0, xDeg, 0}));
}

void CustomizedPlayerCamera::Init() {
  prevfeature = nullptr;
  targetPosition = placeAt(target, distance);
  xDeg = rotationY;
}

vec3 CustomizedPlayerCamera::placeAt(const engine::Object& point, vec3 away) const {
  return point.position() + vec3(away.x, -away.y, -away.z);
}

void CustomizedPlayerCamera::PositionCamera(std::string_view id) {
  const engine::Object* named = target.find(id);
  Feature* const wanted = named ? named->get<Feature>() : nullptr;
  const auto before = std::exchange(prevfeature, wanted);
  if (before && (!wanted || wanted == before.get())) return Init();
  if (!wanted) return;
  xDeg = wanted->angle;
  targetPosition = placeAt(wanted->object, wanted->distance);
}

void CustomizedPlayerCamera::lateUpdate() {
  if (view) object.component<engine::Camera>().viewport = view->viewport();
  const float step = engine::time::delta();
  if (step <= 0) return;
  object.setPosition(smoothed(object.position(), targetPosition, vel, smoothTime, step));
  const float share = std::min(1.0f, step * zoomDampening);
  target.setRotation(glm::slerp(target.rotation(), engine::euler({0, xDeg, 0}), share));
}
