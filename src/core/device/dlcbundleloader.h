// Further calls and their voices. A bundle is a folder of XML and sound files.
#pragma once
#include <filesystem>
#include <memory>
#include <string>

#include "core/collections/nicedictionary.h"
#include "core/update/scenesingleton.h"

namespace engine {
class Clip;
}

namespace corvantis {

class DlcBundleLoader final : public SceneSingleton<DlcBundleLoader> {
 public:
  // Every bundle in assetBundleDir. One that is damaged is logged and left out; of two equal names the first counts.
  engine::Routine LoadAssetBundles();

  std::filesystem::path assetBundleDir;
  NiceDictionary<std::string, std::string> dlcConversations;  // by call id
  NiceDictionary<std::string, std::shared_ptr<engine::Clip>> dlcAudioClips;

 private:
  void InitializeSingleton() override;
};

}  // namespace corvantis
