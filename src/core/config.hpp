#pragma once

#include <string>
#include <vector>

#include "engine/global.hpp"
#include "engine/json.hpp"

/// A part of the app's configuration: the values of one subsystem, in a struct that it owns. In the texts from outside
/// the values of all parts lie side by side, under the names of the members.
///
///     struct ShellConfig : Config<ShellConfig> {  // shell/shell_config.hpp
///       std::string defaultYourTeam = "IND";
///       FIELDS(defaultYourTeam)
///     };
///     CONFIG(ShellConfig)                         // shell/shell_config.cpp
///
///     ShellConfig::get().defaultYourTeam          // wherever it is needed
class ConfigPart {
 public:
  virtual ~ConfigPart() = default;

  /// Takes out of the changes what would break the game, before any part is changed.
  virtual void check(engine::json::Value& /*changes*/) {}
  /// Brings the new values within their bounds, and hands records to their owners.
  virtual void changed() {}
  /// A configuration has come from the service. It may count for the next run only.
  virtual void fetched(const engine::json::Value& /*configuration*/) {}

  virtual void read(const engine::json::Value& changes) = 0;
  virtual std::string write() const = 0;

  // Of all parts.
  static void resetAll();
  /// In the order of the configuration's format.
  static std::string writeAll();
  /// What would break the game is skipped or brought within its bounds, so that readers of the values check nothing.
  static void mergeIntoAll(engine::json::Value changes);
  static void tellAll(const engine::json::Value& fetched);

 protected:
  struct Entry {
    ConfigPart& (*get)();
    void (*reset)();
  };
  static bool add(Entry part);

 private:
  static std::vector<Entry>& parts();
};

template <class Values>
class Config : public ConfigPart {
 public:
  static Values& get() { return *values; }

  void read(const engine::json::Value& changes) override {
    engine::json::readValue(changes, static_cast<Values&>(*this));
  }
  std::string write() const override { return engine::json::write(static_cast<const Values&>(*this)); }

  static bool join() {
    return add({[]() -> ConfigPart& { return get(); }, [] { values.isMade() ? void(get() = Values()) : void(get()); }});
  }

 private:
  static inline engine::Global<Values> values;
};

/// Makes a struct of values known to the configuration: one line in its source file.
#define CONFIG(Values) [[maybe_unused]] static const bool is##Values##Known = Values::join();
