#include "ui/ingame/input/maporders.h"

#include "duty/gamemanager.h"
#include "engine/input/input.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "engine/view/cameraview.h"
#include "incidents/map/scene.h"
#include "ui/ingame/scenes/scenemarks.h"
#include "ui/ingame/scenes/scenetag.h"
#include "ui/state/scenemerging.h"
#include "units/command/unitorders.h"

namespace corvantis::MapOrders {
namespace {

constexpr float MOST_MISSED_BY = 16;  // canvas pixels

// In pixels of the screen; not positive on the mark itself.
float GapTo(const Scene& scene, engine::Vector2 screen) {
  const engine::Vector3 foot = engine::CameraView::Main()->Lens().WorldToScreen(scene.Position());
  const float fromFoot = Distance({foot.x, foot.y}, screen);
  const SceneTag* tag = SceneMarks::instance->TagOf(scene);
  if (!tag) return fromFoot;
  const engine::Rect mark = engine::Rectangle::Of(tag->Object())->OnScreen();
  return std::min(fromFoot, Distance(mark.Center(), screen) - mark.width / 2);
}

}  // namespace

Scene* SceneAt(engine::Vector2 screen) {
  if (Scene* scene = SceneTag::SceneOf(Clickable::At(screen))) return scene;
  if (SceneMerging::instance->ScenesMerged()) return nullptr;
  Scene* nearest = nullptr;
  float least = MOST_MISSED_BY * engine::Screen::Current().CanvasScale();
  for (Scene* scene : GameManager::instance->sceneList)
    if (const float gap = GapTo(*scene, screen); gap <= least && !scene->HasEnded()) nearest = scene, least = gap;
  return nearest;
}

void SendUnits(engine::Vector2 screen, engine::Vector3 ground) {
  UnitOrders& orders = *GameManager::instance->unitOrders;
  Scene* scene = SceneAt(screen);
  if (!scene) scene = orders.SceneNear(ground);
  if (scene)
    SceneTag::SendByClick(*scene);
  else if (engine::Input::Current().IsShiftHeld())
    orders.SelectedUnitsQueuedMove(ground);
  else
    orders.SelectedUnitsMove(ground);
}

}  // namespace corvantis::MapOrders
