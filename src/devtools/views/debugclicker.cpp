#include "devtools/views/debugclicker.h"

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/scene/sceneobject.h"

namespace corvantis {

void DebugClicker::Update() {
  const auto down = [](int key) { return engine::Input::Current().IsKeyDown(key); };
  const engine::Vector3 way{down('a') ? -1.f : down('d') ? 1.f : 0.f, 0, down('w') ? 1.f : down('s') ? -1.f : 0.f};
  Object().SetPosition(Object().Position() + way * (cameraSpeed * engine::TheClock().FrameTime()));
}

}  // namespace corvantis
