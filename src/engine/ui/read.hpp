#pragma once

#include <string>
#include <string_view>

#include "engine/text.hpp"
#include "engine/ui/widget.hpp"

namespace engine::ui {

/// Takes over those attributes that an element has; the others leave what was there.
struct Reader {
  const Attributes& attributes;

  void number(std::string_view name, float& value) const {
    if (const auto read = text::toNumber(attributes(name))) value = static_cast<float>(*read);
  }
  void number(std::string_view name, int& value) const {
    if (const auto read = text::toInt(attributes(name))) value = *read;
  }
  void flag(std::string_view name, bool& value) const {
    if (const auto read = attributes(name); !read.empty()) value = read == "true";
  }
  void text(std::string_view name, std::string& value) const {
    if (const auto read = attributes(name); !read.empty()) value = read;
  }
  void colour(std::string_view name, Colour& value) const {
    if (const auto read = attributes(name); !read.empty()) value = ui::colour(read);
  }
};

}  // namespace engine::ui
