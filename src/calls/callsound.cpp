#include "calls/callsound.h"

#include <algorithm>

#include "calls/typingplan.h"
#include "core/audio/audiomixer.h"
#include "engine/audio/audiosource.h"
#include "engine/audio/clip.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"

namespace corvantis {
namespace {

constexpr float FADE_PER_SECOND = 2;

float CallVolume() { return AudioMixer::Main() * AudioMixer::Dialogs(); }

}  // namespace

void CallSound::Created() {
  for (auto* source : {&voice_, &background_, &fadingOut_})
    *source = &engine::World::Current().Create("Sound", &Object()).Add<engine::AudioSource>();
  background_->loop = fadingOut_->loop = true;
  GameManager::instance->GameStoppedChanged.Add(this, &CallSound::Hold);
}

void CallSound::Update() {
  const float fade = FADE_PER_SECOND * engine::TheClock().FrameTime();
  voice_->volume = CallVolume();
  background_->volume = std::min(background_->volume + fade, CallVolume());
  fadingOut_->volume = std::max(fadingOut_->volume - fade, 0.0f);
}

void CallSound::Speak(std::shared_ptr<engine::Clip> clip, float delay) {
  if (clip && clip->Length() > LONGEST_LINE) {
    engine::LogError(engine::Format("{0} lasts {1} seconds, which is too long for a line", clip->name, clip->Length()));
    clip = nullptr;
  }
  voice_->Stop();
  voice_->clip = std::move(clip);
  if (voice_->clip) voice_->Play(delay);
}

void CallSound::BreakOff() { voice_->Stop(); }

bool CallSound::IsSpeaking() const { return voice_->IsPlaying(); }

float CallSound::VoiceLength() const { return voice_->clip ? voice_->clip->Length() : 0; }

void CallSound::SetSpeed(float speed) { voice_->pitch = speed; }

void CallSound::SetBackground(std::shared_ptr<engine::Clip> clip, float startVolume) {
  std::swap(background_, fadingOut_);
  background_->Stop();
  background_->volume = std::min(startVolume, CallVolume());
  background_->clip = std::move(clip);
  if (background_->clip) background_->Play();
}

void CallSound::Stop() {
  for (const auto& source : {voice_, background_, fadingOut_}) source->Stop();
}

void CallSound::Hold(bool held) {
  for (const auto& source : {voice_, background_, fadingOut_})
    if (held)
      source->Pause();
    else
      source->UnPause();
}

}  // namespace corvantis
