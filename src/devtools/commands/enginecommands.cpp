#include <malloc.h>

#include "core/device/devicememory.h"
#include "core/device/fpsdisplay.h"
#include "devtools/commands/gamecommand.h"
#include "devtools/views/debugclicker.h"
#include "devtools/views/newobjectfinder.h"
#include "engine/app/application.h"
#include "engine/audio/audiosource.h"
#include "engine/space/postprocess.h"
#include "engine/ui/screen.h"
#include "flow/appinit.h"
#include "flow/userinput.h"
#include "map/imagery/citytilematerial.h"
#include "model/assets/audiolibrary.h"
#include "model/assets/resourcesloader.h"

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

void SwitchPostProcessing(bool on) {
  const auto effects = engine::World::Current().FindAll<engine::PostProcess>();
  Require(!effects.empty(), "no camera has any now");
  for (engine::PostProcess* effect : effects) effect->SetEnabled(on);
}

std::string ShowMemory() {
  const struct mallinfo2 heap = mallinfo2();
  return engine::Format("{0} of {1} MB are in use, by {2} objects", (heap.uordblks + heap.hblkhd) >> 20,
                        DeviceMemoryMB(), engine::World::Current().AllObjects().size());
}

std::string SoundsUnMuted(int index, bool mute, float volume) {
  const auto sources = engine::World::Current().FindAll<engine::AudioSource>();
  RequireBetween(index, 0, static_cast<double>(sources.size()) - 1), RequireBetween(volume, 0, 1);
  engine::AudioSource& source = *sources[index];
  source.muted = mute;
  Require(source.clip, source.Object().name + " has no sound");
  source.volume = volume;
  source.Play();
  return source.Object().name;
}

std::string ShowLogsInit() {
  const AppInit& start = *AppInit::instance;
  return engine::Format("steps done: {0}, run twice: {1}, last exit: {2}, failure: \"{3}\"",
                        start.CountOnBeforeSceneLoadRuntimeMethod, start.OnBeforeSceneLoadRuntimeMethodSecondTimeWas,
                        start.LastExitStatus, start.ErrorOnBeforeSceneLoadRuntimeMethod);
}

std::string ScreenOrientation() {
  const engine::Screen& screen = engine::Screen::Current();
  return engine::Format("{0}x{1}, {2}", screen.size.x, screen.size.y, screen.IsPortrait() ? "portrait" : "landscape");
}

}  // namespace

GameCommands EngineCommands() {
  using enum Offered;
  using enum Needs;
  return {
      {"ToggleFpsDisplay", PUBLIC, GAME, "Shows or hides the frame rate.", FpsDisplay::ToggleFpsDisplay},
      {"TargetFrameRateFPS target", CHEAT, NOTHING, "At most so many frames a second; 0: as the display shows them.",
       [](int target) { engine::Application::Current()->targetFrameRate = target; }},
      {"ShowIsKeyInputEnable", DEV, NOTHING, "Whether the game hears the keys.",
       [] { return UserInput::keyInputEnabled; }},
      {"LogScreenOrientation", DEV, NOTHING, "The screen's size and form.", ScreenOrientation},
      {"SoundsUnMuted index mute volume", DEV, NOTHING, "Plays one of the sources of sound.", SoundsUnMuted},

      {"ShowmemoryLogs", DEV, NOTHING, "How much memory is in use.", ShowMemory},
      {"ODGCCollect", DEV, NOTHING, "Gives free memory back to the system.",
       [] { return malloc_trim(0), ShowMemory(); }},
      {"ODCountLoadedClip", DEV, NOTHING, "Counts the sounds that are kept.",
       [] { return engine::Format("CountLoadedClip {0}", ResourcesLoader::CountLoadedClip()); }},
      {"ODClearNoCacheClip", DEV, NOTHING, "Forgets the voices that were read.", ResourcesLoader::CleanStatic},
      {"UnloadUnusedAssets", DEV, NOTHING, "Forgets the sounds that are read when needed.",
       AudioLibrary::ClearLaiseAudio},
      {"ShowCountCityTileMaterial", DEV, NOTHING, "Counts the tiles of the ground.",
       [] { return engine::Format("{0} tiles", engine::World::Current().FindAll<CityTileMaterial>().size()); }},

      {"ODAllNewSceneObjectSearcher step", DEV, NOTHING,
       "Remembers the active objects, or lists those that came since.",
       [](NewObjectFinder::Step step) { return NewObjectFinder::Get().Take(step); }},
      {"ODShowCountChldren name", DEV, NOTHING, "Counts the children of an object.",
       [](std::string name) { return engine::Format("childCount={0}", ObjectNamed(name).Children().size()); }},
      {"DebugOptymalizeMenuTurnOffObject on name", DEV, NOTHING, "Switches the objects of this name on or off.",
       SwitchObjects},
      {"DebugOptymalizeMenuTurnOffPostProces on", DEV, NOTHING, "Bloom and blur in the menu's room and in cut-scenes.",
       SwitchPostProcessing},
      {"DebugClicker name", DEV, NOTHING, "W, A, S and D move this object.",
       [](std::string name) { ObjectNamed(name).Add<DebugClicker>(); }},

      {"ShowLogsInit", DEV, NOTHING, "How the start-up went.", ShowLogsInit},
      {"AppInitPublicOnBeforeSceneLoadRuntimeMethod", DEV, NOTHING, "Runs the start-up again.",
       [] { return AppInit::OnBeforeSceneLoadRuntimeMethod(), ShowLogsInit(); }},
      {"ThrowError", DEV, NOTHING, "Fails.", [] { throw std::runtime_error("Your wish is my command"); }},
  };
}

}  // namespace corvantis
