#include "core/local_services.hpp"

#include "core/user_profile.hpp"
#include "core/web_request.hpp"
#include "engine/crypto.hpp"
#include "engine/dates.hpp"
#include "engine/files.hpp"
#include "engine/local_server.hpp"
#include "engine/preferences.hpp"
#include "engine/time.hpp"

namespace json = engine::json;
namespace server = engine::local_server;

namespace {

std::string timeNow() { return engine::dates::format(engine::time::localTicks(), "dd-MM-yyyy h:mm:ss tt"); }

engine::http::Reply configuration(const server::Request&) {
  json::Value reply;
  reply["qxAppConfig"] =
      json::parse(engine::files::resource("server/app_config.json").value_or("{}")).value_or(json::Value::object());
  reply["serverTime"] = timeNow();
  return server::answer(reply.write());
}

engine::http::Reply tellTime(const server::Request&) {
  json::Value reply;
  reply["serverTime"] = timeNow();
  return server::answer(reply.write());
}

/// Every player of the game services has an account, which remembers what this device has stored for him.
engine::http::Reply login(const server::Request& request) {
  const json::Value body = json::parse(request.body).value_or(json::Value());
  const json::Value& who = body["requestData"];
  const std::string googleId = who["googleId"].asText();
  json::Value reply;
  json::Value& payload = reply["payload"];
  if (googleId.empty() || who["googleAccessToken"].asText().empty()) {
    payload["status"] = *json::parse(json::write(Status(false, 401, "Error", "Not signed in")));
    return server::answer(reply.write());
  }
  const std::string userId = "local_" + engine::crypto::hex(engine::crypto::sha256(googleId)).substr(0, 16);
  UserProfile profile;
  json::read(profile, engine::preferences::getText(userId));
  profile.userId = userId;
  profile.googleId = googleId;
  profile.name = who["name"].asText();
  profile.userType = "registered";
  if (profile.ticketSlots == 0) profile.ticketSlots = UserProfile::GetOrphan()->ticketSlots;
  profile.accessToken = engine::crypto::guid();
  payload["status"] = *json::parse(json::write(Status(true, 200, "", "")));
  payload["data"]["isNewDevice"] = false;
  payload["data"]["userProfile"] = *json::parse(json::write(profile));
  return server::answer(reply.write());
}

}  // namespace

void addLocalServices() {
  server::add("1.0/Configapp", configuration);
  server::add("1.0/Gettime", tellTime);
  server::add("v2/LoginController/login", login);
}

[[maybe_unused]] static const bool served = (addLocalServices(), true);
