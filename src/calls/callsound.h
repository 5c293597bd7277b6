#pragma once
#include <memory>

#include "engine/scene/component.h"

namespace engine {
class AudioSource;
class Clip;
}  // namespace engine

namespace corvantis {

// What is heard on the line: one voice, and a background that fades over into the next.
class CallSound final : public engine::Component {
 public:
  // Cuts short the voice before; null plays no new one.
  void Speak(std::shared_ptr<engine::Clip> clip, float delay);
  void BreakOff();  // the clip stays: a muted line that follows is timed by it
  bool IsSpeaking() const;
  float VoiceLength() const;  // of the last one, in seconds
  void SetSpeed(float speed);

  void SetBackground(std::shared_ptr<engine::Clip> clip, float startVolume);
  void Stop();

 private:
  void Created() override;
  void Update() override;
  void Hold(bool held);

  engine::Ref<engine::AudioSource> voice_, background_, fadingOut_;
};

}  // namespace corvantis
