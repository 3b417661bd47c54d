/*
 * Carries one event from creation to the analytics service. report() builds it, lets the caller's
 * function fill it, sends it and logs it, and turns a standard exception into a log line. Because
 * an event goes out at most once, the fill function may send early and add further parameters for
 * the log alone.
 */
#include "core/analytics_event.hpp"

#include <exception>

#include "core/analytics_event_system.hpp"
#include "core/app_config.hpp"
#include "core/game_profile_manager.hpp"
#include "core/qx_app_config.hpp"
#include "core/user_preferences.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "shell/game_utility.hpp"

namespace {

std::string failureOf(const AnalyticsEvent::Kind& kind) {
  const std::string label(kind.label.empty() ? kind.name : kind.label);
  if (kind.form == AnalyticsEvent::Kind::plain) return "Exception in : " + label + "   ";
  return "Exception in <b>" + label + (kind.form == AnalyticsEvent::Kind::bold ? "</b> : " : "<b> : ");
}

}  // namespace

void AnalyticsEvent::report(Name name, const std::function<void(AnalyticsEvent&)>& fill) {
  const Kind& kind = *name.kind;
  try {
    AnalyticsEvent event(kind);
    if (kind.version == Kind::first) event("app_version", AnalyticsEventSystem::getCurrentAppVersion());
    fill(event);
    event.send();
    AnalyticsEventSystem::EventDataLog(kind.name, event.parameters_);
  } catch (const std::exception& problem) {
    // An exception before the send means that no event goes out; one after an early send costs
    // just the log of its parameters.
    engine::logInfo(failureOf(kind) + problem.what());
  }
}

AnalyticsEvent& AnalyticsEvent::operator()(std::initializer_list<Parameter> added) {
  // A name put twice ends up with the later value.
  for (const Parameter& parameter : added) parameters_[parameter.name] = parameter.value;
  return *this;
}

AnalyticsEvent& AnalyticsEvent::markFirstTime() {
  // Returns before the key is read, so the mark is kept for the first event after the tutorial.
  if (kind_.waitsForTutorial && UserPreferences::p->IsFTUE()) return *this;
  if (engine::preferences::getInt(kind_.firstTimeKey, 1) != 1) return *this;
  engine::preferences::set(kind_.firstTimeKey, 0);
  return (*this)("Is_First_Time", "True");
}

void AnalyticsEvent::send() {
  // The flag is set before the call, so a second send does nothing even if the first one threw.
  if (!std::exchange(sent_, true)) AnalyticsEventSystem::RegisterEvent(kind_.name, parameters_);
}

AnalyticsEvent::Text AnalyticsEvent::connection() { return GameUtility::IsInternetAvailable() ? "Online" : "Offline"; }

AnalyticsEvent::Text AnalyticsEvent::userType() {
  const auto& manager = GameProfileManager::instance;
  return !manager || !manager->currentUser || manager->currentUser->IsOrphanUser() ? "guest" : "registered";
}

AnalyticsEvent::Text AnalyticsEvent::isLocalConfig() { return trueFalse(QxAppConfig::config->configType == "Default"); }
