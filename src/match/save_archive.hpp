#pragma once

#include <cstring>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/json.hpp"

/// Writes values one after the other, or reads them back in the same order, so that one list serves both ways. Takes
/// plain values, texts, lists, maps, shared records and everything with a line FIELDS(...).
class SaveArchive {
 public:
  SaveArchive() = default;
  explicit SaveArchive(std::string_view text) : reading_(true), text_(text) {}

  bool isReading() const { return reading_; }
  std::string take() { return std::move(written_); }

  /// Reading throws where the text is too short.
  template <class... Values>
  void operator()(Values&... values) {
    (one(values), ...);
  }

 private:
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
      value.visitFields([this](const char*, auto&... fields) { (*this)(fields...); });
    } else if constexpr (std::is_base_of_v<std::string, T>) {
      one(static_cast<std::string&>(value));
    } else {
      static_assert(std::is_trivially_copyable_v<T> && !std::is_pointer_v<T>);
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
