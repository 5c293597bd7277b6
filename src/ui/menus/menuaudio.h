// The sounds of the interface, the menu's music and the loop of the control room. It outlives the scenes. A sound that
// isn't installed is silent.
#pragma once
#include <memory>

#include "core/update/scenesingleton.h"

namespace engine {
class AudioSource;
class Clip;
}  // namespace engine

namespace corvantis {

class MenuAudio final : public SceneSingleton<MenuAudio> {
 public:
  enum class Sound { CLICK, PANEL_SHOW, PANEL_HIDE, BUY, WRONG_CLICK };
  static void Play(Sound sound);

  // Levels from 0 to 1, which are reached within a second.
  void SetMusicVolume(float value, bool immediately = false) { music_.Aim(value, immediately); }
  void SetBackgroundVolume(float value, bool immediately = false) { background_.Aim(value, immediately); }
  void SetMusic(std::shared_ptr<engine::Clip> clip);
  void SetMainMusic();
  void SetAmbientPaused(bool paused);

 private:
  struct Loop {
    engine::Ref<engine::AudioSource> source;
    float level = 0, target = 0;

    void Aim(float value, bool immediately);
    void Play(std::shared_ptr<engine::Clip> clip) const;
    void Update();
  };

  void InitializeSingleton() override;
  void Update() override;

  Loop music_, background_;
  engine::Ref<engine::AudioSource> effects_;
};

}  // namespace corvantis
