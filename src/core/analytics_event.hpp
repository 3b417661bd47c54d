#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/ordered_map.hpp"

/// A row of the table in "core/analytics_events.hpp": what one event carries, and in which order.
struct AnalyticsEvent {
  using Text = std::string_view;
  using Parameters = engine::OrderedMap<std::string, std::string>;

  struct Parameter {
    /// Finds the value. Without one, whoever reports the event brings it.
    using Source = std::string (*)();
    /// Whether it is put, by its value and the parameters before it.
    using Condition = bool (*)(Text value, const Parameters& before);

    constexpr Parameter(const char* name, Source source = nullptr, Condition condition = nullptr)
        : name(name), source(source), condition(condition) {}

    const char* name;
    Source source;
    Condition condition;
  };

  /// Names the event in the log's line about a failure.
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
  /// Put after the event has gone: these reach only the developers' log.
  std::initializer_list<Parameter> logOnly = {};

  constexpr std::size_t valuesNeeded() const {
    return static_cast<std::size_t>(std::ranges::count(sent, nullptr, &Parameter::source) +
                                    std::ranges::count(logOnly, nullptr, &Parameter::source));
  }
  /// Builds, sends and logs it, with one value for each parameter without a source. Whatever goes wrong stays here.
  void report(std::initializer_list<Value> values) const;
};
