/*
 * Loads bundle folders one after the other. A worker reads a folder into a `Bundle` of its own,
 * and the routine, once it resumes, enters the contents into the two dictionaries, so the worker
 * never touches them.
 */
#include "core/device/dlcbundleloader.h"

#include "engine/audio/clip.h"
#include "engine/files/file.h"
#include "engine/jobs/onworker.h"
#include "engine/scene/world.h"

namespace corvantis {
namespace {

struct Bundle {
  std::vector<std::pair<std::string, std::string>> calls;
  std::vector<std::pair<std::string, std::shared_ptr<engine::Clip>>> clips;
};

// The try block spans the whole body: one file that throws discards what was already read from its
// folder. The empty bundle returned then adds nothing, and loading goes on with the next folder.
Bundle ReadBundle(const std::filesystem::path& folder) try {
  Bundle bundle;
  for (const auto& file : engine::ListFiles(folder)) {
    if (file.extension() == ".xml") bundle.calls.emplace_back(file.stem(), engine::ReadFile(file));
    if (file.extension() == ".ogg" || file.extension() == ".wav")
      bundle.clips.emplace_back(file.stem(), engine::Clip::Load(file));
  }
  return bundle;
} catch (const std::exception& failure) {
  engine::LogError(failure.what());
  return {};
}

}  // namespace

void DlcBundleLoader::InitializeSingleton() { engine::World::Current().KeepAcrossScenes(Object()); }

engine::Routine DlcBundleLoader::LoadAssetBundles() {
  if (!std::filesystem::is_directory(assetBundleDir)) {
    engine::LogError("The folder of content bundles doesn't exist: " + assetBundleDir.string());
    co_return;
  }
  for (const auto& folder : engine::ListFolders(assetBundleDir)) {
    // The folder is captured by value, so the job owns its path independently of the loop
    // variable.
    engine::OnWorker reading([folder](std::stop_token) { return ReadBundle(folder); }, engine::JobKind::WAITING);
    const Bundle bundle = co_await reading;
    for (const auto& [id, text] : bundle.calls) {
      dlcConversations.Add(id, text);
      engine::Log("ADDED DLC CONVERSATION id: " + id);
    }
    for (const auto& [name, clip] : bundle.clips) dlcAudioClips.Add(name, clip);
  }
}

}  // namespace corvantis
