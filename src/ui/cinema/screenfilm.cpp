#include "ui/cinema/screenfilm.h"

#include "catalogue/assets/resourcesloader.h"
#include "core/audio/audiomixer.h"
#include "engine/base/clock.h"
#include "engine/base/ignorecase.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/ui/screen.h"
#include "engine/video/videoplayer.h"

namespace corvantis {

namespace {

constexpr double LONGEST_PREPARATION = 5;  // seconds
constexpr std::string_view WIDE = "_LandScape";

std::string SoundOf(const std::filesystem::path& film) {
  const std::string name = film.stem();
  return "Audio/Films/" + name.substr(0, name.rfind(WIDE));
}

}  // namespace

std::filesystem::path FindFilm(const std::string& name) {
  const std::string wanted = engine::Screen::Current().IsPortrait() ? name : name + std::string(WIDE);
  for (const auto& file : engine::ListFiles(engine::GameFolders().data / "Films", ".ogv"))
    if (engine::EqualIgnoringCase(file.stem().string(), wanted)) return file;
  engine::LogError("Couldn't find video clip with name " + wanted);
  return {};
}

engine::Routine StartFilm(engine::VideoPlayer& player, std::filesystem::path film) {
  if (film.empty()) co_return;
  player.volume = AudioMixer::Effects();
  player.Play(film, ResourcesLoader::GetAudioClip(SoundOf(film), {}, false));
  const double deadline = engine::TheClock().Time() + LONGEST_PREPARATION;
  while (player.IsPreparing() && engine::TheClock().Time() < deadline) co_await engine::NextFrame();
  if (!player.IsPreparing()) co_return;
  engine::LogWarning("The film " + film.stem().string() + " didn't become ready");
  player.Stop();
}

}  // namespace corvantis
