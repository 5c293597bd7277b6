// Plays films. There is no decoder yet: each one is over at once, and the log says so.
#pragma once
#include <filesystem>

#include "engine/base/log.h"
#include "engine/scene/component.h"

namespace engine {

class VideoPlayer final : public Component {
 public:
  Event<> Finished;

  void Play(const std::filesystem::path& film) {
    LogWarning("Films can't be shown: " + film.filename().string());
    Finished();
  }
};

}  // namespace engine
