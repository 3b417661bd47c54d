#include "engine/x11_keyboard.hpp"

#include <SDL_syswm.h>  // with macros of X11 such as `None`, so this file is compiled alone and includes little

namespace engine {

std::optional<bool> isKeyboardTaken([[maybe_unused]] const SDL_SysWMmsg& message) {
#ifdef SDL_VIDEO_DRIVER_X11
  if (message.subsystem != SDL_SYSWM_X11) return {};
  const XEvent& event = message.msg.x11.event;
  const bool isOfFocus = event.type == FocusOut || event.type == FocusIn;
  if (!isOfFocus || event.xfocus.detail == NotifyPointer) return {};  // that one only has the pointer
  if (event.type == FocusOut && event.xfocus.mode == NotifyGrab) return true;
  if (event.type == FocusIn && event.xfocus.mode == NotifyUngrab) return false;
#endif
  return {};
}

}  // namespace engine
