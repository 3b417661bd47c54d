#include "core/my_binary.hpp"

#include <algorithm>

#include "engine/crypto.hpp"
#include "engine/files.hpp"

namespace {

/// No record is written that is larger, so a larger file is not read.
constexpr std::uintmax_t kMostBytes = 16 << 20;

/// The name on the first line, the record's checksum on the second.
std::string framed(std::string_view name, std::string_view text) {
  return std::string(name) + '\n' + engine::crypto::hex(engine::crypto::sha256(text)) + '\n' + std::string(text);
}

}  // namespace

bool MyBinary::save(const std::filesystem::path& path, std::string_view name, const std::string& text) {
  const std::string content = framed(name, text);
  return content.size() <= kMostBytes && engine::files::write(path, content);
}

std::optional<std::string> MyBinary::load(const std::filesystem::path& path, std::string_view name) {
  const auto content = engine::files::read(path, kMostBytes);
  if (!content || !content->starts_with(std::string(name) + '\n')) return std::nullopt;
  std::string text = content->substr(std::min(content->size(), framed(name, "").size()));
  if (framed(name, text) == *content) return text;
  engine::files::setAside(path);
  return std::nullopt;
}
