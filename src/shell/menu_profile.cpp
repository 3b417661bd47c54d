#include "shell/menu_profile.hpp"

#include "core/gpg_login_manager.hpp"
#include "core/my_debug.hpp"
#include "engine/services_player.hpp"
#include "engine/text.hpp"
#include "pvp/pvp_manager.hpp"

ENGINE_COMPONENT(MenuProfile)

void MenuProfile::start() {
  GPGLoginManager::OnLogin.join(*this, &MenuProfile::Instance_OnLogin);
  GPGLoginManager::OnLogout.join(*this, &MenuProfile::Instance_OnLogout);
}

void MenuProfile::enable() {
  const auto& services = GPGLoginManager::instance;
  if (services && services->IsGooglePlayLoggedIn() && loggedIn)
    Instance_OnLoginCustom();
  else
    Instance_OnLogout();
}

void MenuProfile::Instance_OnLogin(bool /*isfirstAttempt*/) { Instance_OnLoginCustom(); }

void MenuProfile::Instance_OnLoginCustom() {
  run(ShowProfile());
  loggedIn = true;
}

void MenuProfile::Instance_OnLogout() {
  MyDebug::_log("ON LOGOUT++++++++");
  showChildren(false);
  loggedIn = false;
}

engine::Routine MenuProfile::ShowProfile() {
  co_await engine::seconds(0.5f);
  showChildren(true);
  if (const auto& picture = PvPManager::instance->userProfilePic; !picture.empty()) Img_User.sprite = picture;
  Txt_Name.text = engine::text::withoutTags(engine::player::name());
}

void MenuProfile::showChildren(bool show) {
  for (engine::Object* child : object.children()) child->setShown(show);
}
