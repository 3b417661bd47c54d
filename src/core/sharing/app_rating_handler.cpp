#include "core/sharing/app_rating_handler.hpp"

#include "core/analytics/analytics_event_system.hpp"
#include "core/config/build_settings.hpp"
#include "core/dialogs/notification_message.hpp"
#include "core/match_facts.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "engine/scene.hpp"
#include "engine/services_device.hpp"

namespace preferences = engine::preferences;

ENGINE_COMPONENT(AppRatingHandler)
ENGINE_COMPONENT(RatingPrompt, ACTIONS(choose, rate, later, never))

namespace {

constexpr const char* kRequested = "showratepopup";
constexpr const char* kAnswered = "ratingAnswered";

void report(const char* action, int stars) { AnalyticsEventSystem::ReviewRating(action, MatchFacts::key(), stars); }

}  // namespace

void AppRatingHandler::wake() {
  if (instance != this) return destroy();
  SetRatingPref(0);
}

void AppRatingHandler::ShowRatePopup() {
  if (!NeedToShowRatePopup()) return engine::logInfo("No need to show rate popup ");
  RatingPrompt::request();
  SetRatingPref(1);
}
void AppRatingHandler::SetRatingPref(int val) { preferences::set(kRequested, val); }
int AppRatingHandler::GetRatingPref() const { return preferences::getInt(kRequested, 0); }
void AppRatingHandler::resetAllPrefs() {
  SetRatingPref(0);
  preferences::remove(kAnswered);
}

void AppRatingHandler::OnPopupInteraction(bool isVisible, Interaction state) {
  isRatingPopupVisible = isVisible;
  if (state == Interaction::lowRating) NotificationMessage::tell("Thank you for sharing your feedback.");
  if (state == Interaction::highRating) NotificationMessage::tell("Thank you for rating us.");
}

void RatingPrompt::request() {
  if (BuildSettings::get().downloadLink.empty() || preferences::has(kAnswered)) return;
  engine::build("rating_prompt", engine::currentScene().root());
  AppRatingHandler::instance->OnPopupInteraction(true, AppRatingHandler::Interaction::opened);
}

void RatingPrompt::choose(int count) {
  chosen = count;
  for (int i = 0; auto* star : stars) star->selected = i++ < count;
  rateButton.interactable = true;
}

void RatingPrompt::rate() {
  report("Rate", chosen);
  preferences::set(kAnswered, chosen);
  if (chosen < 4) return close(AppRatingHandler::Interaction::lowRating);
  engine::device::openLink(BuildSettings::get().downloadLink);
  close(AppRatingHandler::Interaction::highRating);
}

void RatingPrompt::later() {
  report("Later", chosen);
  close(AppRatingHandler::Interaction::later);
}

void RatingPrompt::never() {
  preferences::set(kAnswered, 0);
  close(AppRatingHandler::Interaction::none);
}

void RatingPrompt::close(AppRatingHandler::Interaction answer) {
  AppRatingHandler::instance->OnPopupInteraction(false, answer);
  object.destroy();
}
