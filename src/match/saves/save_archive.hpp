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
///
/// Matches that the last version saved must go on in this one. So what is saved since then is marked as new, and keeps
/// its usual value where such a match is read:
///
///     SAVED(archive, team.rank, team.wins);
///     SAVED_ANEW(archive, team.points);                   // a new value stands in a list of its own, after the old
///
///     FIELDS(ballNo, speed, heldBack)                     // a new member of a record, anywhere in the list,
///     static constexpr auto savedAnew = "heldBack";       // is named once more: "heldBack, other" for two
///
/// What was saved before keeps its name, type and place. The test `SaveOfTheLastVersionGoesOn` fails where this is
/// forgotten. After a release the marks go, and the test gets a match that was saved by it.
#define SAVED(archive, ...) (archive).list<false, decltype([] { return #__VA_ARGS__; })>(__VA_ARGS__)
#define SAVED_ANEW(archive, ...) (archive).list<true, decltype([] { return #__VA_ARGS__; })>(__VA_ARGS__)

class SaveArchive {
 public:
  SaveArchive() = default;
  explicit SaveArchive(std::string_view text, const std::string& shape = SaveArchive::shape())
      : reading_(true), text_(text) {
    expect(shape);
  }

  bool isReading() const { return reading_; }
  std::string take() { return std::move(written_); }

  /// A digest of the names and types of all fields that this game saves.
  static const std::string& shape();
  /// The `shape` of the last version, whose texts can be read, too.
  static const std::string& lastShape();
  /// Says which shape the text has from here on. Throws if it is neither this version's nor the last one's.
  void expect(const std::string& shape);

  /// Writes or reads one list of values. Reading throws if the text is too short.
  template <bool isNew, class Names, class... Values>
  void list(Values&... values) {
    static_cast<void>(isKnown<isNew, Names, Values...>);
    if (!isNew || !ofLast_) (one(values), ...);
  }

 private:
  // Each list registers its description here when the program starts, whether or not the list is ever run.
  using Description = std::string (*)(bool ofLast);
  static bool join(Description list);
  template <bool isNew, class Names, class... Values>
  static std::string describe(bool ofLast) {
    if (isNew && ofLast) return "";
    return described(Names{}(), typeOf(static_cast<Values*>(nullptr), ofLast)...);
  }
  template <bool isNew, class Names, class... Values>
  static inline const bool isKnown = join(&SaveArchive::describe<isNew, Names, Values...>);

  template <class... Types>
  static std::string described(std::string_view names, const Types&... types) {
    return std::string(names) + (std::string(": ") + ... + (types + ' '));
  }
  template <class T>
  static std::string typeOf(T*, bool ofLast) {
    if constexpr (isRecord<T>) {
      std::string fields;
      T{}.visitFields([&](const char* names, auto&... values) {
        if constexpr (hasNewFields<T>)
          if (ofLast) return static_cast<void>(fields = withoutNew(names, T::savedAnew, {typeOf(&values, true)...}));
        fields = described(names, typeOf(&values, ofLast)...);
      });
      return '{' + fields + '}';
    } else if constexpr (std::is_base_of_v<std::string, T>) {
      return "text";
    } else if constexpr (std::is_enum_v<T>) {
      return typeOf(static_cast<std::underlying_type_t<T>*>(nullptr), ofLast);
    } else {
      static_assert(std::is_arithmetic_v<T> || std::is_same_v<T, engine::vec3>, "this type needs a line FIELDS(...)");
      return (std::is_floating_point_v<T> ? "float" : std::is_signed_v<T> ? "int" : "bits") + std::to_string(sizeof(T));
    }
  }
  template <class T>
  static std::string typeOf(std::vector<T>*, bool ofLast) {
    return "list of " + typeOf(static_cast<T*>(nullptr), ofLast);
  }
  template <class Map>
    requires engine::json::detail::Map<Map>
  static std::string typeOf(Map*, bool ofLast) {
    return "map of " + typeOf(static_cast<typename Map::mapped_type*>(nullptr), ofLast);
  }
  template <class T>
  static std::string typeOf(std::shared_ptr<T>*, bool ofLast) {
    return "maybe " + typeOf(static_cast<T*>(nullptr), ofLast);
  }

  template <class T>
  static constexpr bool isRecord = engine::json::detail::Record<T>;
  template <class T>
  static constexpr bool hasNewFields = requires { std::string_view(T::savedAnew); };
  /// Says for each of a record's fields whether it is among the new ones.
  static std::vector<bool> newAmong(std::string_view fields, std::string_view newOnes);
  static std::string withoutNew(std::string_view fields, std::string_view newOnes, std::vector<std::string> types);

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
      value.visitFields([this](const char* names, auto&... fields) {
        if constexpr (hasNewFields<T>) {
          static const std::vector<bool> isNew = newAmong(names, T::savedAnew);
          std::size_t next = 0;
          ((isNew[next++] && ofLast_ ? void() : this->one(fields)), ...);
        } else {
          (this->one(fields), ...);
        }
      });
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
  /// The text comes from the last version.
  bool ofLast_ = false;
  std::string_view text_;
  std::string written_;
};
