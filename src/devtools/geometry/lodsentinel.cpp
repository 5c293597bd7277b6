#include "devtools/geometry/lodsentinel.h"

#include <cmath>
#include <map>

#include "engine/scene/world.h"
#include "map/timeslice.h"

namespace corvantis {

engine::Routine LodSentinel::BuildLodSystem(GameObjectProxies objects, float step,
                                            engine::Ref<engine::SceneObject> parent, CameraMoved& cameraMoved) {
  TimeSlice slice;
  std::map<std::pair<float, float>, GameObjectProxies> squares;  // by column and row
  std::erase(objects, nullptr);
  for (const auto& object : objects) {
    const engine::Vector3 place = object->GetPosition() / step;
    squares[{std::floor(place.x), std::floor(place.z)}].push_back(object);
    if (slice.IsOver()) co_await slice.Next();
  }
  for (auto& [square, proxies] : squares) {
    auto& sentinel = engine::World::Current().Create("lod-sentinel", parent).Add<LodSentinel>();
    sentinel.Object().SetLocalPosition(engine::Vector3(square.first + 0.5f, 0, square.second + 0.5f) * step);
    sentinel.gameObjects = std::move(proxies);
    cameraMoved.Add(&sentinel, &LodSentinel::OnZoomChanged);
    if (slice.IsOver()) co_await slice.Next();
  }
}

void LodSentinel::OnZoomChanged(engine::Rect, engine::Vector3 cameraPosition) {
  const float distance = Distance(Object().Position(), cameraPosition);
  if (activated_ ? distance <= threshold + hysteresis : distance >= threshold - hysteresis) return;
  StopRoutines();
  activated_ = !activated_;
  if (activated_)
    StartRoutine(Show());
  else
    Hide();
}

// One new object a frame; those that were shown before come back at once.
engine::Routine LodSentinel::Show() {
  for (const auto& proxy : gameObjects) {
    proxy->Activate();
    if (!proxy->isSpawned) co_await engine::NextFrame();
    proxy->isSpawned = true;
  }
}

void LodSentinel::Hide() {
  for (const auto& proxy : gameObjects) proxy->Deactivate();
}

}  // namespace corvantis
