#include "ui/menus/map/menubackdrop.h"

#include "engine/graphics/renderer.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/layout/layouts.h"
#include "ui/room/menu/menuroom.h"
#include "ui/toolkit/fade.h"

namespace corvantis {

void MenuBackdrop::Describe(engine::Members<MenuBackdrop>& m) { m.Base<Component>()("shade", &MenuBackdrop::shade_); }
REGISTER_TYPE(MenuBackdrop);

void MenuBackdrop::InitializeSingleton() {
  if (engine::Renderer::Exists()) engine::Layouts::Current().Build("MenuRoom");
}

void MenuBackdrop::Show(MenuView view) {
  StopRoutines();
  StartRoutine(Fade(shade_, view == MenuView::ROOM ? 1 : 0));
  if (MenuRoom::instance) MenuRoom::instance->Show(view);
}

}  // namespace corvantis
