// A loop that fades out before another one fades in.
#pragma once
#include <memory>

#include "engine/scene/component.h"

namespace engine {
class AudioSource;
class Clip;
}  // namespace engine

namespace corvantis {

class FadingLoop final : public engine::Component {
 public:
  // Null fades to silence. The clip that is playing already goes on. After silence the new one begins at once.
  void CrossFadeTo(std::shared_ptr<engine::Clip> clip);
  // At once, in the place of whatever is heard.
  void Play(std::shared_ptr<engine::Clip> clip, bool loops = true);

  float volume = 1;
  bool muted = false;

 private:
  void Created() override;
  void Update() override;

  engine::Ref<engine::AudioSource> source_;
  std::shared_ptr<engine::Clip> wanted_;
  float level_ = 0;
};

}  // namespace corvantis
