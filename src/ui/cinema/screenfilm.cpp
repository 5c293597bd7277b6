#include "ui/cinema/screenfilm.h"

#include "core/audio/audiomixer.h"
#include "engine/base/clock.h"
#include "engine/base/ignorecase.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/ui/screen.h"
#include "engine/video/videoplayer.h"
#include "model/assets/resourcesloader.h"

namespace corvantis {

constexpr double LONGEST_PREPARATION = 5;  // seconds

std::filesystem::path FindFilm(const std::string& name) {
  const std::string wanted = engine::Screen::Current().IsPortrait() ? name : name + "_LandScape";
  for (const auto& file : engine::ListFiles(engine::GameFolders().data / "Films", ".ogv"))
    if (engine::EqualIgnoringCase(file.stem().string(), wanted)) return file;
  engine::LogError("Couldn't find video clip with name " + wanted);
  return {};
}

engine::Routine StartFilm(engine::VideoPlayer& player, std::string name) {
  const std::filesystem::path file = FindFilm(name);
  if (file.empty()) co_return;
  player.volume = AudioMixer::Effects();
  player.Play(file, ResourcesLoader::GetAudioClip("Audio/Films/" + name, {}, false));
  const double deadline = engine::TheClock().Time() + LONGEST_PREPARATION;
  while (player.IsPreparing() && engine::TheClock().Time() < deadline) co_await engine::NextFrame();
  if (!player.IsPreparing()) co_return;
  engine::LogWarning("The film " + name + " didn't become ready");
  player.Stop();
}

}  // namespace corvantis
