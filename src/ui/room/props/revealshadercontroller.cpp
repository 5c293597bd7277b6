#include "ui/room/props/revealshadercontroller.h"

#include "engine/graphics/renderer.h"
#include "engine/scene/sceneobject.h"

namespace corvantis {

void RevealShaderController::Describe(engine::Members<RevealShaderController>& m) {
  m.Base<Component>()("radius", &RevealShaderController::radius);
}
REGISTER_TYPE(RevealShaderController);

void RevealShaderController::LateUpdate() {
  engine::Renderer::Globals().Set("_GlobalCenter", Object().Position(), 1);
  engine::Renderer::Globals().Set("_GlobalExtent", radius);
}

}  // namespace corvantis
