#include "core/analytics/analytics_event.hpp"

#include <exception>

#include "core/analytics/analytics_event_system.hpp"
#include "engine/log.hpp"

void AnalyticsEvent::report(std::initializer_list<Value> values) const {
  Parameters parameters;
  const Value* next = values.begin();
  const auto put = [&](std::initializer_list<Parameter> listed) {
    for (const Parameter& parameter : listed) {
      const std::string value = parameter.source ? parameter.source() : next++->text;
      if (!parameter.condition || parameter.condition(value, parameters)) parameters[parameter.name] = value;
    }
  };
  try {
    put(sent);
    AnalyticsEventSystem::RegisterEvent(name, parameters);
    put(logOnly);
    AnalyticsEventSystem::EventDataLog(name, parameters);
  } catch (const std::exception& problem) {
    engine::logInfo(std::string(label.before) + label.text + label.after + problem.what());
  }
}
