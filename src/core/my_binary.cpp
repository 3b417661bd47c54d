#include "core/my_binary.hpp"

#include "engine/crypto.hpp"
#include "engine/files.hpp"

namespace {

/// Of type and content together.
std::string headOf(std::string_view type, std::string_view text) {
  return engine::crypto::hex(engine::crypto::sha256(std::string(type) + '\n' + std::string(text))) + '\n';
}

}  // namespace

bool MyBinary::save(const std::filesystem::path& path, std::string_view type, const std::string& text) {
  return engine::files::write(path, headOf(type, text) + text);
}

std::optional<std::string> MyBinary::load(const std::filesystem::path& path, std::string_view type) {
  const auto content = engine::files::read(path);
  if (!content) return std::nullopt;
  const std::size_t end = content->find('\n') + 1;
  std::string text = content->substr(end);
  return content->substr(0, end) == headOf(type, text) ? std::optional(std::move(text)) : std::nullopt;
}
