/*
 * Keeps each sound's position by the clock and, where there is a mixer, steers a voice to match.
 * Advance brings the positions up to now and drops sounds that have ended or whose clip was
 * replaced; Steer copies the source's settings to a voice. Start, Pause and UnPause advance before
 * they change anything, since a position holds only together with since_.
 */
#include "engine/audio/audiosource.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/audio/mixer.h"
#include "engine/audio/voice.h"
#include "engine/base/clock.h"
#include "engine/base/type.h"

namespace engine {

void AudioSource::Describe(Members<AudioSource>& m) {
  m.Base<Component>()("clip", &AudioSource::clip)("volume", &AudioSource::volume)("pitch", &AudioSource::pitch);
  m("loop", &AudioSource::loop)("muted", &AudioSource::muted);
}
REGISTER_TYPE(AudioSource);

void AudioSource::Play(float delay) {
  // Ends what an earlier Play began; sounds from PlayOneShot go on.
  std::erase_if(sounds_, [](const Sound& sound) {
    if (!sound.oneShot) sound.Silence();
    return !sound.oneShot;
  });
  UnPause();
  // A delay is a position before the start: 2 seconds at a pitch of 1.5 give -3, which reaches 0
  // after 2 seconds.
  if (clip) Start({clip, -delay * pitch, 1, false, nullptr}, delay);
}

void AudioSource::PlayOneShot(std::shared_ptr<Clip> clip, float volume) {
  if (clip) Start({std::move(clip), 0, volume, true, nullptr}, 0);
}

void AudioSource::Start(Sound sound, double delay) {
  Advance();
  if (Mixer* mixer = Mixer::Current()) {
    sound.voice = std::make_shared<Voice>(*sound.clip, delay);
    // Comes before the mixer gets the voice, so that it doesn't begin with other settings than the
    // source's.
    Steer(sound);
    mixer->Add(sound.voice);
  }
  sounds_.push_back(std::move(sound));
}

void AudioSource::Stop() {
  for (const Sound& sound : sounds_) sound.Silence();
  sounds_.clear();
  UnPause();
}

void AudioSource::Pause() {
  Advance();
  paused_ = true;
  for (const Sound& sound : sounds_) Steer(sound);
}

void AudioSource::UnPause() {
  Advance();
  paused_ = false;
  for (const Sound& sound : sounds_) Steer(sound);
}

bool AudioSource::IsPlaying() const {
  return std::any_of(sounds_.begin(), sounds_.end(), [&](const Sound& sound) { return !HasEnded(sound); });
}

float AudioSource::Time() const {
  for (const Sound& sound : sounds_)
    if (!sound.oneShot && !HasEnded(sound)) return static_cast<float>(std::max(PositionOf(sound), 0.0));
  return 0;
}

void AudioSource::Update() {
  Advance();
  for (const Sound& sound : sounds_) Steer(sound);
}

void AudioSource::Advance() {
  // PositionOf reckons from the old since_, so all positions are taken before that moves on.
  for (Sound& sound : sounds_) sound.position = PositionOf(sound);
  since_ = TheClock().Time();
  std::erase_if(sounds_, [&](const Sound& sound) {
    // One that has reached its end is left to the device, which is a little behind.
    if (IsReplaced(sound)) sound.Silence();
    return HasEnded(sound);
  });
}

void AudioSource::Steer(const Sound& sound) const {
  if (!sound.voice) return;
  sound.voice->volume = muted ? 0 : volume * sound.volume;
  sound.voice->pitch = pitch;
  sound.voice->loop = loop && !sound.oneShot;
  sound.voice->paused = paused_;
}

double AudioSource::PositionOf(const Sound& sound) const {
  const double position = sound.position + (paused_ ? 0 : (TheClock().Time() - since_) * pitch);
  const double length = sound.clip->Length();
  // In a looped clip of 3 seconds, 7 becomes 1. A position below 0 is left alone, and so is a clip
  // without length, which fmod couldn't divide by.
  return loop && !sound.oneShot && length > 0 && position >= length ? std::fmod(position, length) : position;
}

bool AudioSource::HasEnded(const Sound& sound) const {
  return IsReplaced(sound) || PositionOf(sound) >= sound.clip->Length();
}

void AudioSource::Sound::Silence() const {
  if (voice) voice->stopped = true;
}

}  // namespace engine
