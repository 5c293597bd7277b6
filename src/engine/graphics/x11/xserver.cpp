#include "engine/graphics/x11/xserver.h"

#include <SDL2/SDL_keyboard.h>

#include "engine/base/log.h"
#include "engine/text/format.h"

// After all others.
#include <SDL2/SDL_syswm.h>
#include <X11/XKBlib.h>

namespace engine {

void SurviveXErrors() {
  XSetErrorHandler([](Display* display, XErrorEvent* error) {
    char text[200];
    XGetErrorText(display, error->error_code, text, sizeof(text));
    LogWarning(
        Format("The X server refused request {0}.{1}: {2}", int{error->request_code}, int{error->minor_code}, text));
    return 0;
  });
}

int StickyModifiersOfX(SDL_Window* window) {
  SDL_SysWMinfo system;
  SDL_VERSION(&system.version);
  if (!SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_X11) return 0;
  XkbStateRec keyboard;
  if (XkbGetState(system.info.x11.display, XkbUseCoreKbd, &keyboard) != Success) return 0;
  const int held = keyboard.latched_mods | keyboard.locked_mods;
  return (held & ShiftMask ? KMOD_SHIFT : 0) | (held & ControlMask ? KMOD_CTRL : 0);
}

}  // namespace engine
