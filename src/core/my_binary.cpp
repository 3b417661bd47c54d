#include "core/my_binary.hpp"

#include <algorithm>

#include "engine/crypto.hpp"
#include "engine/files.hpp"

namespace files = engine::files;

namespace {

/// The largest record that is written. A larger file is not one of ours and is not read.
constexpr std::uintmax_t kMostBytes = 16 << 20;

std::filesystem::path copyOf(const std::filesystem::path& path) { return path.string() + ".copy"; }

/// The content of a file: the name on the first line, the record's checksum on the second, then the record.
std::string framed(std::string_view name, std::string_view text) {
  return std::string(name) + '\n' + engine::crypto::hex(engine::crypto::sha256(text)) + '\n' + std::string(text);
}

/// Takes the record out of a file's content. Nothing where the content is damaged or has another name.
std::optional<std::string> unframed(std::string_view name, const std::string& content) {
  std::string text = content.substr(std::min(content.size(), framed(name, "").size()));
  return framed(name, text) == content ? std::optional(std::move(text)) : std::nullopt;
}

}  // namespace

bool MyBinary::save(const std::filesystem::path& path, std::string_view name, const std::string& text) {
  const std::string content = framed(name, text);
  return content.size() <= kMostBytes && files::write(path, content) && files::write(copyOf(path), content);
}

std::optional<std::string> MyBinary::load(const std::filesystem::path& path, std::string_view name) {
  const auto content = files::read(path, kMostBytes);
  if (auto text = content ? unframed(name, *content) : std::nullopt) return text;
  const auto copy = files::read(copyOf(path), kMostBytes);
  auto text = copy ? unframed(name, *copy) : std::nullopt;
  const bool isDamaged = content && (text || content->starts_with(std::string(name) + '\n'));
  if ((!isDamaged || files::setAside(path)) && text) files::write(path, *copy);
  return text;
}

std::optional<std::string> MyBinary::LoadText(const std::filesystem::path& path, std::string_view name) {
  if (auto text = load(path, name)) return text;
  return files::read(path, kMostBytes);
}

bool MyBinary::Exists(const std::filesystem::path& path) { return files::exists(path) || files::exists(copyOf(path)); }

void MyBinary::Remove(const std::filesystem::path& path) {
  files::remove(path);
  files::remove(copyOf(path));
}

bool MyBinary::Rename(const std::filesystem::path& path, const std::filesystem::path& newPath) {
  const bool hasCopy = files::rename(copyOf(path), copyOf(newPath));
  return files::rename(path, newPath) || hasCopy;
}

void MyBinary::SetAside(const std::filesystem::path& path) {
  files::setAside(path);
  files::remove(copyOf(path));
}
