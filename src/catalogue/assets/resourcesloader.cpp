/*
 * Turns the name of a sound into a clip by searching a fixed row of places, and remembers the
 * outcome in one of two maps. GetAudioClip looks into the map that `cacheClip` picks and calls
 * Find on a miss; Find tries the files by way of Load and the content bundles last. Voices of
 * bundled calls skip both the files and the maps.
 */
#include "catalogue/assets/resourcesloader.h"

#include "core/device/dlcbundleloader.h"
#include "engine/audio/clip.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/files/names.h"
#include "mods/customcalls.h"

namespace corvantis {
namespace {

// An .ogg wins over a .wav of the same name. A failure while loading is logged and becomes null,
// so that Find goes on to its next place.
ResourcesLoader::Clip Load(const std::filesystem::path& folder, const std::string& name) try {
  for (const char* extension : {".ogg", ".wav"})
    if (const auto file = engine::PathBelow(folder, name + extension); std::filesystem::exists(file))
      return engine::Clip::Load(file);
  return nullptr;
} catch (const std::exception& failure) {
  engine::LogException(failure);
  return nullptr;
}

// Bundled clips are found by the bare name; without a loader there are none.
ResourcesLoader::Clip FromBundles(const std::string& name) {
  if (!DlcBundleLoader::instance) return nullptr;
  const auto& clips = DlcBundleLoader::instance->dlcAudioClips;
  const auto found = clips.find(name);
  return found == clips.end() ? nullptr : found->second;
}

ResourcesLoader::Clip Find(const std::string& name, const std::filesystem::path& folder) {
  const std::filesystem::path& data = engine::GameFolders().data;
  if (!folder.empty()) {
    // "…/Calls/c_cat/" ends in an empty name.
    const std::string call = folder.has_filename() ? folder.filename() : folder.parent_path().filename();
    // A mod's call is known by its folder's name alone, so its sounds also win when the call was
    // opened from another folder.
    if (const auto mod = CustomCalls::calls.find(call); mod != CustomCalls::calls.end())
      if (auto clip = Load(mod->second / "sounds", name)) return clip;
    if (auto clip = Load(folder / "sounds", name)) return clip;
    // What the build has spoken is of no use to a mod that brings other texts.
    if (auto clip = CustomCalls::calls.contains(call) ? nullptr : Load(data / "Audio/Calls", name)) return clip;
  } else if (auto clip = Load(data, name)) {
    return clip;
  }
  // The last place on disk, for requests with and without a folder.
  if (auto clip = Load(data / "Calls", name)) return clip;
  if (auto clip = FromBundles(name)) return clip;
  if (folder.empty())
    engine::LogWarning("dictionary not contains key key=" + name);
  else
    engine::Log("audiClipnotExists filepath2=" + (folder / name).string());
  return nullptr;
}

}  // namespace

ResourcesLoader::Clip ResourcesLoader::GetAudioClip(const std::string& name, const std::filesystem::path& folder,
                                                    bool cacheClip) {
  // The maps don't know of each other: a sound asked for both ways is loaded once for each.
  Clips& clips = cacheClip ? loadedClips : listAudioClipNotInCashe;
  if (const auto known = clips.find(name); known != clips.end()) return known->second;
  // A null result is stored too, which is what keeps a missing sound from being searched and
  // logged again. The key is the name without the folder, so the folder counts only when the name
  // isn't in the map yet.
  return clips.try_emplace(name, Find(name, folder)).first->second;
}

ResourcesLoader::Clip ResourcesLoader::LoadDialogOptionFrom(const std::filesystem::path& callFolder,
                                                            const std::string& callId, const std::string& optionId) {
  const std::string name = callId + "_" + optionId;
  // "dlc" is a mark and no path: such a voice comes straight from the bundles.
  return callFolder == "dlc" ? FromBundles(name) : GetAudioClip(name, callFolder, false);
}

void ResourcesLoader::ReadAgain(const std::filesystem::path& callFolder) {
  const std::filesystem::path sounds = callFolder / "sounds";
  if (!std::filesystem::is_directory(sounds)) return;
  // Names are erased from both maps, also those stored as null, so a file that was added since is
  // found. Whoever still holds an old clip keeps it through the shared pointer.
  for (const std::filesystem::path& file : engine::ListFiles(sounds))
    for (Clips* clips : {&loadedClips, &listAudioClipNotInCashe}) clips->erase(file.stem().native());
}

}  // namespace corvantis
