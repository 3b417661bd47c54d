#include "engine/ref.hpp"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <stdexcept>
#include <string>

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

void RefAnchor::throwNobody(const std::type_info& pointerType) {
  int status = 0;
  const std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(pointerType.name(), nullptr, nullptr, &status), &std::free);
  std::string type = name ? name.get() : pointerType.name();
  if (type.ends_with('*')) type.pop_back();
  throw std::runtime_error("there is no " + type);
}

RefAnchor::~RefAnchor() {
  if (anchor_ && --anchor_->holders == 0 && !anchor_->alive) delete anchor_;
}

}  // namespace engine
