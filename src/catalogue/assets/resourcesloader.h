// Finds the sounds of calls, tutorials and the weather by their names. Each is read once, and one that is nowhere is
// searched once.
#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "core/collections/nicedictionary.h"

namespace engine {
class Clip;
}

namespace corvantis {

class ResourcesLoader {
 public:
  using Clip = std::shared_ptr<engine::Clip>;

  // From the "sounds" of a mod's call of the folder's name, else the folder's own, else from the data folder; null
  // where it is nowhere. The few sounds that come again and again are cached for the whole run, voices until the duty
  // ends.
  static Clip GetAudioClip(const std::string& name, const std::filesystem::path& folder, bool cacheClip);
  // The voice of one line of a call, "c_cat_12". The folder of a call from a content bundle is "dlc".
  static Clip LoadDialogOptionFrom(const std::filesystem::path& callFolder, const std::string& callId,
                                   const std::string& optionId);
  // How the operator answers the phone.
  static Clip Load112WhatsYourEmergency() { return GetAudioClip("Audio/Whats/112_what", {}, true); }
  static Clip Load911WhatsYourEmergency() { return GetAudioClip("Audio/Whats/911_what", {}, true); }

  // What is in a call's "sounds" is read again when it is next asked for.
  static void ReadAgain(const std::filesystem::path& callFolder);
  // Forgets what isn't cached.
  static void CleanStatic() { listAudioClipNotInCashe.clear(); }
  static size_t CountLoadedClip() { return loadedClips.size(); }

 private:
  using Clips = NiceDictionary<std::string, Clip>;
  static inline Clips loadedClips, listAudioClipNotInCashe;
};

}  // namespace corvantis
