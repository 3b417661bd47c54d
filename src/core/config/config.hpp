#pragma once

#include <string>
#include <vector>

#include "engine/global.hpp"
#include "engine/json.hpp"

/// A part of the app's configuration: the values of one subsystem, in a struct of that subsystem. Configurations are
/// JSON objects with the values of all parts side by side, under the names of the members.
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

  /// Removes from `changes` what would break the game. Called before any part takes its values.
  virtual void check(engine::json::Value& /*changes*/) {}
  /// Called after new values have been read: limits them to what is allowed, and passes records on to their owners.
  virtual void changed() {}
  /// Called when a configuration has come from the service. If it came late, it takes effect in the next run only.
  virtual void fetched(const engine::json::Value& /*configuration*/) {}

  virtual void read(const engine::json::Value& changes) = 0;
  virtual std::string write() const = 0;

  // Operations on all parts together.
  static void resetAll();
  /// All values as one JSON text, in the order that its readers expect.
  static std::string writeAll();
  /// Takes the changes into all parts. Values that would break the game are skipped or limited, so that nobody who
  /// reads a value has to check it.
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

/// Registers a struct of values with the configuration. Stands once, in the struct's source file.
#define CONFIG(Values) [[maybe_unused]] static const bool is##Values##Known = Values::join();
