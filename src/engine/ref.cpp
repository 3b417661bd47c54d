#include "engine/ref.hpp"

namespace engine {

void Target::forget() {
  if (!anchor_) return;
  anchor_->alive = false;
  if (anchor_->holders == 0) delete anchor_;
  anchor_ = nullptr;
}

RefAnchor::RefAnchor(Target* target) {
  if (!target) return;
  if (!target->anchor_) target->anchor_ = new Target::Anchor;
  anchor_ = target->anchor_;
  ++anchor_->holders;
}

RefAnchor::~RefAnchor() {
  if (anchor_ && --anchor_->holders == 0 && !anchor_->alive) delete anchor_;
}

}  // namespace engine
