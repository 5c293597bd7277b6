#include "ui/ingame/input/maporders.h"

#include <algorithm>
#include <iterator>

#include "config/config.h"
#include "config/playerconfig.h"
#include "duty/gamemanager.h"
#include "engine/input/input.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/rectangle.h"
#include "engine/ui/screen.h"
#include "engine/view/cameraview.h"
#include "flow/cameramanager.h"
#include "incidents/map/isceneinteraction.h"
#include "incidents/map/scene.h"
#include "ui/ingame/incident/callercircles.h"
#include "ui/ingame/scenes/scenemarks.h"
#include "ui/ingame/scenes/scenetag.h"
#include "ui/ingame/search/searchareas.h"
#include "ui/state/scenemerging.h"
#include "ui/toolkit/camera/gamecamera.h"
#include "units/command/unitorders.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"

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

// Searched callers, and squares that are to be searched, are aimed at themselves.
Scene* SceneBeside(engine::Vector2 screen) {
  const engine::Vector3 ground = CameraManager::instance->gameCamera->ScreenToWorldPos(screen);
  if (SceneMerging::instance->ScenesMerged() || SearchAreas::instance->Covers(ground) || IsOnSearchedCaller(screen))
    return nullptr;
  Scene* nearest = nullptr;
  float least = MOST_MISSED_BY * engine::Screen::Current().CanvasScale();
  for (Scene* scene : GameManager::instance->sceneList)
    if (const float gap = GapTo(*scene, screen); gap <= least && !scene->HasEnded()) nearest = scene, least = gap;
  return nearest;
}

// Of several orders in a row not before the last.
engine::Routine Deselect(std::vector<engine::Ref<Unit>> units) {
  while (engine::Input::Current().IsShiftHeld()) co_await engine::NextFrame();
  for (const auto& unit : units)
    if (unit) GameManager::instance->unitSelection->DeselectUnit(*unit);
}

}  // namespace

void LetGo(std::vector<engine::Ref<Unit>> sent) { GameManager::instance->StartRoutine(Deselect(std::move(sent))); }

bool LeftClickSends() {
  return Config::instance().playerConfig.preferredControlsType == MobileControlsType::Modern &&
         !engine::Input::Current().IsControlHeld();
}

Scene* SceneAt(engine::Vector2 screen) {
  Scene* scene = SceneTag::SceneOf(Clickable::At(screen));
  return scene ? scene : SceneBeside(screen);
}

// Who aims beside a scene means it, except with units that it doesn't want.
void SendUnits(engine::Vector2 screen, engine::Vector3 ground) {
  if (Scene* scene = SceneTag::SceneOf(Clickable::At(screen))) return SceneTag::SendByClick(*scene);
  UnitOrders& orders = *GameManager::instance->unitOrders;
  Scene* scene = SceneBeside(screen);
  if (!scene && !IsOnSearchedCaller(screen)) scene = orders.SceneNear(ground);
  UnitOrders::Units units = GameManager::instance->unitSelection->SelectedUnits(), toScene;
  if (scene)
    std::ranges::copy_if(units, std::back_inserter(toScene),
                         [scene](const Unit* unit) { return scene->sceneInteraction->Wants(*unit); });
  std::erase_if(units, [&](const auto& unit) { return std::ranges::count(toScene, unit) > 0; });
  orders.Move(units, ground, engine::Input::Current().IsShiftHeld());
  if (!toScene.empty()) SceneTag::SendByClick(*scene, toScene);
}

}  // namespace corvantis::MapOrders
