#include "engine/graphics/x11/xserver.h"

#include "engine/base/log.h"
#include "engine/text/format.h"

// After all others.
#include <X11/Xlib.h>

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

}  // namespace engine
