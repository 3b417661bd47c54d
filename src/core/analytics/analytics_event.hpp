#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/ordered_map.hpp"

/// One analytics event, as a row of the table in "core/analytics/analytics_events.hpp": its name and its parameters, in
/// the order in which they are sent.
struct AnalyticsEvent {
  using Text = std::string_view;
  using Parameters = engine::OrderedMap<std::string, std::string>;

  struct Parameter {
    /// Finds the parameter's value. Null where the caller of `report` passes it.
    using Source = std::string (*)();
    /// True where the parameter is to be sent, judged by its value and by the parameters before it.
    using Condition = bool (*)(Text value, const Parameters& before);

    constexpr Parameter(const char* name, Source source = nullptr, Condition condition = nullptr)
        : name(name), source(source), condition(condition) {}

    const char* name;
    Source source;
    Condition condition;
  };

  /// The three pieces of the line that the log gets when the event fails. The middle one names the event.
  struct Label {
    const char *before, *text, *after;
  };

  struct Value {
    Value(const char* text) : text(text) {}
    Value(Text text) : text(text) {}
    Value(std::string text) : text(std::move(text)) {}
    Value(std::int64_t number) : text(std::to_string(number)) {}
    std::string text;
  };

  Text name;
  Label label;
  std::initializer_list<Parameter> sent;
  /// Written to the developers' log only, never sent.
  std::initializer_list<Parameter> logOnly = {};

  constexpr std::size_t valuesNeeded() const {
    return static_cast<std::size_t>(std::ranges::count(sent, nullptr, &Parameter::source) +
                                    std::ranges::count(logOnly, nullptr, &Parameter::source));
  }
  /// Builds, sends and logs the event. `values` has one value for each parameter without a source. Never throws: a
  /// failure is only logged.
  void report(std::initializer_list<Value> values) const;
};
