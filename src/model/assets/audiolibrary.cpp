/*
 * Looks up sounds in a list of paths and gets their clips from ResourcesLoader. Get wants the
 * whole path and GetAll the beginning of it; both fetch through Entry::Clip, which logs a clip
 * that cannot be had. The library itself holds no clips, so clearing them is left to the loader.
 */
#include "model/assets/audiolibrary.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/type.h"
#include "model/assets/resourcesloader.h"

namespace corvantis {

void AudioLibrary::Describe(engine::Members<AudioLibrary>& m) {
  m("listAudio", &AudioLibrary::listAudio).Xml("sound").XmlFlat();
}

void AudioLibrary::Entry::Describe(engine::Members<Entry>& m) {
  m("path", &Entry::path).XmlRequired()("loadLaisy", &Entry::loadLaisy);
}

std::shared_ptr<engine::Clip> AudioLibrary::Entry::Clip() const {
  // The loader's last argument is the opposite of loadLaisy: an entry with the mark passes false.
  auto clip = ResourcesLoader::GetAudioClip(path, {}, !loadLaisy);
  if (!clip) engine::LogError("dictionary[key].audioClip !=null key=" + path);
  return clip;
}

// The first entry with this path wins. An unknown key gives a warning, a listed sound without a
// clip an error, and both return null.
std::shared_ptr<engine::Clip> AudioLibrary::Get(std::string_view key) const {
  if (const auto entry = std::ranges::find(listAudio, key, &Entry::path); entry != listAudio.end())
    return entry->Clip();
  engine::LogWarning("dictionary not contains key key=" + std::string(key));
  return nullptr;
}

// Compares plain text, so "door" also finds "doorbell", and an empty prefix finds every entry. The
// clips keep the order of the list.
std::vector<std::shared_ptr<engine::Clip>> AudioLibrary::GetAll(std::string_view prefix) const {
  std::vector<std::shared_ptr<engine::Clip>> clips;
  for (const Entry& entry : listAudio)
    if (entry.path.starts_with(prefix))
      if (auto clip = entry.Clip()) clips.push_back(std::move(clip));
  // Also reached when entries matched but none of them had a clip.
  if (clips.empty()) engine::LogWarning("getAll return 0 sounds");
  return clips;
}

void AudioLibrary::ClearLaiseAudio() { ResourcesLoader::CleanStatic(); }

}  // namespace corvantis
