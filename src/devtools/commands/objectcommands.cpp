#include <algorithm>
#include <span>

#include "core/device/devicememory.h"
#include "devtools/commands/gamecommand.h"
#include "devtools/views/debugclicker.h"
#include "devtools/views/newobjectfinder.h"
#include "engine/scene/world.h"

namespace corvantis {
namespace {

engine::SceneObject& ObjectNamed(const std::string& name) {
  return *Require(engine::World::Current().FindObject(name), "nothing named " + name + " is active");
}

// With a digit behind the name too, as a row of copies has it.
void SwitchObjects(bool on, std::string name) {
  std::vector<engine::SceneObject*> objects = engine::World::Current().AllObjects();
  std::erase_if(objects, [&](const engine::SceneObject* object) {
    const bool isCopy =
        object->name.size() == name.size() + 1 && object->name.back() >= '0' && object->name.back() <= '9';
    return object->name != name && !(isCopy && object->name.starts_with(name));
  });
  Require(!objects.empty(), "nothing is named " + name);
  for (engine::SceneObject* object : objects) object->SetActive(on);
}

// Objects go at the end of their last frame.
engine::Routine GiveMemoryBackThen() {
  co_await engine::NextFrame();
  GiveMemoryBack();
}

void Remove(std::span<engine::SceneObject* const> objects) {
  for (engine::SceneObject* object : objects) object->Destroy();
  engine::World::Current().routines.Start(nullptr, GiveMemoryBackThen());
}

void RemoveObjectNamed(std::string name) {
  engine::SceneObject* object = &ObjectNamed(name);
  Remove({&object, 1});
}

void RemoveScenes() {
  engine::World& world = engine::World::Current();
  for (const std::string& scene : world.LoadedScenes()) world.UnloadScene(scene);
  Remove({});
}

// The scenes first, and then the later ones before those that they rely on.
void RemoveAllObjects() {
  RemoveScenes();
  std::vector<engine::SceneObject*> objects = engine::World::Current().AllObjects();
  std::erase_if(objects, [](const engine::SceneObject* object) { return object->Parent(); });
  std::ranges::reverse(objects);
  Remove(objects);
}

}  // namespace

GameCommands ObjectCommands() {
  using enum Offered;
  using enum Needs;
  return {
      {"ODAllNewSceneObjectSearcher step", DEV, NOTHING,
       "Remembers the active objects, or lists those that came since.",
       [](NewObjectFinder::Step step) { return NewObjectFinder::Get().Take(step); }},
      {"ODShowCountChldren name", DEV, NOTHING, "Counts the children of an object.",
       [](std::string name) { return engine::Format("childCount={0}", ObjectNamed(name).Children().size()); }},
      {"DebugOptymalizeMenuTurnOffObject on name", DEV, NOTHING, "Switches the objects of this name on or off.",
       SwitchObjects},
      {"ODRmoveSceneObjectByName name", DEV, NOTHING, "Destroys an object. What needs it may fail.", RemoveObjectNamed},
      {"ODRmoveAlmostAllSceneObject", DEV, NOTHING, "Destroys all but the console and what outlives every scene.",
       RemoveScenes},
      {"ODRmoveAllSceneObject", DEV, NOTHING, "Destroys those too. Only the program's end is left then.",
       RemoveAllObjects},
      {"DebugClicker name", DEV, NOTHING, "W, A, S and D move this object.",
       [](std::string name) { ObjectNamed(name).Add<DebugClicker>(); }},
  };
}

}  // namespace corvantis
