/*
 * Passes requests for sounds on to ResourcesLoader with an empty folder, which makes it search the
 * data folder, and lists keys from the directory itself.
 */
#include "catalogue/assets/audiolibrary.h"

#include "catalogue/assets/resourcesloader.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"

namespace corvantis::AudioLibrary {

std::shared_ptr<engine::Clip> Get(const std::string& key) { return ResourcesLoader::GetAudioClip(key, {}, true); }
std::shared_ptr<engine::Clip> GetLazy(const std::string& key) { return ResourcesLoader::GetAudioClip(key, {}, false); }

std::vector<std::string> GetAll(std::string_view prefix) {
  // "Audio/Rain/drop" searches "Audio/Rain" for names that begin with "drop"; "Audio/Rain/" takes
  // the whole folder.
  const std::filesystem::path folder = std::filesystem::path(prefix).parent_path();
  std::vector<std::string> keys;
  if (std::filesystem::is_directory(engine::GameFolders().data / folder))
    for (const auto& file : engine::ListFiles(engine::GameFolders().data / folder)) {
      const bool isSound = file.extension() == ".ogg" || file.extension() == ".wav";
      if (const std::string key = folder / file.stem(); isSound && key.starts_with(prefix)) keys.push_back(key);
    }
  // A missing folder and a prefix without a match both end here, with an empty list.
  if (keys.empty()) engine::LogWarning("getAll return 0 sounds");
  return keys;
}

void ClearLaiseAudio() { ResourcesLoader::CleanStatic(); }

}  // namespace corvantis::AudioLibrary
