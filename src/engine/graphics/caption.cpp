#include "engine/graphics/caption.hpp"

#include "engine/graphics/draw_list.hpp"
#include "engine/graphics/lettering.hpp"

namespace engine {

ENGINE_COMPONENT(Caption)

namespace {

constexpr float kLetterSize = 64;  // size of the letters in the texture, in pixels

}  // namespace

Bounds Caption::boundsAt(const Pose& place) const {
  if (text.empty()) return {};
  const vec3 centre = place.position;
  const float reach = height * place.scale.y * (1 + 0.4f * static_cast<float>(text.size()));
  return {centre - reach, centre + reach};
}

void Caption::addTo(DrawList& list) const {
  if (list.purpose != DrawList::Purpose::picture || text.empty()) return;
  if (!material_ || drawnText_ != text) {
    drawnText_ = text;
    material_ = std::make_shared<Material>(text, "flat");
    material_->order = 210;
    material_->set("_BaseMap", lettered(text, {"body", kLetterSize, true, false}));
  }
  const TexturePtr drawn = material_->texture("_BaseMap");
  const Pose place = list.motion.place(object);
  const quat turn = facesCamera ? list.eye.rotation : place.rotation;
  const float half = height * place.scale.y / 2 * static_cast<float>(drawn->height()) / kLetterSize;
  const vec3 up = turn * vec3(0, half, 0);
  const vec3 right = turn * vec3(half * static_cast<float>(drawn->width()) / static_cast<float>(drawn->height()), 0, 0);
  const vec3 middle = place.position;
  list.quad(middle - right - up, middle - right + up, middle + right + up, middle + right - up, color);
  list.addFlat(material_.get(), middle, onTop);
}

}  // namespace engine
