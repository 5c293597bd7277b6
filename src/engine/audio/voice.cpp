#include "engine/audio/voice.h"

#include <SDL_audio.h>

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/audio/mixer.h"
#include "engine/base/math.h"

namespace engine {

constexpr size_t RAMP_FRAMES = Mixer::RATE * 8 / 1000;

Voice::Voice(const Clip& clip, double delay)
    : format_(clip.Format()),
      reader_(clip.Open()),
      delay_(static_cast<size_t>(std::max(delay, 0.0) * Mixer::RATE) * Mixer::CHANNELS) {}

Voice::~Voice() { SDL_FreeAudioStream(converter_); }

bool Voice::Mix(std::span<int16_t> samples, bool held) {
  const bool waits = paused || held, fades = stopped || waits;
  AimAt(fades ? 0 : Clamp01(volume));
  if (fades && (level_ == 0 || delay_)) return !stopped;
  if (fades) samples = samples.first(std::min(samples.size(), RAMP_FRAMES * Mixer::CHANNELS));
  const size_t silent = std::min(delay_, samples.size());
  delay_ -= silent;
  samples = samples.subspan(silent);
  if (samples.empty()) return true;

  if (pitch != convertedPitch_) Convert(pitch);
  const int size = static_cast<int>(samples.size_bytes());
  Fill(size);
  converted_.resize(samples.size());
  const int got = SDL_AudioStreamGet(converter_, converted_.data(), size);
  if (got <= 0) return false;
  Add(samples.first(static_cast<size_t>(got) / sizeof(int16_t)));
  return true;
}

void Voice::AimAt(float volume) {
  if (aim_ == volume) return;
  if (level_ < 0) level_ = volume;  // it begins with its own attack
  aim_ = volume;
  step_ = std::abs(aim_ - level_) / RAMP_FRAMES;
}

void Voice::Add(std::span<int16_t> samples) {
  for (size_t i = 0; i < samples.size(); ++i) {
    if (i % Mixer::CHANNELS == 0) level_ = MoveTowards(level_, aim_, step_);
    const int sum = samples[i] + RoundToInt(static_cast<float>(converted_[i]) * level_);
    samples[i] = static_cast<int16_t>(std::clamp(sum, INT16_MIN, INT16_MAX));
  }
}

void Voice::Convert(float pitch) {
  constexpr float SLOWEST = 0.01f, FASTEST = 100;
  const int rate = RoundToInt(static_cast<float>(format_.rate) * std::clamp(pitch, SLOWEST, FASTEST));
  SDL_FreeAudioStream(converter_);
  converter_ = SDL_NewAudioStream(format_.type, format_.channels, rate, AUDIO_S16SYS, Mixer::CHANNELS, Mixer::RATE);
  convertedPitch_ = pitch;
}

void Voice::Fill(int bytes) {
  char block[4096];
  const size_t frameSize = SDL_AUDIO_BITSIZE(format_.type) / 8 * format_.channels;
  const size_t whole = sizeof block / frameSize * frameSize;
  while (!read_ && SDL_AudioStreamAvailable(converter_) < bytes) {
    size_t got = reader_->Read(block, whole);
    if (!got && loop) {
      reader_->Rewind();
      got = reader_->Read(block, whole);
    }
    read_ = !got;
    if (read_) {
      // Silence pushes the last samples out of the converter.
      std::memset(block, format_.type == AUDIO_U8 ? 0x80 : 0, whole);
      got = whole;
    }
    if (SDL_AudioStreamPut(converter_, block, static_cast<int>(got)) != 0) read_ = true;
  }
}

}  // namespace engine
