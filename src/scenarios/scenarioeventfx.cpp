/*
 * Plays one event sound at a time on an audio source of its own, which is made at initialisation
 * and follows the mixer's effects volume.
 */
#include "scenarios/scenarioeventfx.h"

#include "catalogue/assets/audiolibrary.h"
#include "core/audio/audiomixer.h"
#include "engine/audio/audiosource.h"

namespace corvantis {

void ScenarioEventFX::InitializeSingleton() {
  source_ = &Object().Add<engine::AudioSource>();
  const auto follow = [this] { source_->volume = AudioMixer::Effects(); };
  // The event only reports later changes, so the present volume is taken here.
  follow();
  AudioMixer::VolumeChanged.Add(this, follow);
}

void ScenarioEventFX::Play(const std::string& key, bool loop) {
  source_->clip = AudioLibrary::Get(key);
  source_->loop = loop;
  source_->Play();
}

bool ScenarioEventFX::IsPlaying() const { return source_->IsPlaying(); }

}  // namespace corvantis
