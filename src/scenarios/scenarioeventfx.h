#pragma once
#include <string>

#include "core/update/scenesingleton.h"

namespace engine {
class AudioSource;
}

namespace corvantis {

// A player of its own for an event's sounds, beside those of AudioManager.
class ScenarioEventFX final : public SceneSingleton<ScenarioEventFX> {
 public:
  // In place of what it plays. The key is that of the AudioLibrary.
  void Play(const std::string& key, bool loop);
  bool IsPlaying() const;

 private:
  void InitializeSingleton() override;

  engine::Ref<engine::AudioSource> source_;
};

}  // namespace corvantis
