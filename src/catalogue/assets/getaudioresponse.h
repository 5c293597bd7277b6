#pragma once
#include <utility>

#include "catalogue/assets/resourcesloader.h"

namespace corvantis {

// The voice of one line of a call, which is loaded when it is first asked for.
class GetAudioResponse {
 public:
  GetAudioResponse(std::filesystem::path callFolder, std::string callId, std::string optionId)
      : loadedFromPath(std::move(callFolder)), callid(std::move(callId)), optid(std::move(optionId)) {}

  ResourcesLoader::Clip GetAudioClip() {
    if (!ac) ac = ResourcesLoader::LoadDialogOptionFrom(loadedFromPath, callid, optid);
    return ac;
  }
  bool IsDone() const { return ac != nullptr; }

 private:
  std::filesystem::path loadedFromPath;
  std::string callid, optid;
  ResourcesLoader::Clip ac;
};

}  // namespace corvantis
