#include "devtools/films/filmcommands.h"

#include <stdexcept>

#include "city/cityarea.h"
#include "core/geo/mercator.h"
#include "core/geo/webmercatormapper.h"
#include "devtools/films/flyingcamera.h"
#include "engine/animation/sequenceplayer.h"
#include "engine/app/application.h"
#include "engine/app/script.h"
#include "engine/capture/capturepictures.h"
#include "engine/console/console.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/elementpath.h"
#include "engine/ui/layout/layouts.h"
#include "game/gamemanager.h"
#include "incidents/map/scene.h"
#include "map/imagery/streetnames.h"
#include "staff/squad.h"
#include "units/command/unitorders.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"
#include "units/orders/solvescenetask.h"

namespace corvantis {
namespace {

constexpr int FILM_FRAME_RATE = 25;

GameManager& FilmedGame() {
  if (!GameManager::instance || !GameManager::instance->cityTileMap) throw std::runtime_error("this needs a game");
  return *GameManager::instance;
}

// From 1; 0 is the newest.
Scene& NumberedScene(int number) {
  const auto& scenes = FilmedGame().sceneList;
  return *scenes.at(number > 0 ? static_cast<size_t>(number) - 1 : scenes.size() - 1);
}

Unit& FilmedUnit() {
  const auto& selected = FilmedGame().unitSelection->SelectedUnits();
  if (selected.empty()) throw std::runtime_error("no unit is selected");
  return *selected.front();
}

// The camera stays where the followed one was seen last.
template <class T>
void Follow(T& subject, float seconds) {
  FlyingCamera::Get().Aim(
      [followed = engine::Ref<T>(&subject), place = subject.Position()]() mutable {
        return followed ? place = followed->Position() : place;
      },
      seconds);
}

void AimAtPlace(float latitude, float longitude, float seconds) {
  const engine::Vector3 place = FilmedGame().cityArea->PosMapper().toWorldSpace(
      MercatorProjection::projLatToMeters(latitude), MercatorProjection::projLonToMeters(longitude), 0);
  FlyingCamera::Get().Aim([=] { return place; }, seconds);
}

void Fly(float distance, float tilt, float heading, float seconds) {
  FilmedGame();
  if (distance <= 0) throw std::invalid_argument("the distance must be above 0");
  FlyingCamera::Get().Fly({distance, tilt, heading}, seconds);
}

void SelectNearest(ObjectType service, int scene) {
  const engine::Vector3 place = NumberedScene(scene).Position();
  std::vector<engine::Ref<Unit>> free = FilmedGame().unitList;
  std::erase_if(free, [&](const auto& unit) {
    return unit->squad->Type() != service || dynamic_cast<SolveSceneTask*>(unit->CurrentTask());
  });
  if (free.empty()) throw std::runtime_error("no such unit is free");
  Unit& nearest = *std::ranges::min(free, {}, [&](const auto& unit) { return Distance(unit->Position(), place); });
  if (!nearest.isSelected) FilmedGame().unitSelection->SelectUnit(nearest, {.followWithCamera = false});
}

void SendNearest(ObjectType service, int scene) {
  SelectNearest(service, scene);
  FilmedGame().unitOrders->MoveUnitsToScene({&FilmedUnit()}, NumberedScene(scene), {}, true);
}

void WaitUntilNear(float distance) {
  const auto isNear = [=] { return Distance(FilmedUnit().Position(), NumberedScene(0).Position()) < distance; };
  if (engine::Script* script = engine::Application::Current()->RunningScript())
    script->WaitFor(isNear, 120, "the unit");
}

// Hidden ones aren't among Canvas::All().
std::vector<engine::Ref<engine::Canvas>> hiddenCanvases;

void HideCanvases(int fromOrder, int toOrder) {
  for (const auto& canvas : std::exchange(hiddenCanvases, {}))
    if (canvas) canvas->SetHidden(false);
  for (engine::Canvas* canvas : engine::Canvas::All())
    if (canvas->Order() >= fromOrder && canvas->Order() <= toOrder)
      hiddenCanvases.emplace_back(canvas)->SetHidden(true);
}

// By its size: elements that fade set their own alpha. What a display in the room shows is found by its name.
void Conceal(std::string path) {
  std::vector<engine::SceneObject*> elements = engine::FindElements(path);
  if (engine::SceneObject* named = engine::World::Current().FindObject(path)) elements.push_back(named);
  for (engine::SceneObject* element : elements) element->SetLocalScale({0, 0, 1});
}

// So that a film fits every city.
void HideNames() {
  FilmedGame();
  if (auto* streets = engine::World::Current().Find<StreetNames>()) streets->SetEnabled(false);
  Conceal("names");
}

void ShowOverlay(std::string layout) {
  engine::SceneObject* overlay = engine::Layouts::Current().Build(layout);
  if (auto* player = overlay ? overlay->Get<engine::SequencePlayer>() : nullptr) player->Play();
}

engine::Routine RemoveAfter(engine::Ref<engine::SceneObject> object, float seconds) {
  co_await engine::Seconds(seconds);
  object->Destroy();
}

void Record(std::string filePrefix, float seconds) {
  auto recorder = std::make_shared<engine::CapturePictures>();
  recorder->filePrefix = std::move(filePrefix);
  recorder->framerate = FILM_FRAME_RATE;
  recorder->extension = ".jpg";
  engine::SceneObject& object = engine::World::Current().Create("recorder");
  object.Add(recorder).StartRoutine(RemoveAfter(&object, seconds));
}

}  // namespace

void AddFilmCommands() {
  engine::Console& console = engine::Console::Current();
  console.Add("record", "Writes the screen to numbered pictures: their prefix, seconds. A script goes on.", Record);
  console.Add("fly", "Moves the camera: distance, tilt, heading, seconds. It stays out of the player's hands.", Fly);
  console.Add("aim", "Aims that camera at a latitude and longitude, within so many seconds.", AimAtPlace);
  console.Add("aimscene", "Lets it follow a scene (from 1; 0: the newest), within so many seconds.",
              [](int number, float seconds) { Follow(NumberedScene(number), seconds); });
  console.Add("aimunit", "Lets it follow the selected unit, within so many seconds.",
              [](float seconds) { Follow(FilmedUnit(), seconds); });
  console.Add("pick", "Selects the free unit of a service that is nearest to a scene, numbered so.", SelectNearest);
  console.Add("send", "The same, and sends it there.", SendNearest);
  console.Add("waitnear", "Lets time pass until the selected unit is so near to the newest scene.", WaitUntilNear);
  console.Add("hide", "Hides the canvases from one order to another, and shows the rest again.", HideCanvases);
  console.Add("conceal", "Makes the elements of this name invisible.", Conceal);
  console.Add("hidenames", "Leaves out the names of streets and districts.", HideNames);
  console.Add("overlay", "Shows a layout and plays its sequence.", ShowOverlay);
}

}  // namespace corvantis
