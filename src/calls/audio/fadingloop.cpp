#include "calls/audio/fadingloop.h"

#include <algorithm>

#include "engine/audio/audiosource.h"
#include "engine/base/clock.h"
#include "engine/scene/sceneobject.h"

namespace corvantis {

constexpr float LOOP_FADE_SECONDS = 0.5f;

void FadingLoop::Created() { source_ = &Object().Add<engine::AudioSource>(); }

void FadingLoop::CrossFadeTo(std::shared_ptr<engine::Clip> clip) {
  if (source_->IsPlaying())
    wanted_ = std::move(clip);
  else
    Play(std::move(clip));
}

void FadingLoop::Play(std::shared_ptr<engine::Clip> clip, bool loops) {
  source_->loop = loops;
  source_->clip = wanted_ = std::move(clip);
  level_ = 1;
  source_->Play();
}

void FadingLoop::Update() {
  const float step = engine::TheClock().FrameTime() / LOOP_FADE_SECONDS;
  const bool stays = wanted_ == source_->clip;
  level_ = std::clamp(level_ + (stays && wanted_ ? step : -step), 0.0f, 1.0f);
  if (!stays && level_ == 0) {
    source_->Stop();
    source_->loop = true;
    if ((source_->clip = wanted_)) source_->Play();
  }
  source_->volume = volume * level_;
  source_->muted = muted;
}

}  // namespace corvantis
