#pragma once

#include <cstring>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/json.hpp"
#include "engine/maths.hpp"

/// Writes the listed values one after the other, or reads them back in the same order, so that one list serves both
/// ways: `SAVED(archive, team.rank, team.wins)`. Takes plain values, texts, lists, maps, shared records and everything
/// with a line FIELDS(...). Each list is part of the archive's `shape`.
#define SAVED(archive, ...) (archive).list<decltype([] { return #__VA_ARGS__; })>(__VA_ARGS__)

class SaveArchive {
 public:
  SaveArchive() = default;
  explicit SaveArchive(std::string_view text) : reading_(true), text_(text) {}

  bool isReading() const { return reading_; }
  std::string take() { return std::move(written_); }

  /// A digest of the names and types of all fields that this game saves. A text of another shape must not be read.
  static const std::string& shape();

  /// Reading throws where the text is too short.
  template <class Names, class... Values>
  void list(Values&... values) {
    static_cast<void>(isKnown<Names, Values...>);
    (one(values), ...);
  }

 private:
  // A list joins when the program starts, whether or not it is ever run.
  using Description = std::string (*)();
  static bool join(Description list);
  template <class Names, class... Values>
  static std::string describe() {
    return described(Names{}(), static_cast<Values*>(nullptr)...);
  }
  template <class Names, class... Values>
  static inline const bool isKnown = join(&SaveArchive::describe<Names, Values...>);

  template <class... Values>
  static std::string described(const char* names, Values*... types) {
    return names + (std::string(": ") + ... + (typeOf(types) + ' '));
  }
  template <class T>
  static std::string typeOf(T*) {
    if constexpr (isRecord<T>) {
      std::string fields;
      T{}.visitFields([&fields](const char* names, auto&... values) { fields = described(names, &values...); });
      return '{' + fields + '}';
    } else if constexpr (std::is_base_of_v<std::string, T>) {
      return "text";
    } else if constexpr (std::is_enum_v<T>) {
      return typeOf(static_cast<std::underlying_type_t<T>*>(nullptr));
    } else {
      static_assert(std::is_arithmetic_v<T> || std::is_same_v<T, engine::vec3>, "this type needs a line FIELDS(...)");
      return (std::is_floating_point_v<T> ? "float" : std::is_signed_v<T> ? "int" : "bits") + std::to_string(sizeof(T));
    }
  }
  template <class T>
  static std::string typeOf(std::vector<T>*) {
    return "list of " + typeOf(static_cast<T*>(nullptr));
  }
  template <class Map>
    requires engine::json::detail::Map<Map>
  static std::string typeOf(Map*) {
    return "map of " + typeOf(static_cast<typename Map::mapped_type*>(nullptr));
  }
  template <class T>
  static std::string typeOf(std::shared_ptr<T>*) {
    return "maybe " + typeOf(static_cast<T*>(nullptr));
  }

  template <class T>
  static constexpr bool isRecord = engine::json::detail::Record<T>;

  void bytes(void* data, std::size_t size) {
    if (!reading_) {
      written_.append(static_cast<const char*>(data), size);
      return;
    }
    if (size > text_.size()) throw std::runtime_error("a saved match is too short");
    std::memcpy(data, text_.data(), size);
    text_.remove_prefix(size);
  }
  std::size_t length(std::size_t own) {
    auto size = static_cast<std::uint32_t>(own);
    bytes(&size, sizeof size);
    if (reading_ && size > text_.size()) throw std::runtime_error("a saved match is too short");
    return size;
  }

  template <class T>
  void one(T& value) {
    if constexpr (isRecord<T>) {
      value.visitFields([this](const char*, auto&... fields) { (this->one(fields), ...); });
    } else if constexpr (std::is_base_of_v<std::string, T>) {
      one(static_cast<std::string&>(value));
    } else {
      bytes(&value, sizeof value);
    }
  }
  void one(std::string& text) {
    text.resize(length(text.size()));
    bytes(text.data(), text.size());
  }
  template <class T>
  void one(std::vector<T>& list) {
    list.resize(length(list.size()));
    for (T& item : list) one(item);
  }
  template <class Map>
    requires engine::json::detail::Map<Map>
  void one(Map& map) {
    std::vector<typename Map::key_type> keys;
    for (const auto& [key, item] : map) keys.push_back(key);
    one(keys);
    for (const auto& key : keys) one(map[key]);
  }
  template <class T>
  void one(std::shared_ptr<T>& record) {
    bool present = record != nullptr;
    one(present);
    if (reading_) record = present ? std::make_shared<T>() : nullptr;
    if (record) one(*record);
  }

  bool reading_ = false;
  std::string_view text_;
  std::string written_;
};
